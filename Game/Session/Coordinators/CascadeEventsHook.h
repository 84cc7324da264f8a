#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Board/Events/ICascadeEventStatus.h"
#include "Game/Session/LevelLifecycleService.h"

namespace Game::Session::Coordinators {

// Connects levels with the cascade events.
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
    void OnCategoryCompleted(bool noRestarts);
    void OnGoldenCardBonusActivated(bool noRestarts);

    // Whether the golden cards of a resumed level become ordinary cards, because no active event gives tokens for them.
    bool ShouldStripGoldenCards() const;
    std::optional<int32_t> TryGetGoldRushGoldenCardAmount(int32_t levelDifficulty) const;

private:
    // Null if the events are disabled, or if the player's level is too low for them.
    Board::ICascadeEventProgressTrigger* Trigger() const;
    bool CanEarn(Board::CascadeEventType type) const;
};

}
