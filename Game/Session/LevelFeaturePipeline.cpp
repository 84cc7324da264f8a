#include "Game/Session/LevelFeaturePipeline.h"

#include "Game/Core/Collections/Flags.h"
#include "Game/Core/Levels/GoldenCardHelper.h"
#include "Game/Core/Levels/LevelDataHandler.h"
#include "Game/Core/Simulation/LevelSimulationRunner.h"
#include "Game/Services/Content/Levels/ILevelProvider.h"
#include "Game/Services/Foundation/Configuration/Sections/Gameplay.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Trade/Ads/Policies/PaywallService.h"
#include "Game/Session/Coordinators/CascadeEventsHook.h"

namespace Game::Session {

using Core::operator|=;

using namespace Core::Levels;
using LevelDataHandler::CategoryPairs;

static bool TryDeal(LevelDto& level, int32_t seed, CategoryPairs pairs) {
    LevelDto dealt = level;
    if (std::holds_alternative<LevelFault>(Core::LevelSimulationRunner::ShuffleLevelWithSeed(dealt, seed, pairs)))
        return false;
    level = std::move(dealt);
    return true;
}

void LevelFeaturePipeline::RunForNewLevel(LevelDto& level) {
    const IsShuffled isShuffled = ApplyPaywall(level);
    ApplyOrderedCategory(level);
    ApplyLockers(level, isShuffled);
    RunFinalPhase(level);
}

void LevelFeaturePipeline::RunShufflePhase(LevelDto& level) { ApplyLockers(level, IsShuffled::Yes); }

void LevelFeaturePipeline::RunFinalPhase(LevelDto& level) {
    const auto difficulty = static_cast<int32_t>(Get<Services::Levels::ILevelProvider>().LevelDifficulty());
    if (const auto amount = Get<Coordinators::CascadeEventsHook>().TryGetGoldRushGoldenCardAmount(difficulty)) {
        GoldenCardHelper::PlaceGoldenCards(level, *amount);
    }
}

LevelFeaturePipeline::IsShuffled LevelFeaturePipeline::ApplyPaywall(LevelDto& level) {
    auto& userData = Get<Services::Saves::UserDataService>();
    userData.Data<Services::Saves::UserProgressData>().paywallAttempts = 0;
    userData.SavePlayerData();
    const auto* paywall = Services().Try<Services::Ads::PaywallService>();
    if (level.meta.paywallLevelSeed <= 0 || !paywall || !paywall->IsPaywallAvailable()) return IsShuffled::No;
    if (!TryDeal(level, level.meta.paywallLevelSeed, CategoryPairs::AtTheBottom)) return IsShuffled::No;
    level.gameplay.levelType = LevelType::Paywall;
    return IsShuffled::Yes;
}

void LevelFeaturePipeline::ApplyOrderedCategory(LevelDto& level) {
    const auto isOrdered = [](const CardDto& card) { return card.order > 0; };
    if (std::ranges::any_of(level.layout.allCards, isOrdered)) level.gameplay.levelType |= LevelType::OrderedCategory;
}

void LevelFeaturePipeline::ApplyLockers(LevelDto& level, IsShuffled isShuffled) {
    const auto& config = Get<Services::Configuration::LockersConfig>();
    const int32_t levelNumber = Get<Services::Saves::UserDataService>().LevelNumber();
    if (!config.enable || levelNumber < config.minLevel || level.meta.lockersLevelSeed < 1) return;
    if (isShuffled == IsShuffled::No) TryDeal(level, level.meta.lockersLevelSeed, CategoryPairs::AnyPlace);
    const int32_t pattern = level.meta.lockerPattern;
    const bool isApplied = pattern >= 0 && pattern < std::ssize(config.patterns) &&
                           LevelDataHandler::ApplyLockers(level, config.patterns[static_cast<size_t>(pattern)]);
    level.gameplay.levelType |= isApplied ? LevelType::Lockers : LevelType::LockersFailed;
}

}
