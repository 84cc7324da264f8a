#pragma once

#include <map>
#include <string>

#include "Engine/Composition/Container.h"
#include "Modules/Assets/AssetsLoaderService.h"
#include "Modules/Logging/ILogger.h"
#include "Modules/SceneControllers/SceneController.h"

namespace Velmora::SceneControllers {

struct ControllerInfo {
    std::string id;
    // Address of the template that contains the behaviour.
    std::string address;
    std::shared_ptr<IControllerLogic> (*makeLogic)(Engine::Container& container);
};

// `Logic` has to be registered as transient. If an id is registered more than once, the last registration is used.
template <class Logic>
void RegisterController(Engine::Container& container, std::string id, std::string address) {
    container.Single<ControllerInfo>([id = std::move(id), address = std::move(address)](Engine::Container&) {
        return std::make_unique<ControllerInfo>(
            id, address, [](Engine::Container& c) -> std::shared_ptr<IControllerLogic> { return c.Make<Logic>(); });
    });
}

class ControllerService {
public:
    ControllerService(Engine::Container& container, Assets::AssetsLoaderService& assets, Engine::Object& scene,
                      Logging::IGlobalLogger& logger);
    ~ControllerService() { m_disposal.Cancel(); }

    // Creates a controller, which exists until it is released. Its template is loaded into `memory`. Returns null and
    // logs the reason if the id is unknown or the template cannot be loaded. Throws std::logic_error if the id is
    // already in use.
    Engine::Task<IControllerLogic*> GetControllerAsync(std::string controllerId, Memory::MemoryContext memory);
    void ReleaseController(const std::string& controllerId);

private:
    struct ControllerData {
        Engine::Handle<Engine::Object> sceneObject;
        std::shared_ptr<IControllerLogic> logic;
    };

    Engine::Task<BaseControllerBehaviour*> CreateBehaviour(const ControllerInfo& info, Memory::MemoryContext memory);

    Engine::Container& m_container;
    Assets::AssetsLoaderService& m_assets;
    Engine::Object& m_scene;
    Logging::IGlobalLogger& m_logger;
    std::vector<ControllerInfo*> m_registrations;
    std::map<std::string, ControllerData> m_controllers;
    Engine::CancellationSource m_disposal;
};

}
