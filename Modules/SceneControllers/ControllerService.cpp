#include "Modules/SceneControllers/ControllerService.h"

#include <algorithm>
#include <stdexcept>

namespace Velmora::SceneControllers {

static constexpr std::string_view LogTag = "[ControllerService]";

Engine::Task<> BaseControllerBehaviour::Load() { co_return; }
Engine::Task<> BaseControllerBehaviour::Hide() { co_return; }

ControllerService::ControllerService(Engine::Container& container, Engine::Templates& templates, Engine::Object& scene,
                                     Logging::IGlobalLogger& logger)
    : m_container(container), m_templates(templates), m_scene(scene), m_logger(logger),
      m_registrations(container.All<ControllerInfo>()) {
    std::ranges::reverse(m_registrations);
}

IControllerLogic* ControllerService::GetController(const std::string& controllerId) {
    if (m_controllers.contains(controllerId))
        throw std::logic_error("The controller " + controllerId + " has not been released");
    const auto info = std::ranges::find(m_registrations, controllerId, &ControllerInfo::id);
    if (info == m_registrations.end()) {
        m_logger.Error("{0} Can't find controller info for id {1}", LogTag, controllerId);
        return nullptr;
    }
    auto logic = (*info)->makeLogic(m_container);
    auto* behaviour = CreateBehaviour(**info);
    if (!behaviour) {
        m_logger.Error("{0} Can't create controller behaviour for id {1}", LogTag, controllerId);
        return nullptr;
    }
    logic->Bind(*behaviour);
    behaviour->PreInitialize();
    return m_controllers.emplace(controllerId, ControllerData{behaviour->Owner(), std::move(logic)})
        .first->second.logic.get();
}

BaseControllerBehaviour* ControllerService::CreateBehaviour(const ControllerInfo& info) {
    try {
        Engine::Object& object = m_templates.Create(info.address, m_scene);
        auto* behaviour = object.Get<BaseControllerBehaviour>();
        if (!behaviour) object.Destroy();
        return behaviour;
    } catch (const Engine::TemplateError& error) {
        m_logger.Error(error, "{0} {1}", LogTag, info.id);
        return nullptr;
    }
}

void ControllerService::ReleaseController(const std::string& controllerId) {
    auto controller = m_controllers.extract(controllerId);
    if (!controller) {
        m_logger.Error("{0} Can't find controller data for id {1}", LogTag, controllerId);
        return;
    }
    controller.mapped().logic.reset();
    if (const auto object = controller.mapped().sceneObject) object->Destroy();
}

}
