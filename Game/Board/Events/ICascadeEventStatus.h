#pragma once

#include <string>

#include "Game/Services/Interface/LiveOps/CascadeEventType.h"

namespace Game::Board {

using Services::LiveOps::CascadeEventType;

// An event in which tokens are earned on the board.
struct ActiveEventContext {
    CascadeEventType activeEventType = CascadeEventType::None;
    bool canClaimEventTokens = false;
    int activeEventTokenPerUnit = 0;  // for a category, or a golden card
    int activeLevelProgress = 0;      // tokens that this level has brought so far
    bool hasUnClaimedTokens = false;  // the bar on the main screen still has to collect some
    bool hasExpiredEvent = false;
    int potentialWinTokensForLevelWin = 0;  // all that a win of this level would bring
};

// What a won level has brought.
struct CascadeEventFinalizedLevelProgressData {
    int32_t stageIndexOnFinalization = 0;  // the stage that was being filled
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
    // The events know the player's time, and are open to somebody on that level.
    virtual bool IsAvailableAndSynced() const { return false; }
    virtual bool IsAvailableForLevel([[maybe_unused]] int32_t levelNumber) const { return false; }
    // Whether this level has brought tokens, which go with it if the player gives it up.
    virtual bool ShouldPreventTokenLoss() const { return false; }
    virtual std::string CascadeEventId() const { return {}; }
    // In seconds.
    virtual float EventTimeLeft() const { return 0; }
    virtual CascadeEventFinalizedLevelProgressData FinalizedLevelProgress() const { return {}; }
};

// Follows the levels while such events are open. `noRestarts`: the player has not begun the level anew.
class ICascadeEventProgressTrigger {
public:
    virtual ~ICascadeEventProgressTrigger() = default;
    virtual void OnLevelEnter() {}
    virtual void OnLevelStarted() {}
    virtual void OnLevelExit() {}
    virtual void OnLevelCompleted([[maybe_unused]] bool noRestarts) {}
    virtual void OnEventTokenEarned([[maybe_unused]] bool noRestarts) {}
    // What the level has brought is gone.
    virtual void OnLevelRestarted() = 0;
};

}
