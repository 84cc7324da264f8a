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
    None,             // the level can be won in about its moves limit
    NoPossibleMoves,  // the player is blocked, but late
};

struct SimulationOutcome {
    int32_t seed = 0;  // of the deal that the level now has
    StrategyType strategyType = StrategyType::None;
    uint16_t attempts = 0;
    bool reachedMaxAttempts = false;
};

// Finds a good deal for a level before it is played: deals it at random and plays it out, up to 100 times.
class LevelSimulationRunner {
public:
    static constexpr uint16_t MaxSimulationAttempts = 100;

    // Adds lockers and the like to a level that has just been dealt.
    using ApplyLockersDelegate = std::function<void(Levels::LevelDto&)>;

    explicit LevelSimulationRunner(std::function<int32_t()> getRandomSeed = Levels::RandomSource::GetRandomSeed)
        : m_getRandomSeed(std::move(getRandomSeed)) {}

    // Leaves the chosen deal in `level`, which must be the level of the context. When no deal will do, that is the last
    // one that came close, or else the first.
    std::variant<SimulationOutcome, Levels::LevelFault> Run(Levels::LevelDto& level, const LogicDataContext& logicContext,
                                                            PaywallStrategyType strategy,
                                                            const ApplyLockersDelegate& applyLockers) const;

    // Deals the level from a seed, or from chance when the seed is negative, and says which seed it was.
    static std::variant<int32_t, Levels::LevelFault> ShuffleLevelWithSeed(
        Levels::LevelDto& level, int32_t seed, Levels::LevelDataHandler::CategoryPairs categoryPairs,
        const std::function<int32_t()>& getRandomSeed = Levels::RandomSource::GetRandomSeed);

private:
    std::function<int32_t()> m_getRandomSeed;
};

}
