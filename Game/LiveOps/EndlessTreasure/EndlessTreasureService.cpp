#include "Game/LiveOps/EndlessTreasure/EndlessTreasureService.h"

#include "Game/LiveOps/EndlessTreasure/EndlessTreasureAnalytics.h"
#include "Game/Services/Foundation/Rewards/IRewardService.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Foundation/Texts/IgnoringCase.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Game/Services/Trade/Ads/AdsFlowService.h"
#include "Game/Services/Trade/Purchases/PurchaseFlow.h"

namespace Game::LiveOps::EndlessTreasure {

using Saves::EndlessTreasureData;
using Services::Rewards::RewardContext;
using std::chrono::seconds;

constexpr std::string_view LogTag = "[EndlessTreasure]";
// The analytics placement for gifts of a full bar that were given without a popup.
constexpr const char* SilentPlacement = "silent";

EndlessTreasureService::EndlessTreasureService(Engine::Container& services)
    : WeeklyEvent(services, Services::LiveOps::FeatureIds::EndlessTreasure, LogTag,
                  Configuration::FeatureFlags::EndlessTreasure),
      m_work(Services()) {}

// ---- Periods

EventRun EndlessTreasureService::Run() const {
    const auto& treasure = Treasure();
    // Older saves do not hold the offset from UTC.
    const double hours = treasure.utcOffsetFrozen || !Now() ? treasure.utcOffsetHours : GetUtcOffsetHours(*Now());
    return {{treasure.activePeriodStartUtc.Utc(), treasure.activePeriodEndUtc.Utc(), hours},
            !treasure.activePeriodStartUtc.IsNever() &&
                treasure.finishReasonType == static_cast<int32_t>(EndlessTreasureFinishReason::None)};
}

// The offset from UTC is fixed when the player's first period begins. All later periods use the same one.
std::optional<Period> EndlessTreasureService::FindPeriod(UtcTime now, double utcOffsetHours) const {
    const auto& treasure = Treasure();
    return GetRunningPeriod(Get<Configuration::EndlessTreasureConfig>().schedule, now,
                            treasure.utcOffsetFrozen ? treasure.utcOffsetHours : utcOffsetHours, {"weekly", "biweekly"});
}

bool EndlessTreasureService::MayBegin(Occasion) const {
    return m_chain.HasEvents() && LevelNumber() >= Get<Configuration::EndlessTreasureConfig>().minLevel;
}

void EndlessTreasureService::Begin(const Period& period) {
    ClaimPendingMilestoneSilently();
    Treasure() = {.activePeriodStartUtc = period.start,
                  .activePeriodEndUtc = period.end,
                  .activeEventIndex = m_chain.NextEventIndex(),
                  .lastInteractionUtc = Treasure().lastInteractionUtc,
                  .utcOffsetHours = period.utcOffsetHours,
                  .utcOffsetFrozen = true};
}

void EndlessTreasureService::End() {
    auto& reason = Treasure().finishReasonType;
    if (reason == static_cast<int32_t>(EndlessTreasureFinishReason::None)) {
        reason = static_cast<int32_t>(EndlessTreasureFinishReason::Expired);
    }
}

void EndlessTreasureService::Finish(EndlessTreasureFinishReason reason) {
    Treasure().finishReasonType = static_cast<int32_t>(reason);
    Leave();
}

void EndlessTreasureService::OnHome() {
    if (!m_popup.IsPopupOpen()) ClaimPendingMilestoneSilently();
    if (Now() && IsEnabled()) FollowConfiguration();
}

// If the configuration has changed the end of the current period, uses the new end. An expired period continues if its
// new end is still to come. Also stores the offset from UTC if an older save does not hold it.
void EndlessTreasureService::FollowConfiguration() {
    auto& treasure = Treasure();
    const double hours = Run().period.utcOffsetHours;
    const auto period = FindPeriod(*Now(), hours);
    const bool isSame = period && treasure.activePeriodStartUtc.Utc() == period->start;
    const bool isExpired = treasure.finishReasonType == static_cast<int32_t>(EndlessTreasureFinishReason::Expired);
    if (!TakesPart() && !(isExpired && isSame)) return;
    const bool hasMoved = isSame && (isExpired || treasure.activePeriodEndUtc.Utc() != period->end);
    if (treasure.utcOffsetFrozen && !hasMoved) return;
    if (hasMoved) {
        treasure.activePeriodEndUtc = period->end;
        treasure.finishReasonType = static_cast<int32_t>(EndlessTreasureFinishReason::None);
    }
    treasure.utcOffsetHours = hours;
    treasure.utcOffsetFrozen = true;
    Save();
    Changed.Fire();
}

Task<> EndlessTreasureService::InitializeAsync() {
    if (!m_popup.IsPopupOpen()) ClaimPendingMilestoneSilently();
    return WeeklyEvent::InitializeAsync();
}

// Closes the window only if the configuration disables the event. When the chain or the period ends, the window stays
// open, so that the player still sees the last gift.
Task<> EndlessTreasureService::DisableAsync() {
    if (!IsEnabled()) m_popup.TryClosePopupWithCompletion();
    return WeeklyEvent::DisableAsync();
}

// ---- Popup

Task<bool> EndlessTreasureService::CanShowPopupAsync(bool isWidget) {
    UpdateRun();
    if (!IsRunning() || !co_await EnsureLiveOpsEnabledAsync()) co_return false;
    if (!m_popup.IsPopupOpen()) ClaimPendingMilestoneSilently();
    co_return isWidget || !Treasure().startPopupShown;
}

Task<> EndlessTreasureService::TryShowPopupAsync(std::string placement) {
    if (!co_await CanShowPopupAsync(placement == "widget")) co_return;
    co_await m_popup.ShowPopupAsync(Services::Windows::GameWindowsNames::EndlessTreasurePopup,
                                    Services::Windows::EndlessTreasurePopupPayload{.placement = placement}, [this] {
                                        Treasure().startPopupShown = true;
                                        Touch();
                                    });
    Touch();
}

void EndlessTreasureService::Touch() {
    Treasure().lastInteractionUtc = Now() ? *Now() : Get<Engine::Frame>().Clock().UtcNow();
    Save();
}

EndlessTreasurePopupState EndlessTreasureService::GetPopupState() const {
    if (!IsEnabled()) return {};
    const auto& treasure = Treasure();
    const auto* event = m_chain.ActiveEvent();
    const auto* award = m_chain.GetCurrentResourceAward();
    const bool hasBar = event && event->resourceEnable;
    EndlessTreasurePopupState state{
        .screenType = m_chain.EffectiveScreenType(),
        .eventStartUtc = treasure.activePeriodStartUtc.Utc(),
        .currentStepIndex = treasure.currentStepIndex,
        .visibleStepCount = m_chain.EffectiveScreenType() == EndlessTreasureScreenType::Extended ? 6 : 3,
        .resourceEnabled = hasBar && award,
        .resourceModeEnabled = hasBar,
        .resourceProgress = treasure.resourceProgress,
        .currentResourceTarget = award ? award->resourceTarget : 0,
        .currentResourceRewardIndex = treasure.currentResourceRewardIndex,
        .hasPendingResourceReward = HasPendingMilestoneReward(),
        .isCompleted = m_chain.IsCompleted(),
        .timeLeft = Now() ? std::max(Ticks(), treasure.activePeriodEndUtc.Utc() - *Now()) : Ticks(),
        .currentResourceRewards = award ? award->rewards : std::vector<GameRewardEntry>()};
    for (int32_t index = 0; const auto* step = m_chain.GetStepConfig(index); ++index) {
        state.allSteps.push_back({.index = index,
                                  .kind = ParseStepKind(step->type),
                                  .productId = step->id,
                                  .resourceAmount = step->resource,
                                  .isCurrent = index == treasure.currentStepIndex,
                                  .rewards = m_chain.GetEffectiveStepRewards(*step)});
    }
    return state;
}

EndlessTreasureAnalyticsContext EndlessTreasureService::GetAnalyticsContext() const {
    if (!IsEnabled()) return {};
    const auto state = GetPopupState();
    const auto* event = m_chain.ActiveEvent();
    const auto* step = m_chain.GetCurrentStepConfig();
    return {.screenType = event ? event->eventScreenType : "",
            .timerLeftSeconds = static_cast<int32_t>(std::chrono::floor<seconds>(state.timeLeft).count()),
            .currentStepIndex = state.currentStepIndex,
            .stepsTotal = event ? static_cast<int32_t>(event->treasureAwards.size()) : 0,
            .currentStepType = step ? step->type : "",
            .resourceEnabled = state.resourceModeEnabled,
            .resourceProgress = state.resourceProgress,
            .currentResourceTarget = state.currentResourceTarget,
            .milestoneAvailable = state.hasPendingResourceReward,
            .isCompleted = state.isCompleted};
}

// ---- Claiming

Task<bool> EndlessTreasureService::TryClaimCurrentStepAsync(std::string placement, std::function<void()> retry) {
    return m_work.Join(ClaimCurrentStepAsync(std::move(placement), std::move(retry)));
}

Task<bool> EndlessTreasureService::ClaimCurrentStepAsync(std::string placement, std::function<void()> retry) {
    const auto* current = m_chain.GetCurrentStepConfig();
    if (m_isClaiming || !IsEnabled() || !current) co_return false;
    m_isClaiming = true;
    const Engine::DisposableAction done([this] { m_isClaiming = false; });

    const TreasureAwardConfig step = *current;
    const EndlessTreasureData before = Treasure();
    using Services::Texts::EqualIgnoringCase;
    if (EqualIgnoringCase(step.type, "paid")) {
        if (step.id.empty()) co_return false;  // a mistake in the configuration
        const bool isHandled = co_await Get<Services::Purchases::PurchaseFlow>().BuyAsync(
            step.id, "endless_treasure", {}, {.isBeforeSpinner = true, .retry = std::move(retry)});
        // BuyAsync also returns true if the player has closed the window that asks where to pay, or has only opened the
        // web shop. The player has then got nothing, and the current step is still the same.
        co_return (isHandled && Treasure().currentStepIndex != before.currentStepIndex);
    }
    if (EqualIgnoringCase(step.type, "rewarded")) {
        if (!co_await WatchVideoAsync()) co_return false;
    } else if (!EqualIgnoringCase(step.type, "free")) {
        m_logger.Warning("{0} unknown step type '{1}' at index {2} — claim skipped", LogTag, step.type,
                         Treasure().currentStepIndex);
        co_return false;
    }
    // If another period has begun during the video, the player gets the gift, but the new chain does not move on.
    GiveStep(step, placement,
             Treasure().activePeriodStartUtc == before.activePeriodStartUtc &&
                 Treasure().currentStepIndex == before.currentStepIndex);
    co_return true;
}

Task<bool> EndlessTreasureService::WatchVideoAsync() const {
    bool isEarned = false;
    co_await Get<Services::Ads::IAdsFlowService>().RequestRewardedShowAsync("endless_treasure_stage",
                                                                            [&isEarned] { isEarned = true; });
    co_return isEarned;
}

void EndlessTreasureService::GiveStep(const TreasureAwardConfig& step, const std::string& placement, bool isCurrent) {
    const EndlessTreasureData before = Treasure();
    const std::string contentId = BuildItemContentId(&step);
    if (isCurrent) m_chain.AdvanceCurrentStep(step);
    Give(m_chain.GetEffectiveStepRewards(step),
         {.source = "endless_treasure_stage", .placement = placement, .contentId = contentId, .deferCoins = true}, before);
    FinalizeStepClaim();
}

// The caller has already changed the event's data in the save. `before` is the old data, which is restored if no reward
// can be given.
void EndlessTreasureService::Give(std::span<const GameRewardEntry> rewards, RewardContext context,
                                  const EndlessTreasureData& before) {
    context.levelId = std::to_string(Data<Saves::UserProgressData>().lastOpenedLevelId);
    try {
        Get<Services::Rewards::IRewardService>().Give(rewards, context);
    } catch (...) {
        Treasure() = before;
        throw;
    }
}

void EndlessTreasureService::FinalizeStepClaim() {
    Touch();
    if (m_chain.IsCompleted()) return Finish(EndlessTreasureFinishReason::Completed);
    Changed.Fire();
}

// Unlocks the next gift even if the period has ended, because the window may still be open.
void EndlessTreasureService::OnProductGiven(std::string_view productId) {
    const auto* step = m_chain.GetCurrentStepConfig();
    if (!step || Treasure().activePeriodStartUtc.IsNever() || ParseStepKind(step->type) != EndlessTreasureStepKind::Paid ||
        !Services::Texts::EqualIgnoringCase(step->id, productId)) {
        return;
    }
    m_chain.AdvanceCurrentStep(*step);
    FinalizeStepClaim();
}

bool EndlessTreasureService::TryClaimCurrentMilestoneReward(const std::string& placement) {
    const auto* event = m_chain.ActiveEvent();
    auto& treasure = Treasure();
    const int32_t index = treasure.pendingResourceRewardIndex;
    if (!event || index < 0) return false;
    if (index >= std::ssize(event->resourceAwards)) {
        // A new configuration has fewer gifts.
        treasure.pendingResourceRewardIndex = -1;
        Touch();
        return false;
    }
    const auto rewards = event->resourceAwards[static_cast<size_t>(index)].rewards;
    const EndlessTreasureData before = treasure;
    treasure.pendingResourceRewardIndex = -1;
    treasure.currentResourceRewardIndex = index + 1;
    treasure.resourceProgress = 0;
    Give(rewards,
         {.source = "endless_treasure_progressbar",
          .placement = placement,
          .contentId = BuildItemContentId(m_chain.GetCurrentStepConfig()),
          .deferCoins = placement != SilentPlacement},
         before);
    Touch();
    Changed.Fire();
    return true;
}

// Gives the gift of a full bar that the player has not taken, because the game or the window was closed.
void EndlessTreasureService::ClaimPendingMilestoneSilently() {
    if (IsEnabled() && TryClaimCurrentMilestoneReward(SilentPlacement)) {
        m_logger.Debug("{0}{1} pending milestone claimed silently", "[liveops]", LogTag);
    }
}

std::string EndlessTreasureService::BuildItemContentId(const TreasureAwardConfig* step) const {
    return EndlessTreasureEventAnalytics::BuildItemContentId(
        Treasure().activePeriodStartUtc.Utc(), m_phase.StageNum(),
        step ? ParseStepKind(step->type) : EndlessTreasureStepKind::Free, m_phase.PhaseNum());
}

// ---- For testers

void EndlessTreasureService::ResetPeriodState() {
    const auto& treasure = Treasure();
    Treasure() = {.activePeriodStartUtc = treasure.activePeriodStartUtc,
                  .activePeriodEndUtc = treasure.activePeriodEndUtc,
                  .activeEventIndex = treasure.activeEventIndex,
                  .lastInteractionUtc = treasure.lastInteractionUtc,
                  .utcOffsetHours = treasure.utcOffsetHours,
                  .utcOffsetFrozen = treasure.utcOffsetFrozen};
    Save();
    UpdateRun();
    Changed.Fire();
}

void EndlessTreasureService::ResetActivationState() {
    Treasure() = {.lastInteractionUtc = Treasure().lastInteractionUtc};
    Save();
    UpdateRun();
    Changed.Fire();
}

void EndlessTreasureService::CompleteAllSteps() {
    if (ComingPeriod()) Finish(EndlessTreasureFinishReason::Completed);
}

void EndlessTreasureService::ForceShowPopup() {
    Treasure().startPopupShown = false;
    Save();
    m_work.Run(TryShowPopupAsync("cheat"));
}

void EndlessTreasureService::ToggleLayout() {
    using enum EndlessTreasureScreenType;
    m_chain.SetScreenTypeOverride(m_chain.EffectiveScreenType() == Extended ? Compact : Extended);
    Changed.Fire();
}

}
