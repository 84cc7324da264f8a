#pragma once

#include <map>
#include <string>

#include "Engine/Composition/Container.h"
#include "Engine/Objects/Templates.h"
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
    ControllerService(Engine::Container& container, Engine::Templates& templates, Engine::Object& scene,
                      Logging::IGlobalLogger& logger);

    // A new controller, which stays until it is released. Null if there is none for the id or it cannot be made; the log
    // says why. An id that is held already is an error of ours.
    IControllerLogic* GetController(const std::string& controllerId);
    void ReleaseController(const std::string& controllerId);

private:
    struct ControllerData {
        Engine::Handle<Engine::Object> sceneObject;
        std::shared_ptr<IControllerLogic> logic;
    };

    BaseControllerBehaviour* CreateBehaviour(const ControllerInfo& info);

    Engine::Container& m_container;
    Engine::Templates& m_templates;
    Engine::Object& m_scene;
    Logging::IGlobalLogger& m_logger;
    std::vector<ControllerInfo*> m_registrations;
    std::map<std::string, ControllerData> m_controllers;
};

}
