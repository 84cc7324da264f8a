#pragma once

#include "Game/Services/Interface/TopBar/HoodAccessService.h"
#include "Game/Town/Region/RegionController.h"

namespace Game::Town {

// Runs the town while the player is in the menu.
class MetaRootFlowController : public Velmora::Controllers::GameControllerBase<Velmora::Memory::MemoryContext>,
                               Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

private:
    using EmptyResult = Velmora::Controllers::ControllerEmptyResult;

    Task<EmptyResult> GameAsyncFlow(Velmora::Memory::MemoryContext memory, Engine::CancellationToken flowToken) override;
    Task<> WaitForUnlockAsync(Engine::CancellationToken token);
    Task<> OpenRegionsAsync(Velmora::Memory::MemoryContext memory, Engine::CancellationToken token);
    Task<> EnterActiveRegionAsync(Velmora::Memory::MemoryContext memory, Engine::CancellationToken token);
    bool IsTabOpen() const;
    bool CanBuild() const;

    struct Surroundings {
        Services::TopBar::HoodAccess counters;
        Engine::DisposableAction sky;
    };
    Surroundings ShowSurroundings(const std::string& note) const;
};

}
