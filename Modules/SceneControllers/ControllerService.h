#pragma once

#include <map>
#include <string>

#include "Engine/Composition/Container.h"
#include "Modules/Assets/AssetsLoaderService.h"
#include "Modules/Logging/ILogger.h"
#include "Modules/SceneControllers/SceneController.h"

namespace Velmora::SceneControllers {

// What is known of a controller before it is made.
struct ControllerInfo {
    std::string id;
    // Of the template with its behaviour.
    std::string address;
    std::shared_ptr<IControllerLogic> (*makeLogic)(Engine::Container& container);
};

// Makes a controller known under an id. Its logic has to be a transient registration. One logic may stand under several ids
// with different templates, and the last registration of an id counts.
template <class Logic>
void RegisterController(Engine::Container& container, std::string id, std::string address) {
    container.Single<ControllerInfo>([id = std::move(id), address = std::move(address)](Engine::Container&) {
        return std::make_unique<ControllerInfo>(
            id, address, [](Engine::Container& c) -> std::shared_ptr<IControllerLogic> { return c.Make<Logic>(); });
    });
}

// Puts controllers into the scene, each under its id, and takes them out again.
class ControllerService {
public:
    // Logic is made by `container`; the scene stands below `scene`.
    ControllerService(Engine::Container& container, Assets::AssetsLoaderService& assets, Engine::Object& scene,
                      Logging::IGlobalLogger& logger);
    // Cancels what is still being loaded.
    ~ControllerService() { m_disposal.Cancel(); }

    // A new controller, which stays until it is released; its template is loaded into `memory`. Null if there is none for
    // the id or it cannot be made; the log says why. An id that is held already is an error of ours.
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
