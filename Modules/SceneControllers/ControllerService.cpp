#include "Modules/SceneControllers/ControllerService.h"

#include <algorithm>
#include <stdexcept>

namespace Velmora::SceneControllers {

static constexpr std::string_view LogTag = "[ControllerService]";

Engine::Task<> BaseControllerBehaviour::Load() { co_return; }
Engine::Task<> BaseControllerBehaviour::Hide() { co_return; }

ControllerService::ControllerService(Engine::Container& container, Assets::AssetsLoaderService& assets,
                                     Engine::Object& scene, Logging::IGlobalLogger& logger)
    : m_container(container), m_assets(assets), m_scene(scene), m_logger(logger),
      m_registrations(container.All<ControllerInfo>()) {
    std::ranges::reverse(m_registrations);
}

Engine::Task<IControllerLogic*> ControllerService::GetControllerAsync(std::string controllerId,
                                                                      Memory::MemoryContext memory) {
    const auto throwIfHeld = [&] {
        if (m_controllers.contains(controllerId)) {
            throw std::logic_error("The controller " + controllerId + " has not been released");
        }
    };
    throwIfHeld();
    const auto info = std::ranges::find(m_registrations, controllerId, &ControllerInfo::id);
    if (info == m_registrations.end()) {
        m_logger.Error("{0} Can't find controller info for id {1}", LogTag, controllerId);
        co_return nullptr;
    }
    auto logic = (*info)->makeLogic(m_container);
    auto* behaviour = co_await CreateBehaviour(**info, std::move(memory));
    if (!behaviour) {
        m_logger.Error("{0} Can't create controller behaviour for id {1}", LogTag, controllerId);
        co_return nullptr;
    }
    try {
        throwIfHeld();
        logic->Bind(*behaviour);
        behaviour->PreInitialize();
    } catch (...) {
        behaviour->Owner().Destroy();
        throw;
    }
    co_return m_controllers.emplace(controllerId, ControllerData{behaviour->Owner(), std::move(logic)})
        .first->second.logic.get();
}

Engine::Task<BaseControllerBehaviour*> ControllerService::CreateBehaviour(const ControllerInfo& info,
                                                                          Memory::MemoryContext memory) {
    const auto loaded = co_await m_assets.LoadAssetAsync<Assets::ObjectTemplate>(
        Assets::AddressableAssetReference(info.address), std::move(memory), m_disposal.Token());
    if (!loaded.IsSuccess()) co_return nullptr;
    Engine::Object& object = loaded.asset->Create(m_scene);
    auto* behaviour = object.Get<BaseControllerBehaviour>();
    if (!behaviour) object.Destroy();
    co_return behaviour;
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
