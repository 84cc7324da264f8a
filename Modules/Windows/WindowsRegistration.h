#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>

#include "Engine/Composition/Container.h"
#include "Engine/Tasks/Task.h"
#include "Modules/Assets/AssetReference.h"
#include "Modules/Windows/WindowId.h"

namespace Engine {
class Object;
}

namespace Velmora::Windows {

class BasePresenter;
class WindowView;

struct WindowsRegistration {
    std::optional<Assets::AssetReference> reference;  // template of the view; nullopt for dynamic windows
    std::string look = "classic";
    Engine::TypeKey presenterType = nullptr;
    std::shared_ptr<BasePresenter> (*makePresenter)(Engine::Container& services) = nullptr;
    WindowView& (*findOrAddView)(Engine::Object& object) = nullptr;
    // The template is passed when the window is opened; see WindowsService::BeginDynamicScope.
    bool isDynamic = false;
    // Opens the window by running its controller. Null if the window has no controller.
    Engine::Task<> (*play)(Engine::Container& services) = nullptr;
};

class WindowsRegistrationStorage {
public:
    void Register(const WindowRegistrationId& id, WindowsRegistration registration);
    const WindowsRegistration* TryGet(const WindowRegistrationId& id) const;

    const std::map<std::string, WindowsRegistration>& All() const { return m_registrations; }

private:
    std::map<std::string, WindowsRegistration> m_registrations;
};

}
