#pragma once

#include "Game/LiveOps/Events/WeeklyEvent.h"
#include "Game/LiveOps/WinStreak/WinStreakStages.h"
#include "Game/Services/Foundation/Configuration/Sections/LiveOps.h"
#include "Game/Services/Foundation/Saves/Records/WinStreak.h"
#include "Game/Services/Interface/LiveOps/IWinStreakService.h"
#include "Game/Session/LevelLifecycleService.h"

namespace Game::LiveOps::WinStreak {

using Services::LiveOps::StageProgressInfo;

// A weekly event in which won levels give keys, and keys open chests. A lost level takes the keys of the chest that is
// being filled.
class WinStreakService : public WeeklyEvent,
                         public Services::LiveOps::IWinStreakService,
                         public Services::LiveOps::IWinStreakRewardsService,
                         public Session::IRewardsCollectHandler {
public:
    explicit WinStreakService(Engine::Container& services);
    Task<> InitializeAsync() override;

    bool IsPlayerInWinStreakEvent() const override { return TakesPart(); }
    std::string CurrentCalendarRunId() const override { return RunId(Id()); }

    // Called right before a won level is saved. Begins a run if the player is in none, so that the first key counts
    // even if the game is closed immediately.
    void Collect() override { JoinWithWin(); }

    // ---- Keys

    int32_t GetResourceRewardAmountForWin() const override;
    void ApplyPendingKeysToProgress() override;
    bool ShouldPreventStreakLoss() const override;
    void LoseStreak() override;
    // After a call with true, the player loses the keys on returning to the main screen. A call with false prevents
    // this, for example because the player continues the level after all.
    void SetUserAcceptedLoseStreak(bool hasAccepted) override;

    // ---- Chests

    std::vector<StageProgressInfo> AllStagesProgressInfo() const;
    StageProgressInfo CurrentStageProgressInfo() const override;
    StageProgressInfo FirstUnclaimedStageProgressInfo() const override;
    int32_t LastClaimedMilestoneIndex() const { return Streak().lastClaimedMilestoneIndex; }  // -1 if there is none
    bool HasUnclaimedRewards() const override;
    // Gives the contents of all full chests. The run ends with the last chest.
    void ClaimAllRewards();

    // The number of keys that WinStreakMainScreen showed last.
    int32_t LastShownStageProgress() const { return Streak().lastShownStageProgress; }
    void UpdateLastShownStageProgress(int32_t progress);
    // How full the bar on the event's button was before the player got the latest keys, from 0 to 1. Null if the button
    // has already shown these keys, or if they do not change the bar because its chest is full.
    std::optional<float> FillBefore() const { return m_fillBefore; }
    void ClearWidgetProgressAnimation() override { m_fillBefore.reset(); }

    bool ShouldShowInfoPopup() const override { return Streak().shouldShowWinStreakInfoPopup; }
    void MarkInfoPopupShown();
    bool IsWinStreakForceShowRequested() const override { return m_isForceShowRequested; }
    void SetRequestWinStreakForceShow(bool isRequested) override { m_isForceShowRequested = isRequested; }
    void ResetWinStreak() override;
    Task<> TryLeaveEvent() override;

    const WinStreakConfig& Config() const { return Get<WinStreakConfig>(); }

private:
    EventRun Run() const override;
    std::optional<Period> FindPeriod(UtcTime now, double utcOffsetHours) const override;
    bool MayBegin(Occasion occasion) const override;
    bool ContinuesAfterTimeUp() const override;
    void Begin(const Period& period) override;
    void End() override { Streak().hasPlayerStartedEvent = false; }
    void OnHome() override;
    void OnLevelEntered() override;

    void ConvertFormerTimes();
    bool CanJoin() const;
    int32_t PendingKeys() const;
    void GainProgress(int32_t keys);
    void OpenFullChests();
    StageProgressInfo Stage(int32_t stage) const;
    int32_t StageCount() const { return static_cast<int32_t>(Streak().winStreakMilestones.size()); }
    Saves::WinStreakData& Streak() const { return Data<Saves::WinStreakData>(); }

    bool m_isForceShowRequested = false;
    std::optional<float> m_fillBefore;
};

}
