#include "Game/Board/Observers/AnalyticsObservableSystem.h"

#include <algorithm>

#include "Engine/Json/JsonWriter.h"
#include "Game/Core/Levels/GoldenCardHelper.h"
#include "Game/Core/Levels/LevelStateHandler.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"

namespace Game::Board {

using namespace Services::Analytics;
using Core::CardEvent;
using Core::CardEventData;
using Core::GameplayState;
using Core::Levels::LevelDifficulty;
using Core::Levels::LevelType;
using Services::Configuration::PlayerStatusType;

namespace {

const char* NameOf(LevelDifficulty difficulty) {
    constexpr const char* names[] = {"Standard", "Easy", "Medium", "Hard1", "Hard2", "SuperHard"};
    return names[std::clamp(static_cast<int>(difficulty) + 1, 0, 5)];
}

const char* NameOf(PlayerStatusType status) {
    constexpr const char* names[] = {"NonPayer", "Payer", "PotentialPayer", "SleepPayer"};
    return names[std::clamp(static_cast<int>(status), 0, 3)];
}

template <class Records>
int CountCollected(const Records& records) {
    return static_cast<int>(std::ranges::count_if(records, [](const auto& record) { return record.IsCollected(); }));
}

}

void AnalyticsObservableSystem::Initialize() {
    // The status is not updated during the level.
    if (m_analytics.playerStatus) m_playerStatus = m_analytics.playerStatus();
    const auto keep = [this](Engine::Subscription subscription) { m_subscriptions.push_back(std::move(subscription)); };
    keep(m_signals.onLevelExit.Subscribe([this] { SendExitLevelEvent(); }));
    keep(m_signals.onLevelRestart.Subscribe([this] { SendFinishLevelEvent(LevelResult::Fail); }));
    keep(m_signals.onLevelExitWithFail.Subscribe([this] { SendFinishLevelEvent(LevelResult::Fail); }));
}

void AnalyticsObservableSystem::ProcessQueue() {
    for (const auto& [event, payload] : m_viewWorld.analyticsSwapEventQueue) TrackRefusedOrder(payload);
    for (const auto& [event, payload] : m_world.cardSwapEventQueue) CountCardEvent(event, payload);
    for (const auto& [event, payload] : m_world.lockerSwapEventQueue) {
        if (event != Core::LockerEvent::OnKeyCollected) continue;
        Count(&LevelProgressData::keysCollected);
        if (payload.isLockerOpened) Count(&LevelProgressData::lockersUnlocked);
    }
    for (const auto& [event, payload] : m_world.gameplayStateSwapEventQueue) {
        if (event == GameplayState::WinRequested) SendFinishLevelEvent(LevelResult::Win);
        if (event == GameplayState::Initialized) BeginLevel();
    }
}

// ---- Actions in the level

void AnalyticsObservableSystem::TrackRefusedOrder(const AnalyticsEventData& refusal) {
    Engine::JsonWriter context;
    context.StartObject();
    context.Name("category");
    context.Text(m_world.cardMap.IdOf(refusal.cardID));
    context.Name("reject_reason");
    context.Text(ToAnalyticsParam(refusal.paramType));
    context.EndObject();
    m_analytics.gameplayScreenAnalytics.SendPopupShowEvent(
        {.placement = "in_game", .screenName = "ordered_category_error", .context = context.Take()});
}

void AnalyticsObservableSystem::CountCardEvent(CardEvent event, const CardEventData& payload) {
    if (event == CardEvent::OnInGameStreakChanged) return CountStreak(payload);
    if (!payload.isActionSuccessful) return;
    switch (event) {
        case CardEvent::OnCardPlaced:
            if (payload.activatedCardType == Core::ActivatedCardType::Puzzle) Count(&LevelProgressData::puzzlesCollected);
            return;
        case CardEvent::OnCategoryCompleted:
            if (m_world.cardEntities[payload.cardID].IsOrderedCard()) Count(&LevelProgressData::orderedCategoryCompleted);
            return;
        case CardEvent::OnUseUndo:
            return CountUndo(payload);
        case CardEvent::OnUseHint:
            return Count(&LevelProgressData::hintUsed);
        case CardEvent::OnJokerActivated:
            return Count(&LevelProgressData::jokerUsed);
        default:
            return;
    }
}

void AnalyticsObservableSystem::CountStreak(const CardEventData& payload) {
    switch (payload.inGameStreakActionType) {
        case Core::InGameStreakActionType::Success:
            Count(&LevelProgressData::streakActionsSuccess);
            if (payload.isInGameStreakTierCompleted) Count(&LevelProgressData::streakStageCompleted);
            return;
        case Core::InGameStreakActionType::Fail:
            return Count(&LevelProgressData::streakActionsFail);
        case Core::InGameStreakActionType::Undo:
            Count(&LevelProgressData::streakActionsSuccess, -1);
            if (payload.isInGameStreakTierUndone) Count(&LevelProgressData::streakStageCompleted, -1);
            return;
        case Core::InGameStreakActionType::None:
            return;
    }
}

// An undo also takes back the keys, lockers and puzzles that the move had collected.
void AnalyticsObservableSystem::CountUndo(const CardEventData& payload) {
    const LevelProgressData& counted = m_analytics.counters.Data();
    Count(&LevelProgressData::undoUsed);
    if (CountCollected(m_world.lockerEntities) < counted.lockersUnlocked) Count(&LevelProgressData::lockersUnlocked, -1);
    if (CountCollected(m_world.keyEntities) < counted.keysCollected) Count(&LevelProgressData::keysCollected, -1);
    if (payload.activatedCardType == Core::ActivatedCardType::Puzzle) Count(&LevelProgressData::puzzlesCollected, -1);
}

// ---- Beginning and end of the level

void AnalyticsObservableSystem::BeginLevel() {
    m_analytics.levelStopWatch.SetElapsedTime(Level().stats.playedTime);
    if (m_world.gameState.currentState != GameplayState::Game) return;
    int32_t& lastOpened = m_analytics.user.userProgress.lastOpenedLevelId;
    const LevelAnalyticsPlacement placement = m_analytics.levelAnalytics.CurrentPlacement();
    const bool isBegunAnew =
        placement == LevelAnalyticsPlacement::Restart || placement == LevelAnalyticsPlacement::PaidRestoreStock;
    if (lastOpened == Level().meta.levelId && !isBegunAnew) return SendContinueLevelEvent();
    lastOpened = Level().meta.levelId;
    m_analytics.savePlayerData();
    SendStartLevelEvent();
}

void AnalyticsObservableSystem::SendStartLevelEvent() {
    const LevelType type = Level().gameplay.levelType;
    StartLevelAnalyticsPayload start{DescribeLevel()};
    start.movesAmount = Level().stats.currentSteps;
    start.levelHash = Level().meta.bundleHash;
    start.activeCards = Core::Levels::LevelStateHandler::GetLevelActiveCardFromState(m_world.cardEntities);
    start.payerStatus = NameOf(m_playerStatus);
    if (Core::HasFlag(type, LevelType::Paywall)) start.paywallAttempt = m_analytics.user.userProgress.paywallAttempts;
    start.lockersAmount = m_world.lockerEntities.Length();
    start.keysAmount = m_world.keyEntities.Length();
    start.isLockersApplyFailed = Core::HasFlag(type, LevelType::LockersFailed);
    m_analytics.levelAnalytics.SendStartLevelEvent(start);
}

void AnalyticsObservableSystem::SendContinueLevelEvent() {
    m_analytics.levelAnalytics.SendContinueLevelEvent(DescribeProgress());
}

void AnalyticsObservableSystem::SendExitLevelEvent() {
    ContinueLevelAnalyticsPayload exit = DescribeProgress();
    exit.categoriesCount = m_world.gameState.categoriesTotal - m_world.gameState.categoriesCompleted;
    m_analytics.levelAnalytics.SendFinishExitEvent(exit);
}

void AnalyticsObservableSystem::SendFinishLevelEvent(LevelResult result) {
    FinishLevelAnalyticsPayload finish{DescribeProgress()};
    finish.result = result;
    finish.activeCards = Core::Levels::LevelStateHandler::GetLevelActiveCardFromState(m_world.cardEntities);
    finish.payerStatus = NameOf(m_playerStatus);
    const bool isOnlyPaywall = Level().gameplay.levelType == LevelType::Paywall;
    if (isOnlyPaywall) finish.paywallAttempt = m_analytics.user.userProgress.paywallAttempts;
    finish.movesAddedAmount = m_analytics.counters.Data().movesAddedAmount;
    finish.visualFeedbackShows = m_viewWorld.feedbackStateEntity.Ref().TotalShowsWithQueued();
    m_analytics.levelAnalytics.SendFinishLevelEvent(finish);
    if (result == LevelResult::Win) m_analytics.levelStopWatch.Reset();
}

LevelAnalyticsPayload AnalyticsObservableSystem::DescribeLevel() const {
    const auto& user = m_analytics.user;
    const bool isDynamic = m_dynamicDifficulty.enable && user.userProgress.currentLevel + 1 >= m_dynamicDifficulty.minLevel;
    return {.levelId = Level().meta.levelId,
            .movesAmount = m_world.gameState.currentSteps,
            .categoriesCount = Level().gameplay.totalCategories,
            .paidRestoreEnabled = m_analytics.isPaidRestoreEnabled && m_analytics.isPaidRestoreEnabled(),
            .difficulty = NameOf(Level().gameplay.difficulty),
            .goldCardsAmount = Level().goldenCardLevel.totalGoldenCards,
            .levelRewardMultiplier = m_analytics.levelRewardMultiplier ? m_analytics.levelRewardMultiplier() : 1,
            .isDynamicDifficultyApplied = isDynamic,
            .dynamicDifficultyPenalty = isDynamic ? user.dynamicDifficultyData.penalty : 0,
            .dynamicWinrate = isDynamic ? user.dynamicDifficultyData.currentWinrate : 0,
            .orderedCategoryAmount = CountOrderedCategories()};
}

ContinueLevelAnalyticsPayload AnalyticsObservableSystem::DescribeProgress() const {
    ContinueLevelAnalyticsPayload progress{DescribeLevel()};
    progress.movesUsed = m_world.gameState.movesCount;
    progress.time = static_cast<int32_t>(m_analytics.levelStopWatch.ElapsedTime());
    progress.restoreStockUsed = m_analytics.paidRestoreCount ? m_analytics.paidRestoreCount() : 0;
    progress.puzzleCardsCount = static_cast<int32_t>(Level().layout.puzzleCards.size());
    progress.goldCardsCollected =
        Level().goldenCardLevel.bonusActivatedGoldenCards +
        Core::Levels::GoldenCardHelper::BonusActivatedGoldenCardCount(m_world.goldenCardEntities.Values());
    return progress;
}

int AnalyticsObservableSystem::CountOrderedCategories() const {
    return static_cast<int>(std::ranges::count_if(Level().layout.allCards, [](const Core::Levels::CardDto& card) {
        return card.cardType == Core::CardType::Category && card.order > 0;
    }));
}

}
