#pragma once

#include "Game/LiveOps/LavaQuest/Board/LavaQuestGameArea.h"
#include "Game/LiveOps/LavaQuest/LavaQuestLauncher.h"
#include "Game/Services/Interface/TopBar/HoodAccessService.h"
#include "Game/Services/Interface/Windows/Payloads.h"
#include "Modules/Memory/MemoryContext.h"
#include "Modules/Windows/AnyPayload.h"
#include "Modules/Windows/WindowsInstanceToken.h"

namespace Game::LiveOps::LavaQuest {

// Runs the quest's board from opening to closing.
class LavaQuestMiniGameController : public Session::IMiniGameLogicController, FeaturePart {
public:
    explicit LavaQuestMiniGameController(Engine::Container& services);

    Task<> Initialize(Session::MiniGameContext& context) override;
    void OnReadyToShow() override;
    Task<> DeInitialize() override;

private:
    // Signals between the window and this controller. The window sets `closed` when the player closes it, and `counted`
    // when all its counters are up to date. The controller sets `timeIsUp` when the event's time is up.
    // After a won level, the window waits for `mayCountSteps`, updates its step counter and sets `hasCountedSteps`.
    struct WindowSignals {
        Engine::TaskSource<> closed, counted, mayCountSteps, hasCountedSteps, timeIsUp;
    };

    Task<> VisitAsync();
    Task<> ShowWindowAsync(WindowSignals signals);
    Task<> PlayAnimationAsync(WindowSignals signals);
    Task<> ShowRewardScreenAsync();
    Task<> AwaitCloseOrTimeExpiredAsync(WindowSignals signals);
    Task<Velmora::Windows::WindowsInstanceToken> Open(Velmora::Windows::WindowId window,
                                                      Velmora::Windows::AnyPayload payload);

    LavaQuestService& m_quest = Get();
    LavaQuestAnimationData m_data;
    std::unique_ptr<LavaQuestGameArea> m_area;
    const Velmora::Memory::MemoryContextSource m_memory;
    Velmora::Windows::WindowsInstanceToken m_window;
    Services::TopBar::HoodAccess m_hood;
    std::vector<Engine::Subscription> m_tutorial;
    Engine::TaskScope m_visit;
};

}
