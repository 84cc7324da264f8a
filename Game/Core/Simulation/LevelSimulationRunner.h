#pragma once

#include <cstdint>
#include <functional>
#include <variant>

#include "Game/Core/Context/LogicDataContext.h"
#include "Game/Core/Levels/LevelDataHandler.h"
#include "Game/Core/Levels/RandomSource.h"
#include "Game/Core/Simulation/SimulationController.h"

namespace Game::Core::inline Simulation {

enum class PaywallStrategyType : int32_t {
    None,             // finds a deal that can be won in about as many moves as the level allows
    NoPossibleMoves,  // finds a deal in which the player gets stuck, but only late
};

struct SimulationOutcome {
    int32_t seed = 0;
    StrategyType strategyType = StrategyType::None;
    uint16_t attempts = 0;
    bool reachedMaxAttempts = false;
};

// Finds a suitable deal before a level is played: deals the cards at random and simulates the game, up to 100 times.
class LevelSimulationRunner {
public:
    static constexpr uint16_t MaxSimulationAttempts = 100;

    // Adds lockers to a level that has just been dealt.
    using ApplyLockersDelegate = std::function<void(Levels::LevelDto&)>;

    explicit LevelSimulationRunner(std::function<int32_t()> getRandomSeed = Levels::RandomSource::GetRandomSeed)
        : m_getRandomSeed(std::move(getRandomSeed)) {}

    // Leaves the chosen deal in `level`, which must be the `levelData` of the context.
    //
    // If none of the 100 deals is suitable, chooses the last one that came close, for example one that was won with too
    // many moves. If no deal came close, chooses the first one.
    std::variant<SimulationOutcome, Levels::LevelFault> Run(Levels::LevelDto& level, const LogicDataContext& logicContext,
                                                            PaywallStrategyType strategy,
                                                            const ApplyLockersDelegate& applyLockers) const;

    // If `seed` is negative, uses a random one. Returns the seed that was used.
    static std::variant<int32_t, Levels::LevelFault> ShuffleLevelWithSeed(
        Levels::LevelDto& level, int32_t seed, Levels::LevelDataHandler::CategoryPairs categoryPairs,
        const std::function<int32_t()>& getRandomSeed = Levels::RandomSource::GetRandomSeed);

private:
    std::function<int32_t()> m_getRandomSeed;
};

}
