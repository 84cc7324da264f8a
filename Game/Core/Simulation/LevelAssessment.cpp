/*
 * Estimates how hard a level is by letting the simulated strategies play a private copy of it.
 * AssessLevel plays the level as written, then reshuffles the copy with the seeds 1 to 100.
 * PlayOut supplies the move count of each deal, and the counts become wins within the limit, a
 * minimum and a median.
 */
#include "Game/Core/Simulation/LevelAssessment.h"

#include <algorithm>
#include <vector>

#include "Game/Core/Levels/LevelDataHandler.h"
#include "Game/Core/Simulation/SimulationController.h"

namespace Game::Core::inline Simulation {

// The moves of the better strategy, or none if neither wins.
static std::optional<int> PlayOut(SimulationController& controller) {
    std::optional<int> moves;
    for (int i = 0; i < SimulationController::StrategySystemsCount; ++i) {
        controller.Reset();
        const SimulationResult result = controller.TryToWinLevel();
        if (result.isWon && (!moves || result.stepsAmount < *moves)) {
            moves = result.stepsAmount;
        }
    }
    return moves;
}

LevelAssessment AssessLevel(const Levels::LevelDto& level) {
    constexpr int deals = 100;

    // The context points to this copy, and the one controller serves every deal. Each shuffle must
    // therefore change `dealt` in place. PlayOut has to run on the written order before the first
    // shuffle destroys it.
    Levels::LevelDto dealt = level;
    const LogicDataContext context{.levelData = &dealt};
    SimulationController controller(context);
    LevelAssessment assessment{.dealsPlayed = deals, .movesAsWritten = PlayOut(controller)};

    const int allowedMoves = level.stats.currentSteps;
    std::vector<int> movesOfWonDeals;
    for (int seed = 1; seed <= deals; ++seed) {
        if (Levels::LevelDataHandler::Shuffle(dealt, seed, Levels::LevelDataHandler::ShuffleIterations,
                                              Levels::LevelDataHandler::CategoryPairs::AnyPlace)) {
            return assessment;  // It cannot be dealt at all.
        }
        if (const auto moves = PlayOut(controller)) {
            movesOfWonDeals.push_back(*moves);
            // A negative limit counts every won deal.
            assessment.dealsWon += allowedMoves < 0 || *moves <= allowedMoves;
        }
    }
    if (!movesOfWonDeals.empty()) {
        std::ranges::sort(movesOfWonDeals);
        assessment.fewestMoves = movesOfWonDeals.front();
        // Takes the lower middle of the sorted counts: with 4 won deals the index is (4 - 1) / 2 =
        // 1, the second smallest.
        assessment.usualMoves = movesOfWonDeals[(movesOfWonDeals.size() - 1) / 2];
    }
    return assessment;
}

}
