#include "Modules/Windows/WindowsBuilder.h"

#include <stdexcept>

namespace Velmora::Windows {

void WindowsRegistrationStorage::Register(const WindowRegistrationId& id, WindowsRegistration registration) {
    if (m_registrations.contains(id.Id())) {
        throw std::logic_error("Registration with id \"" + id.Id() + "\" already exists.");
    }
    m_registrations.emplace(id.Id(), std::move(registration));
}

const WindowsRegistration* WindowsRegistrationStorage::TryGet(const WindowRegistrationId& id) const {
    const auto found = m_registrations.find(id.Id());
    return found == m_registrations.end() ? nullptr : &found->second;
}

WindowsBuilder::WindowsBuilder(Engine::Container& container)
    : m_container(container), m_types(container.Get<Engine::ComponentTypes>()),
      m_storage(container.Get<WindowsRegistrationStorage>()) {}

WindowsBuilder::Registration WindowsBuilder::RegisteredPresenter::As(WindowRegistrationId id) const {
    return {*this, std::move(id)};
}

WindowsBuilder::RegisteredPresenter WindowsBuilder::Registration::WithReference(const std::string& address,
                                                                                Looks looks) const {
    WindowsBuilder& windows = *m_presenter.m_windows;
    WindowsRegistration registration = m_presenter.m_parts;
    registration.reference = Assets::AddressableAssetReference(address);
    windows.m_storage.Register(m_id, registration);
    if (looks == Looks::Both) {
        const std::string own = address + "." + std::string(NewUiVariant);
        if (windows.m_container.Get<Engine::Templates>().Exists(own)) {
            registration.reference = Assets::AddressableAssetReference(own);
        }
        registration.look = "new";
        windows.m_storage.Register({m_id.Id(), NewUiVariant}, registration);
    }
    return m_presenter;
}

WindowsBuilder::RegisteredPresenter WindowsBuilder::Registration::WithDynamicReferences() const {
    WindowsRegistration registration = m_presenter.m_parts;
    registration.isDynamic = true;
    m_presenter.m_windows->m_storage.Register(m_id, registration);
    return m_presenter;
}

}
