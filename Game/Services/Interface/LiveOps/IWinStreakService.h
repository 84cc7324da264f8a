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

// A chest: the keys that it has and needs, and what is in it.
struct StageProgressInfo {
    StageProgressResourceInfo resourceInfo;
    int32_t stageIndex = 0;  // from 0
    std::string chestID = {};
    std::vector<Rewards::GameRewardEntry> rewards = {};
    bool IsCompleted() const { return resourceInfo.IsCompleted(); }
    // The dearest one is.
    bool IsVioletReward() const { return chestID == "chest5"; }
};

// The event for levels won in a row. A lost one takes what the current stage has gathered.
class IWinStreakService {
public:
    virtual ~IWinStreakService() = default;
    // It runs, and the player takes part.
    virtual bool IsPlayerInWinStreakEvent() const { return false; }
    // This run of it, by the day on which it began.
    virtual std::string CurrentCalendarRunId() const { return {}; }
    virtual StageProgressInfo CurrentStageProgressInfo() const { return {}; }
    // The player has not been told yet how it works.
    virtual bool ShouldShowInfoPopup() const { return false; }
    virtual bool IsWinStreakForceShowRequested() const { return false; }
    // Whether there is anything to lose.
    virtual bool ShouldPreventStreakLoss() const = 0;
    // The stage after the last one whose prize was taken.
    virtual StageProgressInfo FirstUnclaimedStageProgressInfo() const = 0;
    virtual void LoseStreak() = 0;
    virtual void SetUserAcceptedLoseStreak(bool hasAccepted) = 0;
    // The keys that a win brings.
    virtual int32_t GetResourceRewardAmountForWin() const { return 0; }
    // Takes the keys from the inventory and fills the streak with them.
    virtual void ApplyPendingKeysToProgress() {}
    // The button on the main screen does not show that.
    virtual void ClearWidgetProgressAnimation() {}
    // Its own screen comes next, whether or not there is anything new.
    virtual void SetRequestWinStreakForceShow([[maybe_unused]] bool isRequested) {}
    // Forgets the run and when it was, so that the next win begins another one.
    virtual void ResetWinStreak() {}
    // The player begins a new level: an event that is over goes, unless there are rewards to take.
    virtual Engine::Task<> TryLeaveEvent() { co_return; }
};

class IWinStreakRewardsService {
public:
    virtual ~IWinStreakRewardsService() = default;
    virtual bool HasUnclaimedRewards() const = 0;
};

// There is no such event.
class WinStreakServiceDisabled : public IWinStreakService {
public:
    bool ShouldPreventStreakLoss() const override { return false; }
    StageProgressInfo FirstUnclaimedStageProgressInfo() const override { return {}; }
    void LoseStreak() override {}
    void SetUserAcceptedLoseStreak(bool) override {}
};

}
