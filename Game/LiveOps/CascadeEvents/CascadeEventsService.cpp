#include "Game/LiveOps/CascadeEvents/CascadeEventsService.h"

#include "Game/LiveOps/CascadeEvents/CascadeEventAnalytics.h"
#include "Game/LiveOps/CascadeEvents/CascadeEventPopup.h"
#include "Game/Services/Content/Catalogues/ShopContentItemIconProvider.h"
#include "Game/Services/Foundation/Rewards/IRewardService.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Foundation/Time/Calendar.h"
#include "Game/Services/Player/Inventory/InventoryService.h"
#include "Game/Session/MainFlow.h"
#include "Modules/Windows/IWindowsVariantResolver.h"
#include "Modules/Windows/StateWindows.h"

namespace Game::LiveOps::CascadeEvents {

using Services::Inventory::InventoryElements::CascadeEventToken;
using Services::Windows::CascadeBarStageData;
using Services::Windows::CascadeEventRewardData;
using Services::Windows::CascadePopupUserDecision;

CascadeEventsService::CascadeEventsService(Engine::Container& services)
    : WeeklyEvent(services, Services::LiveOps::FeatureIds::CascadeEvents, "[CascadeEvents]",
                  Configuration::FeatureFlags::CascadeEvents) {}

Task<> CascadeEventsService::InitializeAsync() {
    m_events = ParseCascadeEvents(Get<Configuration::CascadeEventsConfig>());
    return WeeklyEvent::InitializeAsync();
}

// ---- Schedule

EventRun CascadeEventsService::Run() const {
    const auto& crowns = Crowns();
    if (!crowns.domainSaveData) return {};
    const UtcTime start = Services::Time::ToUtcInstant(crowns.eventStartTime, crowns.utcOffsetHours);
    return {{start, start + std::chrono::seconds(Rules().durationSeconds), crowns.utcOffsetHours},
            !crowns.activeEventId.value_or("").empty()};
}

std::optional<Period> CascadeEventsService::FindPeriod(UtcTime now, double utcOffsetHours) const {
    std::optional<Period> next;
    for (const auto& event : m_events) {
        const auto period = event.schedule.FindPeriod(now, utcOffsetHours);
        if (period && period->Contains(now)) return period;
        if (period && (!next || period->start < next->start)) next = period;
    }
    return next;
}

float CascadeEventsService::EventTimeLeft() const {
    if (!HasActiveEvent()) return 0;
    Ticks left = TimeLeft();
    if (Crowns().isCompleted && left > Ticks()) {
        left = Ticks::max();
        for (const auto& event : m_events) {
            const auto next = event.schedule.FindPeriod(*Now(), Run().period.utcOffsetHours);
            if (next && next->start > *Now()) left = std::min(left, next->start - *Now());
        }
        if (left == Ticks::max()) return 0;
    }
    return std::chrono::duration<float>(left).count();
}

void CascadeEventsService::OnHome() {
    BlockIfTimeIsUp();
    m_events = ParseCascadeEvents(Get<Configuration::CascadeEventsConfig>());  // the configuration may have changed
}

bool CascadeEventsService::MayBegin(Occasion occasion) const {
    return occasion != Occasion::Win && !m_isLevelInProgress && LevelNumber() >= MinLevel();
}

const CascadeEventDomainData& CascadeEventsService::EventIn(const Period& period) const {
    return *std::ranges::find_if(m_events, [&](const CascadeEventDomainData& event) {
        const auto own = event.schedule.FindPeriod(period.start, period.utcOffsetHours);
        return own && own->start == period.start && own->end == period.end;
    });
}

bool CascadeEventsService::WasLastRunOfSameKind(const Period& period) const {
    return Crowns().domainSaveData && Rules().id == EventIn(period).rules.id;
}

void CascadeEventsService::Begin(const Period& period) {
    const auto& rules = EventIn(period).rules;
    auto& crowns = Crowns();
    crowns.Reset();
    crowns.hasBlockOnResourceCollection = false;
    crowns.potentialWinTokensForLevelWin = 0;
    crowns.domainSaveData = rules;
    crowns.activeEventId = rules.id;
    // Stored as local time with its UTC offset, so that the event does not move if the player changes the time zone.
    crowns.eventStartTime = StoredTime::Unspecified(period.LocalStart());
    crowns.utcOffsetHours = period.utcOffsetHours;
    m_lastLevel = {};
}

void CascadeEventsService::BlockIfTimeIsUp() {
    if (!IsTimeUp() || Crowns().hasBlockOnResourceCollection) return;
    Crowns().hasBlockOnResourceCollection = true;
    Save();
}

int32_t CascadeEventsService::MinLevel() const {
    return TakesPart() ? Rules().minLevel : Get<Configuration::CascadeEventsConfig>().minLevel;
}

bool CascadeEventsService::IsAvailableForLevel(int32_t levelNumber) const {
    return IsEnabled() && m_liveOps.IsEnabled(m_id) && levelNumber >= MinLevel();
}

// ---- Calls from the main screen

void CascadeEventsService::InitializeService(bool isLevelInProgress) {
    m_isLevelInProgress = isLevelInProgress;
    if (!HasActiveEvent()) return;
    BlockIfTimeIsUp();
    if (Get<Session::MainFlowAvailabilityService>().IsEnabled() && !Crowns().stagesData.empty()) GiveRemainingPrizes();
}

CascadeEventFlowDecision CascadeEventsService::EvaluateFlowDecision(bool isLevelInProgress) {
    using enum CascadeEventFlowDecision;
    m_isLevelInProgress = isLevelInProgress;
    int32_t decision = 0;
    const auto add = [&](CascadeEventFlowDecision part, bool isDue) { decision |= isDue ? static_cast<int32_t>(part) : 0; };
    const bool hasEvent = HasActiveEvent();
    add(ScheduleNewEvent,
        IsAvailableAndSynced() && (!hasEvent || IsTimeUp()) && PeriodToBegin() && MayBegin(Occasion::Other));
    if (hasEvent) {
        add(UnlockBar, !Data<Saves::CascadeEventsData>().persistentData.hasShownBarUnlock);
        add(ShowPopup, !Crowns().hasShownEntryFlow && HasLevelsToWin());
        add(ShowRewards, Crowns().hasShownEntryFlow && !Crowns().stagesData.empty());
    }
    return static_cast<CascadeEventFlowDecision>(decision);
}

bool CascadeEventsService::TryScheduleNextEvent(bool isLevelInProgress) {
    m_isLevelInProgress = isLevelInProgress;
    if (!IsAvailableAndSynced()) return false;
    if (IsTimeUp() && !isLevelInProgress) GiveRemainingPrizes();
    UpdateRun();
    return HasActiveEvent();
}

Task<bool> CascadeEventsService::TryScheduleNextEventOnCurrentEventEndWithRewards(Engine::TaskSource<> rewardsApplied,
                                                                                  std::function<void()> onScheduled) {
    co_await rewardsApplied.Wait();
    const bool hasEvent = TryScheduleNextEvent(m_isLevelInProgress);
    if (hasEvent) onScheduled();
    co_return hasEvent;
}

Task<bool> CascadeEventsService::ShowCurrentEventPopup(Engine::TaskSource<CascadePopupUserDecision> decision) {
    if (!HasActiveEvent()) {
        decision.SetValue(CascadePopupUserDecision::Close);
        co_return false;
    }
    auto& crowns = Crowns();
    if (!std::exchange(crowns.hasShownEntryFlow, true)) Save();
    if (IsTimeUp() || IsEveryStageFull()) co_return false;

    const auto& kind = GetKind(static_cast<CascadeEventType>(Rules().eventType));
    const auto stage = static_cast<size_t>(crowns.currentStageIndex);
    CascadeEventStairsPayload payload{{.cascadeEventType = kind.type,
                                       .timerInitValue = EventTimeLeft(),
                                       .stageCurrentProgress = crowns.totalTokens,
                                       .stageNeededProgress = Rules().stages[stage].tokensRequired,
                                       .tokenPerMoveValue = Rules().tokensPerUnit,
                                       .tokenMultiplierValue = Rules().multiplierValue,
                                       .mainPrizeData = ShowReward(Rules().stages.size() - 1),
                                       .stagePrizeData = ShowReward(stage),
                                       .awaiter = decision}};
    payload.currentStage = crowns.currentStageIndex;
    for (size_t i = 0; i < Rules().stages.size(); ++i) payload.stagePrizes.push_back(ShowReward(i));
    Get<CascadeEventAnalytics>().SendPopupShowEvent(CascadeEventAnalyticKeys::MainScreenPlacement, kind.analyticsName);
    const auto id =
        Get<Velmora::Windows::IWindowsVariantResolver>().Resolve(Services::Windows::GameWindowsNames::CascadeEventPopup);
    co_await Get<Velmora::Windows::StateWindows>().ShowAsync(id, std::move(payload));
    co_return true;
}

// ---- Levels

Board::ActiveEventContext CascadeEventsService::GetActiveEventContext() const {
    if (!HasActiveEvent()) return {};
    const auto& crowns = Crowns();
    return {.activeEventType = static_cast<CascadeEventType>(Rules().eventType),
            .canClaimEventTokens = !crowns.hasBlockOnResourceCollection,
            .activeEventTokenPerUnit = Rules().tokensPerUnit,
            .activeLevelProgress = crowns.levelTokens,
            .hasUnClaimedTokens = !crowns.stagesData.empty(),
            .hasExpiredEvent = IsTimeUp(),
            .potentialWinTokensForLevelWin = crowns.potentialWinTokensForLevelWin};
}

void CascadeEventsService::OnLevelEnter() {
    m_logger.Debug("{0} Entered Level", m_logTag);
    m_isLevelInProgress = true;
    BlockIfTimeIsUp();
}

void CascadeEventsService::OnLevelStarted() {
    if (!CanCollectCrowns()) return;
    m_logger.Debug("{0} Started Level", m_logTag);
    m_lastLevel = {};
    Crowns().levelTokens = Crowns().potentialWinTokensForLevelWin = 0;
    Save();
}

void CascadeEventsService::OnLevelExit() {
    m_logger.Debug("{0} Level Exit", m_logTag);
    BlockIfTimeIsUp();
}

void CascadeEventsService::OnEventTokenEarned(bool noRestarts) {
    if (!CanCollectCrowns()) return;
    m_logger.Debug("{0} Token Earned", m_logTag);
    auto& crowns = Crowns();
    crowns.levelTokens += Rules().tokensPerUnit;
    crowns.potentialWinTokensForLevelWin = crowns.levelTokens * (noRestarts ? Rules().multiplierValue : 1);
    Save();
}

void CascadeEventsService::OnLevelRestarted() {
    m_logger.Debug("{0} Level Restarted", m_logTag);
    m_isLevelInProgress = false;
    Crowns().levelTokens = Crowns().potentialWinTokensForLevelWin = 0;
    Save();
    BlockIfTimeIsUp();
}

void CascadeEventsService::OnLevelCompleted(bool noRestarts) {
    m_isLevelInProgress = false;
    if (!CanCollectCrowns()) return;
    m_logger.Debug("{0} Level Completed", m_logTag);
    auto& crowns = Crowns();
    m_lastLevel = {.stageIndexOnFinalization = crowns.currentStageIndex,
                   .tokensCollected = crowns.levelTokens,
                   .multiplierValue = Rules().multiplierValue,
                   .hasActiveMultiplier = noRestarts};
    std::vector<int32_t> targets;
    for (const auto& stage : Rules().stages) targets.push_back(stage.tokensRequired);
    const auto filled = FillStages(targets, crowns.currentStageIndex, crowns.totalTokens, m_lastLevel.MultipliedTokens());
    for (const StageFill& fill : filled) {
        crowns.stagesData.push_back({fill.stage, fill.from, fill.to, fill.target});
        crowns.currentStageIndex = fill.stage + (fill.IsFull() ? 1 : 0);
        Get<Services::Inventory::InventoryService>().Add(CascadeEventToken,
                                                         (fill.IsFull() ? 0 : fill.to) - crowns.totalTokens);
    }
    crowns.levelTokens = crowns.potentialWinTokensForLevelWin = 0;
    Save();
    TrackFilledStages(filled, m_lastLevel.MultipliedTokens());
    TrackCollectedCrowns(noRestarts);
}

void CascadeEventsService::TrackFilledStages(const std::vector<StageFill>& filled, int32_t crowns) const {
    for (const StageFill& fill : filled) {
        crowns -= fill.to - fill.from;
        if (!fill.IsFull()) continue;
        Get<CascadeEventAnalytics>().SendTokenSpentAnalytics(
            {.liveOpsId = *Rules().id,
             .liveOpsType = GetKind(static_cast<CascadeEventType>(Rules().eventType)).analyticsName,
             .tokenType = CascadeEventAnalyticKeys::CascadeTokenParameterName,
             .stageNumber = fill.stage + 1,
             .tokensAmount = crowns,
             .tokensDiff = fill.target});
    }
}

void CascadeEventsService::TrackCollectedCrowns(bool noRestarts) const {
    const auto& kind = GetKind(static_cast<CascadeEventType>(Rules().eventType));
    const auto stages = static_cast<int32_t>(Rules().stages.size());
    Get<CascadeEventAnalytics>().SendTokenCollectedAnalytics(
        {.liveOpsId = kind.id,
         .liveOpsType = kind.analyticsName,
         .tokenType = CascadeEventAnalyticKeys::CascadeTokenParameterName,
         .stageNumber = std::min(m_lastLevel.stageIndexOnFinalization + 1, stages),
         .finalCollectedTokensOnLevel = m_lastLevel.MultipliedTokens(),
         .currentMultiplierType = noRestarts ? "first_try" : "none",
         .currentMultiplierValue = noRestarts ? m_lastLevel.multiplierValue : 0});
}

// ---- Prizes

bool CascadeEventsService::GiveNextPrize(Arrives arrives) {
    const auto isDue = [](const Saves::CascadeEventCompletedStageData& stage) {
        return !stage.hasPickedUpReward && stage.newStageProgress >= stage.maxStageProgress;
    };
    auto& shown = Crowns().stagesData;
    const auto stage = std::ranges::find_if(shown, isDue);
    if (stage == shown.end()) return false;
    const auto index = static_cast<size_t>(stage->stageIndex);
    const auto reward =
        index < Rules().stages.size() ? GetStageReward(Rules(), index) : Services::Rewards::GameRewardEntry();
    if (reward.amount > 0 && Get<Services::Rewards::IRewardService>().CanGive(reward.type)) {
        Get<Services::Rewards::IRewardService>().Give(
            reward, {.source = "cascade_event",
                     .placement = "cascade_event",
                     .contentId = *Rules().id + "_stage_" + std::to_string(index + 1),
                     .levelId = std::to_string(Data<Saves::UserProgressData>().lastOpenedLevelId),
                     .deferCoins = arrives == Arrives::Flying});
    }
    stage->hasPickedUpReward = true;
    return true;
}

void CascadeEventsService::GiveRemainingPrizes() {
    while (GiveNextPrize(Arrives::AtOnce)) {
    }
    auto& crowns = Crowns();
    crowns.stagesData.clear();
    if (!crowns.isCompleted && IsEveryStageFull()) {
        crowns.isCompleted = crowns.hasBlockOnResourceCollection = true;
        crowns.levelTokens = crowns.potentialWinTokensForLevelWin = 0;
        m_lastLevel = {};
    }
    Save();
}

void CascadeEventsService::ClaimNextStageRewardAndSave() {
    if (HasActiveEvent() && GiveNextPrize(Arrives::Flying)) Save();
}

void CascadeEventsService::FinalizeRewardsCycleAndSave() {
    if (HasActiveEvent()) GiveRemainingPrizes();
}

// ---- The bar

CascadeEventRewardData CascadeEventsService::ShowReward(size_t stage) const {
    const auto reward = GetStageReward(Rules(), stage);
    const auto& icons = Get<Services::Catalogues::ShopContentItemIconProvider>();
    return {.rewardType = reward.type,
            .rewardSprite = icons.GetIconForFeatureOrDefault(m_id, reward.type),
            .flyingRewardSprite = icons.GetTokenIconForFeatureOrDefault(m_id, reward.type),
            .rewardAmount = reward.amount,
            .isLastReward = stage + 1 == Rules().stages.size()};
}

CascadeBarStageData CascadeEventsService::DescribeStage(size_t stage, int32_t from, int32_t to) const {
    return {from, to, Rules().stages[stage].tokensRequired, ShowReward(stage)};
}

CascadeEventsBarPayload CascadeEventsService::PrepareAndReturnCurrentBarPayload() const {
    CascadeEventsBarPayload bar{.isVisible = IsEnabled() && m_liveOps.IsEnabled(m_id), .minLevelValue = MinLevel()};
    if (!HasActiveEvent()) return bar;
    const auto& crowns = Crowns();
    bar.isActive = true;
    bar.isEventCompleted = crowns.isCompleted;
    bar.isEntryFlowFinished = Data<Saves::CascadeEventsData>().persistentData.hasShownBarUnlock;
    if (Rules().stages.empty()) return bar;

    auto& stages = bar.stagesData;
    for (const auto& shown : crowns.stagesData) {
        const auto stage = static_cast<size_t>(shown.stageIndex);
        if (shown.hasPickedUpReward || stage >= Rules().stages.size()) continue;
        stages.push_back({shown.previousStageProgress, shown.newStageProgress, shown.maxStageProgress, ShowReward(stage)});
    }
    if (!IsEveryStageFull()) {
        const bool comesNew = !stages.empty() && stages.back().currentProgress >= stages.back().maxProgress;
        stages.push_back(DescribeStage(static_cast<size_t>(crowns.currentStageIndex), comesNew ? 0 : crowns.totalTokens,
                                       crowns.totalTokens));
    } else if (stages.empty()) {
        const size_t last = Rules().stages.size() - 1;
        stages.push_back(DescribeStage(last, Rules().stages[last].tokensRequired, Rules().stages[last].tokensRequired));
    }
    return bar;
}

CascadeEventsBarPayload CascadeEventsService::PrepareAndReturnRewardsBarPayload() const {
    auto bar = PrepareAndReturnCurrentBarPayload();
    bar.willCompleteAfterAnimation = bar.isActive && !bar.isEventCompleted && IsEveryStageFull();
    return bar;
}

}
