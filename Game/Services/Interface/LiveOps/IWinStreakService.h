#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Engine/Tasks/Task.h"
#include "Game/Services/Foundation/Rewards/Reward.h"

namespace Game::Services::LiveOps {

struct StageProgressResourceInfo {
    int32_t currentProgress = 0;
    int32_t maxProgress = 0;
    bool IsCompleted() const { return currentProgress >= maxProgress; }
};

// A stage of the event: a chest, its rewards, and the number of keys that the player has and needs.
struct StageProgressInfo {
    StageProgressResourceInfo resourceInfo;
    int32_t stageIndex = 0;  // counted from 0
    std::string chestID = {};
    std::vector<Rewards::GameRewardEntry> rewards = {};
    bool IsCompleted() const { return resourceInfo.IsCompleted(); }
    // The most valuable chest is violet.
    bool IsVioletReward() const { return chestID == "chest5"; }
};

// The win streak event. Levels won in a row give keys, which open chests. A lost level removes the keys of the current
// stage.
class IWinStreakService {
public:
    virtual ~IWinStreakService() = default;
    // Whether the player takes part in the event. Stays true after the event's end until all rewards are claimed.
    virtual bool IsPlayerInWinStreakEvent() const { return false; }
    // Identifies the current run of the event. Derived from the start date.
    virtual std::string CurrentCalendarRunId() const { return {}; }
    virtual StageProgressInfo CurrentStageProgressInfo() const { return {}; }
    // Whether the player has not seen the explanation of the event yet.
    virtual bool ShouldShowInfoPopup() const { return false; }
    virtual bool IsWinStreakForceShowRequested() const { return false; }
    // Whether the player has keys to lose in the current stage.
    virtual bool ShouldPreventStreakLoss() const = 0;
    // The first stage whose reward has not been claimed.
    virtual StageProgressInfo FirstUnclaimedStageProgressInfo() const = 0;
    virtual void LoseStreak() = 0;
    // If set to true, the player loses the streak on the next return to the main screen.
    virtual void SetUserAcceptedLoseStreak(bool hasAccepted) = 0;
    // Number of keys for a won level.
    virtual int32_t GetResourceRewardAmountForWin() const { return 0; }
    // Moves the newly won keys from the inventory to the current stage.
    virtual void ApplyPendingKeysToProgress() {}
    // Skips the animation of new keys on the button on the main screen.
    virtual void ClearWidgetProgressAnimation() {}
    // If set to true, the screen of the event opens on the next return to the main screen, even without a new reward.
    virtual void SetRequestWinStreakForceShow([[maybe_unused]] bool isRequested) {}
    // Deletes the current run and its dates. The next won level starts another run.
    virtual void ResetWinStreak() {}
    // Called when the player starts a new level. Ends the event if its time is over, unless there are unclaimed
    // rewards.
    virtual Engine::Task<> TryLeaveEvent() { co_return; }
};

class IWinStreakRewardsService {
public:
    virtual ~IWinStreakRewardsService() = default;
    virtual bool HasUnclaimedRewards() const = 0;
};

// Used when there is no win streak event.
class WinStreakServiceDisabled : public IWinStreakService {
public:
    bool ShouldPreventStreakLoss() const override { return false; }
    StageProgressInfo FirstUnclaimedStageProgressInfo() const override { return {}; }
    void LoseStreak() override {}
    void SetUserAcceptedLoseStreak(bool) override {}
};

}
