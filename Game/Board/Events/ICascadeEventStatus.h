#pragma once

#include <string>

#include "Game/Services/Interface/LiveOps/CascadeEventType.h"

namespace Game::Board {

using Services::LiveOps::CascadeEventType;

// The active cascade event, in which the player earns tokens on the board.
struct ActiveEventContext {
    CascadeEventType activeEventType = CascadeEventType::None;
    bool canClaimEventTokens = false;
    int activeEventTokenPerUnit = 0;  // tokens for each completed category or golden card
    int activeLevelProgress = 0;      // tokens that the player has earned in this level so far
    bool hasUnClaimedTokens = false;  // the bar on the main screen has not shown the new tokens yet
    bool hasExpiredEvent = false;
    int potentialWinTokensForLevelWin = 0;
};

// The tokens from the level that the player has just won.
struct CascadeEventFinalizedLevelProgressData {
    int32_t stageIndexOnFinalization = 0;  // the stage before these tokens were added
    int32_t tokensCollected = 0;
    int32_t multiplierValue = 1;
    bool hasActiveMultiplier = false;

    int32_t MultipliedTokens() const { return tokensCollected * (hasActiveMultiplier ? multiplierValue : 1); }
};

class ICascadeEventStatus {
public:
    virtual ~ICascadeEventStatus() = default;
    virtual ActiveEventContext GetActiveEventContext() const = 0;
    virtual bool HasActiveEvent() const { return false; }
    // Whether the events are enabled for the player and the current time is known.
    virtual bool IsAvailableAndSynced() const { return false; }
    virtual bool IsAvailableForLevel([[maybe_unused]] int32_t levelNumber) const { return false; }
    // Whether the player would lose tokens by giving up this level.
    virtual bool ShouldPreventTokenLoss() const { return false; }
    virtual std::string CascadeEventId() const { return {}; }
    // Seconds until the event ends, or until the next event if all stages are complete.
    virtual float EventTimeLeft() const { return 0; }
    virtual CascadeEventFinalizedLevelProgressData FinalizedLevelProgress() const { return {}; }
};

class ICascadeEventProgressTrigger {
public:
    virtual ~ICascadeEventProgressTrigger() = default;
    virtual void OnLevelEnter() {}
    virtual void OnLevelStarted() {}
    virtual void OnLevelExit() {}
    virtual void OnLevelCompleted([[maybe_unused]] bool noRestarts) {}
    virtual void OnEventTokenEarned([[maybe_unused]] bool noRestarts) {}
    // The tokens that were earned in the level are lost.
    virtual void OnLevelRestarted() = 0;
};

}
