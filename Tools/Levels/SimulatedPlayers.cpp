#include "Tools/Levels/SimulatedPlayers.h"

#include "Game/Core/Simulation/Moves.h"
#include "Game/Core/Simulation/StrategySystem.h"
#include "Game/Core/Systems/SystemCreator.h"

#include <algorithm>
#include <random>

namespace Tools::Levels {

using namespace Game::Core;

namespace {

constexpr uint16_t MovesUntilBored = 300;

class HumanPlayer : public StrategySystem {
public:
    HumanPlayer(LogicWorld& world, SimulationWorld& simulation, int luck, Habits habits)
        : StrategySystem(world, simulation), m_random(static_cast<uint32_t>(luck)), m_habits(habits) {}

private:
    const MoveData* ChooseMove(const std::vector<MoveData>& moves) override {
        const MoveData* move = FindMove(moves);
        if (move->moveType == MoveType::RestoreStock) ++m_turns;
        return m_turns > 1 && !m_habits.paysForTurns ? nullptr : move;
    }

    // First choice: a move to a home slot. Second choice: a move onto another card.
    const MoveData* FindMove(const std::vector<MoveData>& moves) {
        MoveFilter filter(m_world);
        const MoveData* home = nullptr;
        const MoveData* draw = nullptr;
        std::vector<const MoveData*> matches;
        std::vector<const MoveData*> fillings;
        for (const MoveData& move : moves) {
            if (!filter.IsMoveValid(move)) continue;
            switch (move.moveType) {
                case MoveType::PlaceToHome:
                    if (!home && Notices(85)) home = &move;
                    break;
                case MoveType::PlaceToPlayStack:
                    if (m_world.containerEntities[move.targetContainerID].IsEmpty()) {
                        fillings.push_back(&move);
                    } else if (Notices(60)) {
                        matches.push_back(&move);
                    }
                    break;
                case MoveType::StockCard:
                case MoveType::RestoreStock:
                    draw = &move;
                    break;
            }
        }
        if (home) return home;
        if (!matches.empty()) return OneOf(matches);
        if (!fillings.empty() && (!draw || Happens(50))) return OneOf(fillings);
        // If the player has overlooked every move and cannot draw a card, the first move of the list is made.
        return draw ? draw : &moves.front();
    }

    bool Happens(uint32_t percent) { return m_random() % 100 < percent; }
    bool Notices(uint32_t percent) { return !m_habits.overlooksMoves || Happens(percent); }
    const MoveData* OneOf(const std::vector<const MoveData*>& moves) { return moves[m_random() % moves.size()]; }

    std::mt19937 m_random;
    Habits m_habits;
    int m_turns = 0;
};

// The number of moves with which a simulated player wins, or 0 if the player does not win.
int Play(const LogicDataContext& context, int luck, Habits habits) {
    LogicWorld world(context, /* isSimulation */ true, /* undoSnapshotPreAlloc */ 0);
    SimulationWorld simulation;
    SystemList systems = SystemCreator::CreateSimulationLogicSystems(world, simulation, context);
    systems.push_back(std::make_unique<HumanPlayer>(world, simulation, luck, habits));
    for (const auto& system : systems) system->Initialize();

    world.gameState.simulationSteps = MovesUntilBored;
    bool isStuck = false;
    while (!world.gameState.IsWon() && world.gameState.simulationSteps > 0 && !isStuck) {
        for (const auto& system : systems) system->ProcessQueue();
        simulation.simulationSwapEventQueue.CleanSwap();
        world.CleanSwapEventQueues();
        isStuck = world.IsEventQueueSwapEmpty() && simulation.simulationSwapEventQueue.IsEmpty();
    }
    for (const auto& system : systems) system->Destroy();
    return world.gameState.IsWon() ? MovesUntilBored - world.gameState.simulationSteps : 0;
}

}

std::vector<int> SimulatePlayers(const LogicDataContext& context, int people, int tooMany, Habits habits) {
    std::vector<int> moves;
    int stuck = 0;
    for (int luck = 0; luck < people && stuck < tooMany; ++luck) {
        if (const int needed = Play(context, luck, habits)) {
            moves.push_back(needed);
        } else {
            ++stuck;
        }
    }
    std::ranges::sort(moves);
    return moves;
}

}
