#pragma once

#include "Game/Town/MetaConfiguration.h"
#include "Game/Town/MetaStore.h"
#include "Game/Town/Region/RegionHudController.h"
#include "Modules/Assets/AssetsLoaderService.h"

namespace Game::Town {

struct RegionContext {
    Velmora::Memory::MemoryContext memoryContext;
    std::string regionId;
};

// One visit of a region: loads its scene, shows what was built there, and has it go again with everything of it.
class RegionController : public Velmora::Controllers::GameControllerBase<RegionContext, RegionExit>, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

private:
    Task<RegionExit> GameAsyncFlow(RegionContext context, Engine::CancellationToken flowToken) override;
    void OnStop() override;
    Task<MetaSceneRoot*> LoadSceneAsync(const std::string& regionId, Engine::CancellationToken token);
    Task<> ShowSceneAsync();

    Velmora::Memory::MemoryContextSource m_memory;
    Engine::Handle<MetaSceneRoot> m_scene;
};

}
