/*
 * Searches for a deal that suits the wanted strategy by shuffling the level, playing it and
 * judging the result. Run deals into the same level object that the simulation controller reads
 * through the context, so a deal and its simulation must alternate strictly. The search ends with
 * the first accepted deal, or a remembered one is dealt again after the last attempt. A fault from
 * the shuffle ends it at once.
 */
#include "Game/Core/Simulation/LevelSimulationRunner.h"

#include <cassert>

#include "Game/Core/Simulation/SimulationHelper.h"

namespace Game::Core::inline Simulation {

using Levels::LevelDto;
using Levels::LevelFault;
using Levels::LevelDataHandler::CategoryPairs;

std::variant<int32_t, LevelFault> LevelSimulationRunner::ShuffleLevelWithSeed(
    LevelDto& level, int32_t seed, CategoryPairs categoryPairs, const std::function<int32_t()>& getRandomSeed) {
    if (seed < 0) {
        seed = getRandomSeed();
    }
    if (auto fault =
            Levels::LevelDataHandler::Shuffle(level, seed, Levels::LevelDataHandler::ShuffleIterations, categoryPairs)) {
        return *std::move(fault);
    }
    // Set only after a successful shuffle, so a fault leaves the level type as it was.
    if (categoryPairs == CategoryPairs::AtTheBottom) {
        level.gameplay.levelType = Levels::LevelType::Paywall;
    }
    return seed;
}

std::variant<SimulationOutcome, LevelFault> LevelSimulationRunner::Run(LevelDto& level, const LogicDataContext& logicContext,
                                                                       PaywallStrategyType strategy,
                                                                       const ApplyLockersDelegate& applyLockers) const {
    // Shuffling changes `level`, but the controller reads the context. With two different objects,
    // the deal that was judged would not be the deal that is returned.
    assert(&level == logicContext.levelData && "`level` must be the levelData of the context");
    const bool isPaywall = strategy == PaywallStrategyType::NoPossibleMoves;
    const auto deal = [&](int32_t seed) {
        auto dealt = ShuffleLevelWithSeed(level, seed, isPaywall ? CategoryPairs::AtTheBottom : CategoryPairs::AnyPlace,
                                          m_getRandomSeed);
        // Part of the deal itself, so that the replay of a remembered seed at the end gets its
        // lockers in the same way as the attempts.
        if (std::holds_alternative<int32_t>(dealt) && applyLockers) {
            applyLockers(level);
        }
        return dealt;
    };

    std::optional<SimulationController> controller;
    int32_t rememberedSeed = 0;
    for (uint16_t attempts = 1; attempts <= MaxSimulationAttempts; ++attempts) {
        auto dealt = deal(-1);
        if (auto* fault = std::get_if<LevelFault>(&dealt)) {
            return std::move(*fault);
        }
        const int32_t seed = std::get<int32_t>(dealt);
        // The controller is created only when the first deal lies in the level. Later attempts
        // reset it instead. The first seed is the fallback until a deal comes closer.
        if (controller) {
            controller->Reset();
        } else {
            controller.emplace(logicContext);
            rememberedSeed = seed;
        }
        SimulationResult result = controller->TryToWinLevel();
        bool isAccepted = false;
        if (!isPaywall) {
            isAccepted =
                result.isWon && SimulationHelper::IsWithinPercentRange(level.gameplay.movesLimit, result.stepsAmount, level);
            if (result.isWon) {
                rememberedSeed = seed;
            }
        } else if (SimulationHelper::IsLostLate(result, level)) {
            // Plays the same deal again. The controller now uses its other strategy, which must get stuck late, too.
            rememberedSeed = seed;
            controller->Reset();
            result = controller->TryToWinLevel();
            isAccepted = SimulationHelper::IsLostLate(result, level);
        }
        if (isAccepted) {
            // The level still holds the accepted deal, so nothing is dealt again. In the paywall
            // case `result` is that of the second play, and so is the strategy type.
            return SimulationOutcome{.seed = seed, .strategyType = result.strategyType, .attempts = attempts};
        }
    }
    // The level holds the deal of the last attempt by now. Dealing the remembered seed again makes
    // the level match the seed that is returned.
    deal(rememberedSeed);
    return SimulationOutcome{.seed = rememberedSeed, .attempts = MaxSimulationAttempts, .reachedMaxAttempts = true};
}

}
