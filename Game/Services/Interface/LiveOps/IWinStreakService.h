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

struct StageProgressInfo {
    StageProgressResourceInfo resourceInfo;
    int32_t stageIndex = 0;  // counted from 0
    std::string chestID = {};
    std::vector<Rewards::GameRewardEntry> rewards = {};
    bool IsCompleted() const { return resourceInfo.IsCompleted(); }
    // The most valuable chest is violet.
    bool IsVioletReward() const { return chestID == "chest5"; }
};

// Levels won in a row give keys, which open chests. A lost level removes the keys of the current stage.
class IWinStreakService {
public:
    virtual ~IWinStreakService() = default;
    // Stays true after the event's end until all rewards are claimed.
    virtual bool IsPlayerInWinStreakEvent() const { return false; }
    virtual std::string CurrentCalendarRunId() const { return {}; }
    virtual StageProgressInfo CurrentStageProgressInfo() const { return {}; }
    virtual bool ShouldShowInfoPopup() const { return false; }
    virtual bool IsWinStreakForceShowRequested() const { return false; }
    // Whether the player has keys to lose in the current stage.
    virtual bool ShouldPreventStreakLoss() const = 0;
    virtual StageProgressInfo FirstUnclaimedStageProgressInfo() const = 0;
    virtual void LoseStreak() = 0;
    // If set to true, the player loses the streak on the next return to the main screen.
    virtual void SetUserAcceptedLoseStreak(bool hasAccepted) = 0;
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

class WinStreakServiceDisabled : public IWinStreakService {
public:
    bool ShouldPreventStreakLoss() const override { return false; }
    StageProgressInfo FirstUnclaimedStageProgressInfo() const override { return {}; }
    void LoseStreak() override {}
    void SetUserAcceptedLoseStreak(bool) override {}
};

}
