#pragma once

#include "Game/Core/Context/LogicDataContext.h"
#include "Game/Core/Simulation/SimulationWorld.h"
#include "Game/Core/Systems/CoreSystem.h"
#include "Game/Core/Worlds/LogicWorld.h"

namespace Game::Core::inline Simulation {

// Lists all possible moves each time the cards have changed. Must run after the systems with the rules, because they
// may still move cards in the same pass.
//
// Simulations and hints depend on the order of the list: first the moves of the waste's top card, then those of each
// play stack, and last the move of the stock. For each card, home slots come before play stacks.
class PossibleMovesSystem : public CoreSystem {
public:
    PossibleMovesSystem(LogicWorld& logicWorld, SimulationWorld& simulationWorld, const LogicDataContext& logicContext);

    void Initialize() override {}
    void ProcessQueue() override;

    void FindPossibleMoves();

private:
    void RenewMoves();

    // A home slot or play stack that is not locked, and its top card.
    struct Place {
        ContainerHandle containerID;
        const ContainerEntity* container;
        const CardEntity* top;  // null if the container is empty
    };
    void FindOpenPlaces(const std::vector<ContainerHandle>& containers, std::vector<Place>& places) const;

    void FindAvailableCards();
    size_t FindRun(const std::vector<CardHandle>& cardList) const;
    void GenerateStockAndWasteMoves();
    bool IsThereAnyCardToPlace(const std::vector<CardHandle>& cardList) const;

    enum class InactiveBoosters {
        Stay,           // a booster cannot be moved before it is drawn from the stock
        CountAsActive,  // for finding out whether the booster can be placed after it has been drawn
    };
    bool TryPlaceToHome(const CardEntity& card, const Place& target, InactiveBoosters inactiveBoosters) const;
    bool TryPlaceToPlayStack(const CardEntity& card, const Place& target, InactiveBoosters inactiveBoosters) const;
    bool TryPlaceBooster(CardEntity booster, const Place& target, InactiveBoosters inactiveBoosters) const;

    LogicWorld& m_world;
    SimulationWorld& m_simulationWorld;
    const LogicDataContext& m_logicContext;

    std::vector<Place> m_homes;
    std::vector<Place> m_playStacks;
};

}
