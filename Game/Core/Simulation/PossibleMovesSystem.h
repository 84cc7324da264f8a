#pragma once

#include "Game/Core/Context/LogicDataContext.h"
#include "Game/Core/Simulation/SimulationWorld.h"
#include "Game/Core/Systems/CoreSystem.h"
#include "Game/Core/Worlds/LogicWorld.h"

namespace Game::Core::inline Simulation {

// Lists every move that could be made, anew after each change. Stands last among the rules, so that all of them have
// had their say.
//
// The list is ordered: the moves of the waste's card, then those of each play stack's; home slots before play stacks;
// the one move of the stock last. Play-outs and hints depend on that order.
class PossibleMovesSystem : public CoreSystem {
public:
    PossibleMovesSystem(LogicWorld& logicWorld, SimulationWorld& simulationWorld, const LogicDataContext& logicContext);

    void Initialize() override {}
    void ProcessQueue() override;

    // Lists the moves of the present position, for those who cannot wait for an event.
    void FindPossibleMoves();

private:
    void RenewMoves();

    // A container that is open to cards, with the card on top of it.
    struct Place {
        ContainerHandle containerID;
        const ContainerEntity* container;
        const CardEntity* top;  // null: empty
    };
    void FindOpenPlaces(const std::vector<ContainerHandle>& containers, std::vector<Place>& places) const;

    void FindAvailableCards();
    size_t FindRun(const std::vector<CardHandle>& cardList) const;
    void GenerateStockAndWasteMoves();
    bool IsThereAnyCardToPlace(const std::vector<CardHandle>& cardList) const;

    // Boosters that lie in the stock cannot be moved yet, but will be once they are dealt.
    enum class InactiveBoosters { Stay, CountAsActive };
    bool TryPlaceToHome(const CardEntity& card, const Place& target, InactiveBoosters inactiveBoosters) const;
    bool TryPlaceToPlayStack(const CardEntity& card, const Place& target, InactiveBoosters inactiveBoosters) const;
    bool TryPlaceBooster(CardEntity booster, const Place& target, InactiveBoosters inactiveBoosters) const;

    LogicWorld& m_world;
    SimulationWorld& m_simulationWorld;
    const LogicDataContext& m_logicContext;

    // Of the present position. Looked up once, for they are asked about again and again.
    std::vector<Place> m_homes;
    std::vector<Place> m_playStacks;
};

}
