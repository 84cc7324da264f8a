#include "Game/Session/LevelBootstrapper.h"

#include "Game/Core/Simulation/LevelSimulationRunner.h"
#include "Game/Services/Content/Levels/LevelValidator.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Player/Economy/LevelRefund.h"
#include "Game/Services/Player/Revive/IReviveMovesOfferService.h"
#include "Game/Services/Trade/Ads/Policies/PaywallService.h"
#include "Game/Session/Coordinators/CascadeEventsHook.h"
#include "Game/Session/LogFailure.h"
#include "Platform/CrashReports/CrashReporter.h"

namespace Game::Session {

using namespace Core::Levels;
using Engine::Task;
using Services::Levels::Progress::GoldenCards;

Task<std::optional<LevelLaunchPlan>> LevelBootstrapper::PrepareLaunchAsync(Attempt attempt) {
    const double start = m_frame.Time();
    auto loaded = co_await LoadCurrentValidatedLevelAsync();
    co_await m_frame.Seconds(start + LevelAppearDelay - m_frame.Time());
    if (!loaded) co_return std::nullopt;

    const int32_t levelId = loaded->file.levelId;
    Get<Platform::CrashReporter>().SetCustomKey("level_id", std::to_string(levelId));
    if (std::exchange(m_launchedLevelId, levelId) != levelId) {
        m_downloads.Run(LogFailure(m_logger, "Unhandled exception in LevelBootstrapper async flow",
                                   m_levels.DownloadNextLevelsAsync(m_userData.LevelNumber())));
    }
    if (attempt == Attempt::First) {
        RefundChangedLevel(loaded->level.meta);
        if (auto restored = TryBuildRestorePlan(*loaded)) co_return restored;
    }
    co_return BuildFreshOrRestartedPlan(*std::move(loaded), attempt);
}

Task<std::optional<LevelBootstrapper::LoadedLevel>> LevelBootstrapper::LoadCurrentValidatedLevelAsync() {
    while (true) {
        const int32_t index = m_userData.Data<Services::Saves::UserProgressData>().currentLevel;
        const auto map = m_levels.BasicMapLevels();
        // An empty list does not mean that the player has finished all levels, but that loading the list has failed.
        // LoadActualLevelDataAsync tries to load it again.
        if (!map.empty() && index >= std::ssize(map)) {
            m_logger.Debug("We reached the max level");
            co_return std::nullopt;
        }
        auto loaded = co_await m_levels.LoadActualLevelDataAsync(index);
        if (!loaded) {
            m_logger.Debug("Level not found, {0}", index);
            co_return std::nullopt;
        }
        const Level file = loaded->level;
        std::vector<std::string> problems = Services::Levels::Validate(&file);
        if (problems.empty()) {
            if (auto converted = Convert(*std::move(loaded), problems)) co_return converted;
        }
        SkipInvalidLevel(file, problems);
    }
}

std::optional<LevelBootstrapper::LoadedLevel> LevelBootstrapper::Convert(Services::Levels::LevelToPlay loaded,
                                                                         std::vector<std::string>& problems) const {
    loaded.level.penalty += Get<Services::Levels::DynamicDifficultyService>().Penalty();
    auto converted = LevelDataHandler::Convert(loaded.level);
    if (const auto* fault = std::get_if<LevelFault>(&converted)) {
        problems.push_back(fault->text);
        return std::nullopt;
    }
    return LoadedLevel{std::move(loaded.level), std::get<LevelDto>(std::move(converted)), std::move(loaded.pictures)};
}

void LevelBootstrapper::SkipInvalidLevel(const Level& level, const std::vector<std::string>& problems) {
    std::string errors;
    for (const std::string& problem : problems) errors += (errors.empty() ? "" : "\n") + problem;
    int32_t& index = m_userData.Data<Services::Saves::UserProgressData>().currentLevel;
    m_logger.Error("Level {0} failed validation. User level: {1}\n Errors: {2}", level.levelId, index, errors);
    Get<Services::Analytics::LevelAnalytics>().SendLevelSkip({level.levelId, ++index, level.bundleHash});
}

// If the player's unfinished level has changed or disappeared, it cannot be resumed. The player then gets back the
// coins and boosters that were spent in it.
void LevelBootstrapper::RefundChangedLevel(const LevelMeta& current) {
    const int32_t left = m_progress.GetCurrentLevelSave().levelId;
    const bool isChanged = left == current.levelId ? !m_restore.IsSavedFrom(current.bundleHash)
                                                   : std::ranges::none_of(m_levels.BasicMapLevels(), [&](const auto& level) {
                                                         return level.id == std::to_string(left);
                                                     });
    if (isChanged) Get<Services::Economy::LevelRefund>().Refund("level_changed", "level_start");
}

std::optional<LevelLaunchPlan> LevelBootstrapper::TryBuildRestorePlan(const LoadedLevel& loaded) {
    const bool strips = Get<Coordinators::CascadeEventsHook>().ShouldStripGoldenCards();
    auto restored = m_restore.TryRestore(loaded.level.meta.levelId, loaded.level.meta.bundleHash,
                                         strips ? GoldenCards::Strip : GoldenCards::Keep);
    if (!restored) return std::nullopt;
    Get<Platform::CrashReporter>().Log("Level with id " + std::to_string(loaded.level.meta.levelId) +
                                       " was restored from the save file");
    if (auto* revive = Services().Try<Services::Revive::IReviveMovesOfferService>()) {
        const auto bought = revive->TryGetPendingReviveMoves();
        if (bought.hasPendingReviveMoves) restored->level.ApplyPendingReviveMoves(bought.pendingReviveMovesCount);
    }
    Get<Services::Economy::PaidRestoreStockService>().SetPaidRestoreCount(restored->save.paidRestoreCount);
    restored->level.gameplay.difficulty = loaded.level.gameplay.difficulty;
    auto boosters = m_starterBoosters.CreateSavedLevelData(restored->level, restored->save);
    return LevelLaunchPlan{
        .level = std::move(restored->level), .pictures = loaded.pictures, .starterBoosters = std::move(boosters)};
}

LevelLaunchPlan LevelBootstrapper::BuildFreshOrRestartedPlan(LoadedLevel loaded, Attempt attempt) {
    if (attempt == Attempt::Again) m_restore.Reset(false);
    LevelDto& level = loaded.level;
    const bool isRestarted = attempt == Attempt::Again || m_progress.GetLevelAttempts() > 0;
    m_lifecycle.OnLevelLoadStarted();
    auto boosters = m_starterBoosters.BuildNewLevelData();
    const bool isDealtAnew = isRestarted && level.meta.isRandom;
    if (!isDealtAnew) m_lifecycle.OnNewLevelBegin();
    // A restart lowers the recorded win rate, whether or not the cards are dealt again. A low win rate makes later
    // levels easier.
    if (isRestarted) m_lifecycle.OnRestartedLevelBegin();
    if (isDealtAnew) {
        Simulate(level, boosters);
    } else {
        m_features.RunForNewLevel(level);
    }
    return {.level = std::move(level),
            .pictures = std::move(loaded.pictures),
            .starterBoosters = std::move(boosters),
            .runStartupFlow = true,
            .consumeSelectedStarterBoosters = true};
}

// Deals the cards at random until a simulated game shows that the deal is suitable.
void LevelBootstrapper::Simulate(LevelDto& level, const Core::StarterBoosterLevelRuntimeData& starterBoosters) {
    Services::Boosters::LevelScopedStarterBoosterService levelBoosters(starterBoosters);
    const Core::LogicDataContext context{.levelData = &level,
                                         .currentLevel = m_userData.Data<Services::Saves::UserProgressData>().currentLevel,
                                         .starterBooster = starterBoosters,
                                         .starterBoosterService = &levelBoosters};
    auto* paywall = Services().Try<Services::Ads::PaywallService>();
    const auto strategy =
        paywall ? paywall->GetPaywallStrategyType(level.meta.paywallLevelSeed > 0) : Core::PaywallStrategyType::None;
    const auto outcome = Core::LevelSimulationRunner().Run(level, context, strategy,
                                                           [this](LevelDto& deal) { m_features.RunShufflePhase(deal); });
    m_features.RunFinalPhase(level);
    if (const auto* fault = std::get_if<LevelFault>(&outcome)) {
        m_logger.Error("Level {0} could not be shuffled: {1}", level.meta.levelId, fault->text);
        return;
    }
    const auto& found = std::get<Core::SimulationOutcome>(outcome);
    auto& crashes = Get<Platform::CrashReporter>();
    crashes.SetCustomKey("level_seed", std::to_string(found.seed));
    constexpr const char* StrategyNames[] = {"Priority", "Equality", "None"};
    const std::string strategyName = StrategyNames[static_cast<size_t>(found.strategyType)];
    crashes.SetCustomKey("level_strategy_type", strategyName);
    Get<Services::Analytics::LevelAnalytics>().SendSimulationLevelResultEvent(
        {level.meta.levelId, found.attempts, strategyName, found.seed, level.gameplay.isStableMoves});
    crashes.Log("Level with id " + std::to_string(level.meta.levelId) + " will use seed " + std::to_string(found.seed));
}

}
