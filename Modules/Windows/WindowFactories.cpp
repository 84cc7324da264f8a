#include "Modules/Windows/WindowFactories.h"

#include <stdexcept>

#include "Engine/Events/DisposableAction.h"
#include "Engine/Objects/World.h"

namespace Velmora::Windows {

using Engine::Object;
using Engine::Task;

RECORD_MEMBERS(RootWindowsBehaviour, "RootWindowsBehaviour", fullScreen, popup, overlay, modal)

Object& RootWindowsBehaviour::GetContainerByWindowType(WindowType type) const {
    switch (type) {
        case WindowType::Fullscreen:
            return *fullScreen;
        case WindowType::Popup:
            return *popup;
        case WindowType::Overlay:
            return *overlay;
        case WindowType::Modal:
            break;
    }
    return *modal;
}

std::shared_ptr<BasePresenter> WindowPresenterFactory::Create(const WindowsRegistration& registration) {
    if (m_createdPresentersByType.contains(registration.presenterType)) {
        throw std::logic_error("a " + std::string(registration.presenterType->name) + " is in use already");
    }
    auto presenter = registration.makePresenter(m_services);
    m_createdPresentersByType.emplace(registration.presenterType, presenter.get());
    return presenter;
}

void WindowPresenterFactory::Release(const BasePresenter& presenter) {
    std::erase_if(m_createdPresentersByType, [&](const auto& entry) { return entry.second == &presenter; });
}

WindowViewFactory::WindowViewFactory(Engine::Container& services)
    : m_templates(services.Get<Engine::Templates>()), m_world(services.Get<Engine::World>()),
      m_assets(services.Get<Assets::AssetsLoaderService>()), m_logger(services.Get<Logging::IGlobalLogger>()) {}

WindowViewFactory::~WindowViewFactory() {
    if (m_root) m_root->Owner().Destroy();
}

RootWindowsBehaviour& WindowViewFactory::Root() {
    if (!m_root) m_root = m_templates.Create("Common/Layers", m_world.Root()).Get<RootWindowsBehaviour>();
    return *m_root;
}

Task<WindowView*> WindowViewFactory::CreateAsync(const WindowsRegistration& registration, Memory::MemoryContext memory,
                                                 std::optional<WindowType> type) {
    const auto loaded = co_await m_assets.LoadAssetAsync<Assets::ObjectTemplate>(*registration.reference, std::move(memory));
    if (!loaded.IsSuccess()) {
        m_logger.Error("{0} Window view for the asset reference \"{1}\" failed to load.", "[WindowViewFactory]",
                       ToString(*registration.reference));
        co_return nullptr;
    }
    // Components below an inactive object are not awakened, so the presenter can fill the view first.
    Object& hidden = Root().Owner().AddChild("Hidden");
    hidden.SetActive(false);
    const Engine::DisposableAction tidy([&hidden] { hidden.Destroy(); });
    Object& object = loaded.asset->Create(hidden, {{"look", registration.look}});
    WindowView& view = registration.findOrAddView(object);
    view.FindControls({&m_templates, registration.look});
    object.SetActive(false);
    object.SetParent(Root().GetContainerByWindowType(type.value_or(view.windowType)));
    co_return &view;
}

}
