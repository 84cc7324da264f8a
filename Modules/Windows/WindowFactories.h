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

// The places of windows in the world, one for each layer. The template "Common/Layers" has it.
class RootWindowsBehaviour : public Engine::Component {
public:
    Engine::Reference<Engine::Object> fullScreen;
    Engine::Reference<Engine::Object> popup;
    Engine::Reference<Engine::Object> overlay;
    Engine::Reference<Engine::Object> modal;
    RECORD(RootWindowsBehaviour);

    Engine::Object& GetContainerByWindowType(WindowType type) const;
};

// Makes presenters. One of each class is in use at a time.
class WindowPresenterFactory {
public:
    explicit WindowPresenterFactory(Engine::Container& services) : m_services(services) {}

    // Throws std::logic_error if the one before has not been released.
    std::shared_ptr<BasePresenter> Create(const WindowsRegistration& registration);
    void Release(const BasePresenter& presenter);

private:
    Engine::Container& m_services;
    std::map<Engine::TypeKey, const BasePresenter*> m_createdPresentersByType;
};

// Makes views from their templates, unseen and in the place of their layer.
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
