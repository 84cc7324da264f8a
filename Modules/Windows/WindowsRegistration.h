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

// What is needed to show a window.
struct WindowsRegistration {
    std::optional<Assets::AssetReference> reference;  // the template of the view; none for a dynamic one
    std::string look = "classic";
    Engine::TypeKey presenterType = nullptr;
    std::shared_ptr<BasePresenter> (*makePresenter)(Engine::Container& services) = nullptr;
    // The view on that object, which is added if the template does not name it.
    WindowView& (*findView)(Engine::Object& object) = nullptr;
    // Whoever opens it brings the template; see WindowsService::BeginDynamicScope.
    bool isDynamic = false;
    // Opens it as the controller does that runs it. None has one but the windows of controllers.
    Engine::Task<> (*play)(Engine::Container& services) = nullptr;
};

// All windows that there are.
class WindowsRegistrationStorage {
public:
    // Throws std::logic_error if there is one of that id.
    void Register(const WindowRegistrationId& id, WindowsRegistration registration);
    const WindowsRegistration* TryGet(const WindowRegistrationId& id) const;

    const std::map<std::string, WindowsRegistration>& All() const { return m_registrations; }

private:
    std::map<std::string, WindowsRegistration> m_registrations;
};

}
