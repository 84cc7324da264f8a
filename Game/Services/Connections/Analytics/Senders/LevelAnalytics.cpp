#include "Game/Services/Connections/Analytics/Senders/LevelAnalytics.h"

#include "Game/Services/Connections/Analytics/Senders/UaAnalytics.h"
#include "Game/Services/Content/Levels/Progress/LevelSaveProgressService.h"
#include "Game/Services/Content/Localization/ILocalizationManager.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"

namespace Game::Services::Analytics::inline Senders {

using namespace AnalyticsParams;
using Levels::Progress::LevelProgressData;
using Levels::Progress::LevelSaveProgressService;

static std::string ToAnalyticsString(LevelAnalyticsPlacement placement) {
    constexpr const char* names[] = {"main", "win", "restart", "win_streak", "paid_restore_stock", "cascade"};
    const auto number = static_cast<size_t>(placement);
    return number < std::size(names) ? names[number] : std::to_string(static_cast<int32_t>(placement));
}

static void AddPlayer(EventParams& event, const Saves::UserData& user, const LevelProgressData& counted,
                      const std::string& locale) {
    event.Add(CoinsAmount, user.userProgress.coinsCount)
        .Add(HintAmount, user.userProgress.boosterHintCount)
        .Add(JokerAmount, user.userProgress.boosterWildJokerCount)
        .Add(AdsRemoved, user.shopData.adsRemoved)
        .Add(LocaleName, locale.empty() ? "en" : locale)
        .Add(HammerCardBalance, user.starterBoosterData.hammerCardCount)
        .Add(MagnetCardBalance, user.starterBoosterData.magnetCardCount)
        .Add(HammerCardActive, counted.wasHammerSelected)
        .Add(MagnetCardActive, counted.wasMagnetSelected);
}

static void AddCounted(EventParams& event, const LevelProgressData& counted) {
    event.Add(HintUsedKey, counted.hintUsed)
        .Add(UndoUsedKey, counted.undoUsed)
        .Add(JokerUsedKey, counted.jokerUsed)
        .Add(AddMovesKey, counted.adsMovesUsed)
        .Add(StreakActionsSuccess, counted.streakActionsSuccess)
        .Add(StreakActionsFail, counted.streakActionsFail)
        .Add(StreakTiersCompleted, counted.streakStageCompleted)
        .Add(KeysCollected, counted.keysCollected)
        .Add(LockersUnlocked, counted.lockersUnlocked);
}

static void AddDynamicDifficulty(EventParams& event, const LevelAnalyticsPayload& level) {
    event.Add(DynamicDifficultyApplied, level.isDynamicDifficultyApplied)
        .Add(DynamicDifficultyPenalty, level.dynamicDifficultyPenalty)
        .Add(DynamicWinrate, level.dynamicWinrate);
}

static void AddOrderedCategories(EventParams& event, const LevelAnalyticsPayload& level, const LevelProgressData& counted) {
    if (level.orderedCategoryAmount < 0) return;
    event.Add(OrderedCategoryAmount, level.orderedCategoryAmount)
        .Add(OrderedCategoryCollected, counted.orderedCategoryCompleted);
}

EventParams LevelAnalytics::Begin(std::string_view eventName, const LevelAnalyticsPayload& level) const {
    EventParams event(eventName, {{LevelType, Properties().GetLevelType()},
                                  {LevelOrder, Properties().GetLevelOrder()},
                                  {LevelId, level.levelId},
                                  {Placement, ToAnalyticsString(m_placement)},
                                  {LevelDifficulty, level.difficulty}});
    AddPlayer(event, Get<Saves::UserDataService>().Data(), Get<LevelSaveProgressService>().Data(),
              Get<Localization::ILocalizationCodeSource>().SelectedLocaleCode());
    return event;
}

void LevelAnalytics::SendStartLevelEvent(const StartLevelAnalyticsPayload& level) {
    EventParams event = Begin(AnalyticsEvents::StartLevel, level);
    event.Add(Hash, level.levelHash)
        .Add(MovesKey, level.movesAmount)
        .Add(CategoriesKey, level.categoriesCount)
        .Add(CardsAmount, level.activeCards)
        .Add(PayerStatus, level.payerStatus)
        .Add(LockersAmount, level.lockersAmount)
        .Add(KeysAmount, level.keysAmount)
        .Add(IsLockersApplyFailed, level.isLockersApplyFailed)
        .Add(PaidRestoreEnabled, level.paidRestoreEnabled)
        .Add(GoldCardsAmount, level.goldCardsAmount)
        .Add(LevelRewardMultiplier, level.levelRewardMultiplier)
        .AddIfKnown(PaywallAttempt, level.paywallAttempt)
        .AddIfKnown(OrderedCategoryAmount, level.orderedCategoryAmount);
    AddDynamicDifficulty(event, level);
    SendEnriched(std::move(event), {});
}

void LevelAnalytics::SendContinueLevelEvent(const ContinueLevelAnalyticsPayload& level) {
    SendProgress(AnalyticsEvents::ContinueLevel, level);
}

void LevelAnalytics::SendFinishExitEvent(const ContinueLevelAnalyticsPayload& level) {
    SendProgress(AnalyticsEvents::ExitLevel, level);
}

void LevelAnalytics::SendProgress(std::string_view eventName, const ContinueLevelAnalyticsPayload& level) {
    const LevelProgressData& counted = Get<LevelSaveProgressService>().Data();
    EventParams event = Begin(eventName, level);
    AddCounted(event, counted);
    event.Add(MovesKey, level.movesAmount)
        .Add(CategoriesKey, level.categoriesCount)
        .Add(TimeToStepKey, level.time)
        .Add(MovesUsed, level.movesUsed)
        .Add(PaidRestoreEnabled, level.paidRestoreEnabled)
        .Add(RestoreStockUsed, level.restoreStockUsed)
        .Add(PuzzleCardsAmount, level.puzzleCardsCount)
        .Add(PuzzleCardsCollected, counted.puzzlesCollected)
        .Add(GoldCardsAmount, level.goldCardsAmount)
        .Add(GoldCardsCollected, level.goldCardsCollected)
        .Add(LevelRewardMultiplier, level.levelRewardMultiplier);
    AddDynamicDifficulty(event, level);
    AddOrderedCategories(event, level, counted);
    SendEnriched(std::move(event), {});
}

void LevelAnalytics::SendFinishLevelEvent(const FinishLevelAnalyticsPayload& level) {
    const LevelProgressData& counted = Get<LevelSaveProgressService>().Data();
    const bool isWon = level.result == Analytics::LevelResult::Win;
    EventParams event = Begin(AnalyticsEvents::FinishLevel, level);
    AddCounted(event, counted);
    event.Add(MovesKey, level.movesAmount)
        .Add(CategoriesKey, level.categoriesCount)
        .Add(AnalyticsParams::LevelResult, isWon ? "win" : "fail")
        .Add(TimeToStepKey, level.time)
        .Add(MovesUsed, level.movesUsed)
        .Add(CardsAmount, level.activeCards)
        .Add(PayerStatus, level.payerStatus)
        .Add(AddedMovesKey, level.movesAddedAmount)
        .Add(GoldCardsAmount, level.goldCardsAmount)
        .Add(GoldCardsCollected, level.goldCardsCollected)
        .Add(VisualFeedbackShows, level.visualFeedbackShows)
        .Add(PaidRestoreEnabled, level.paidRestoreEnabled)
        .Add(RestoreStockUsed, level.restoreStockUsed)
        .AddIfKnown(PaywallAttempt, level.paywallAttempt);
    AddOrderedCategories(event, level, counted);
    event.Add(PuzzleCardsAmount, level.puzzleCardsCount)
        .Add(PuzzleCardsCollected, counted.puzzlesCollected)
        .Add(LevelRewardMultiplier, level.levelRewardMultiplier);
    AddDynamicDifficulty(event, level);
    SendEnriched(std::move(event), {.isLevelWon = isWon});
    if (isWon) Get<UaAnalytics>().TrySendFinishLevelOne();
}

void LevelAnalytics::SendSimulationLevelResultEvent(const SimulationLevelResultAnalyticsPayload& result) {
    Send(EventParams("simulation_level_result", {{LevelId, result.levelId},
                                                 {SimulationAttempts, result.attempts},
                                                 {StrategyType, result.strategyType},
                                                 {RandomSeed, result.seed},
                                                 {StableMoves, result.isStableMoves}}));
}

void LevelAnalytics::SendLevelSkip(const SkipLevelAnalyticsPayload& level) {
    Send(EventParams("level_skipped", {{LevelId, level.levelId}, {LevelOrder, level.levelOrder}, {Hash, level.levelHash}}));
}

}
