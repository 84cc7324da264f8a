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

// Runs a region from opening to leaving it.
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
