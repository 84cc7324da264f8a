#pragma once

#include <map>

#include "Engine/Objects/Reference.h"
#include "Engine/Tasks/Task.h"
#include "Modules/Assets/AssetsLoaderService.h"
#include "Modules/Logging/ILogger.h"
#include "Modules/Memory/MemoryContext.h"
#include "Modules/Windows/Presenter.h"
#include "Modules/Windows/WindowsRegistration.h"

namespace Velmora::Windows {

// The parent objects of all windows, one for each layer.
class RootWindowsBehaviour : public Engine::Component {
public:
    Engine::Reference<Engine::Object> fullScreen;
    Engine::Reference<Engine::Object> popup;
    Engine::Reference<Engine::Object> overlay;
    Engine::Reference<Engine::Object> modal;
    RECORD(RootWindowsBehaviour);

    Engine::Object& GetContainerByWindowType(WindowType type) const;
};

class WindowPresenterFactory {
public:
    explicit WindowPresenterFactory(Engine::Container& services) : m_services(services) {}

    // Throws std::logic_error if a presenter of the same class has not been released yet.
    std::shared_ptr<BasePresenter> Create(const WindowsRegistration& registration);
    void Release(const BasePresenter& presenter);

private:
    Engine::Container& m_services;
    std::map<Engine::TypeKey, const BasePresenter*> m_createdPresentersByType;
};

class WindowViewFactory {
public:
    explicit WindowViewFactory(Engine::Container& services);
    ~WindowViewFactory();

    // Null if the template cannot be loaded.
    Engine::Task<WindowView*> CreateAsync(const WindowsRegistration& registration, Memory::MemoryContext memory,
                                          std::optional<WindowType> type);

private:
    RootWindowsBehaviour& Root();

    Engine::Templates& m_templates;
    Engine::World& m_world;
    Assets::AssetsLoaderService& m_assets;
    Logging::ILogger& m_logger;
    Engine::Handle<RootWindowsBehaviour> m_root;
};

}
