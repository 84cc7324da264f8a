#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Board/Events/ICascadeEventStatus.h"
#include "Game/Session/LevelLifecycleService.h"

namespace Game::Session::Coordinators {

// Tells the cascade events how levels go, and levels how many golden cards the events want.
class CascadeEventsHook : public ILevelLifecycleListener, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    bool IsAvailable() const;

    void OnLevelEnter();
    void OnLevelStarted() override;
    void OnLevelRestarted() override;
    void OnLevelExit() override;
    void OnLevelCompleted(bool noRestarts) override;
    void OnLevelFailed() override { OnLevelRestarted(); }
    // Each kind of event has tokens for one of these.
    void OnCategoryCompleted(bool noRestarts);
    void OnGoldenCardBonusActivated(bool noRestarts);

    // Whether a level that is taken up again loses its golden cards, because they bring nothing any more.
    bool ShouldStripGoldenCards() const;
    // For a level of that difficulty. None while no event wants golden cards.
    std::optional<int32_t> TryGetGoldRushGoldenCardAmount(int32_t levelDifficulty) const;

private:
    // Null while the events are closed.
    Board::ICascadeEventProgressTrigger* Trigger() const;
    bool CanEarn(Board::CascadeEventType type) const;
};

}
