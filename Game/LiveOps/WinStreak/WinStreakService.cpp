#include "Game/LiveOps/WinStreak/WinStreakService.h"

#include <algorithm>

#include "Game/LiveOps/Events/GiveRewards.h"
#include "Game/LiveOps/Events/TokenStages.h"
#include "Game/RewardFlights/Landing.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/RewardsBuffer/RewardsBufferService.h"
#include "Game/Services/Foundation/Time/Calendar.h"
#include "Game/Services/Player/Inventory/InventoryService.h"

namespace Game::LiveOps::WinStreak {

using Services::Inventory::InventoryService;
using Services::Inventory::InventoryElements::Keys;
using Services::RewardsBuffer::RewardOrigin;
using Services::RewardsBuffer::RewardType;

WinStreakService::WinStreakService(Engine::Container& services)
    : WeeklyEvent(services, Services::LiveOps::FeatureIds::WinStreak, "[win_streak]") {}

// ---- Schedule

Task<> WinStreakService::InitializeAsync() {
    const std::string& first = Config().startDateTime;
    if (!first.empty() && !Services::Time::ParseDateTime(first)) {
        m_logger.Warning("{0} startDateTime '{1}' is not a valid date", m_logTag, first);
    }
    ConvertFormerTimes();
    return WeeklyEvent::InitializeAsync();
}

// Older versions saved the end of a run in local time and did not save its start.
void WinStreakService::ConvertFormerTimes() {
    auto& streak = Streak();
    if (!streak.eventEndTimeStoredAsUtc) {
        streak.eventEndTimeStoredAsUtc = true;
        if (streak.eventEndTime.IsNever()) return;
        const UtcTime end = StoredTime(streak.eventEndTime.Local()).Utc();
        streak.eventEndTime = end;
        streak.utcOffsetHours = GetUtcOffsetHours(end);
        Save();
    }
    if (!streak.hasPlayerStartedEvent || !streak.eventStartTime.IsNever() || streak.eventEndTime.IsNever()) return;
    streak.eventStartTime = Run().period.end - Config().Duration();
    Save();
}

EventRun WinStreakService::Run() const {
    const auto& streak = Streak();
    const auto toUtc = [&](StoredTime time) { return Services::Time::ToUtcInstant(time, streak.utcOffsetHours); };
    return {{toUtc(streak.eventStartTime), toUtc(streak.eventEndTime), streak.utcOffsetHours}, streak.hasPlayerStartedEvent};
}

std::optional<Period> WinStreakService::FindPeriod(UtcTime now, double utcOffsetHours) const {
    return Config().ToSchedule().FindPeriod(now, utcOffsetHours);
}

bool WinStreakService::CanJoin() const { return !Config().winStreakAwards.empty() && LevelNumber() > Config().minLevel; }

// A run begins when the player wins a level or still has keys from an earlier win.
bool WinStreakService::MayBegin(Occasion occasion) const {
    return (occasion == Occasion::Win || PendingKeys() > 0) && CanJoin();
}

void WinStreakService::Begin(const Period& period) {
    auto& streak = Streak();
    streak.hasPlayerStartedEvent = true;
    streak.eventStartTime = period.start;
    streak.eventEndTime = period.end;
    streak.eventEndTimeStoredAsUtc = true;
    streak.utcOffsetHours = period.utcOffsetHours;
    streak.winStreakKeyAmountPerWin = Config().winStreakKeyAmount;
    streak.winStreakMilestones = MakeStages(Config());
    streak.currentStreakMilestoneInfo = {0, 0, streak.winStreakMilestones[0].maxProgress};
    streak.lastClaimedMilestoneIndex = -1;
    streak.lastShownStageProgress = 0;
    ApplyPendingKeysToProgress();
}

bool WinStreakService::ContinuesAfterTimeUp() const {
    const auto waiting = Get<Services::RewardsBuffer::RewardsBufferService>().GetAllUnclaimed();
    return HasUnclaimedRewards() || Amount(waiting, RewardType::Keys, RewardOrigin::WinStreak) > 0;
}

void WinStreakService::OnHome() {
    ApplyPendingKeysToProgress();
    if (!Streak().hasUserAcceptedLoseStreak) return;
    LoseStreak();
    SetUserAcceptedLoseStreak(false);
}

// The next period may begin before the player has opened the full chests of the last run. These chests are opened here
// and the last run ends, so that the next key counts for the new run.
void WinStreakService::OnLevelEntered() {
    if (!IsTimeUp() || !PeriodToBegin()) return;
    OpenFullChests();
    RewardFlights::CreditAll(Services());
    Leave();
}

void WinStreakService::ResetWinStreak() {
    LogOperation("ResetWinStreak");
    Streak().eventStartTime = Streak().eventEndTime = StoredTime();
    Leave();
}

Task<> WinStreakService::TryLeaveEvent() {
    UpdateRun();
    co_return;
}

// ---- Keys

int32_t WinStreakService::GetResourceRewardAmountForWin() const {
    if (TakesPart()) return Streak().winStreakKeyAmountPerWin;
    // The player also gets keys for the win that starts the run.
    return IsEnabled() && CanJoin() && PeriodToBegin() ? Config().winStreakKeyAmount : 0;
}

int32_t WinStreakService::PendingKeys() const { return Get<InventoryService>().Get(Keys).count; }

void WinStreakService::ApplyPendingKeysToProgress() {
    const int32_t keys = PendingKeys();
    const bool mustWait = !Now() || (!TakesPart() && GetResourceRewardAmountForWin() > 0);
    if (keys < 1 || mustWait) return;
    // If there is no run and none can begin now, the keys are removed without effect.
    if (Get<InventoryService>().TrySpend(Keys, keys) && TakesPart()) GainProgress(keys);
}

void WinStreakService::GainProgress(int32_t keys) {
    m_logger.Debug("{0}{1}[rewards] GainProgress - amount: '{2}'", "[liveops]", m_logTag, keys);
    auto& streak = Streak();
    const int32_t shown = ShownStage(streak);
    const float before = ShownFill(streak);
    std::vector<int32_t> targets;
    for (const auto& stage : streak.winStreakMilestones) targets.push_back(stage.maxProgress);

    auto& filling = streak.currentStreakMilestoneInfo;
    for (const StageFill& fill : FillStages(targets, filling.stageIndex, filling.currentProgress, keys)) {
        filling = {fill.stage, fill.to, fill.target};
        if (fill.IsFull()) filling = {fill.stage + 1, 0, Stage(fill.stage + 1).resourceInfo.maxProgress};
    }
    Save();
    const float from = shown == ShownStage(streak) ? before : 0;
    m_fillBefore = from != ShownFill(streak) ? std::optional(from) : std::nullopt;
}

bool WinStreakService::ShouldPreventStreakLoss() const {
    return TakesPart() && Streak().currentStreakMilestoneInfo.currentProgress > 0;
}

void WinStreakService::LoseStreak() {
    LogOperation("LoseStreak");
    Streak().currentStreakMilestoneInfo.currentProgress = 0;
    Save();
}

void WinStreakService::SetUserAcceptedLoseStreak(bool hasAccepted) {
    Streak().hasUserAcceptedLoseStreak = hasAccepted;
    Save();
}

// ---- Chests

StageProgressInfo WinStreakService::Stage(int32_t stage) const {
    if (StageCount() == 0) return {};
    stage = std::clamp(stage, 0, StageCount() - 1);
    const auto& chest = Streak().winStreakMilestones[static_cast<size_t>(stage)];
    StageProgressInfo info{{KeysIn(Streak(), stage), chest.maxProgress}, stage, chest.chestId.value_or("")};
    for (const auto& reward : RewardsOf(chest)) {
        if (const auto type = reward.Type()) info.rewards.push_back({*type, reward.amount});
    }
    return info;
}

std::vector<StageProgressInfo> WinStreakService::AllStagesProgressInfo() const {
    std::vector<StageProgressInfo> stages;
    for (int32_t stage = 0; stage < StageCount(); ++stage) stages.push_back(Stage(stage));
    return stages;
}

StageProgressInfo WinStreakService::CurrentStageProgressInfo() const {
    return Stage(Streak().currentStreakMilestoneInfo.stageIndex);
}

StageProgressInfo WinStreakService::FirstUnclaimedStageProgressInfo() const {
    return Stage(Streak().lastClaimedMilestoneIndex + 1);
}

bool WinStreakService::HasUnclaimedRewards() const {
    return TakesPart() && Streak().lastClaimedMilestoneIndex + 1 < Streak().currentStreakMilestoneInfo.stageIndex;
}

void WinStreakService::OpenFullChests() {
    while (HasUnclaimedRewards()) {
        const int32_t stage = Streak().lastClaimedMilestoneIndex + 1;
        GiveRewards(Services(), RewardsOf(Streak().winStreakMilestones[static_cast<size_t>(stage)]),
                    m_logTag + "[reward_applier]", {.source = "winstreak", .placement = "winstreak", .deferCoins = true});
        Streak().lastClaimedMilestoneIndex = stage;
        Save();
    }
}

void WinStreakService::ClaimAllRewards() {
    OpenFullChests();
    if (TakesPart() && Streak().lastClaimedMilestoneIndex == StageCount() - 1) Leave();
    UpdateRun();
}

void WinStreakService::UpdateLastShownStageProgress(int32_t progress) {
    if (std::exchange(Streak().lastShownStageProgress, progress) != progress) Save();
}

void WinStreakService::MarkInfoPopupShown() {
    if (!std::exchange(Streak().shouldShowWinStreakInfoPopup, false)) return;
    Save();
}

}
