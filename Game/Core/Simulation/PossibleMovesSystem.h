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

    void FindPossibleMoves();

private:
    void FindAvailableCards();
    bool CanMovePlayStackCards(const std::vector<CardHandle>& cardList, size_t startIndex) const;
    void GenerateStockAndWasteMoves();
    bool IsThereAnyCardToPlace(const std::vector<CardHandle>& cardList) const;

    // Boosters that lie in the stock cannot be moved yet, but will be once they are dealt.
    enum class InactiveBoosters { Stay, CountAsActive };
    bool TryPlaceCard(const CardEntity& card, ContainerHandle targetID, InactiveBoosters inactiveBoosters) const;
    bool TryPlaceBooster(CardEntity booster, const ContainerEntity& target, InactiveBoosters inactiveBoosters) const;
    bool TryPlaceToHome(const CardEntity& card, const ContainerEntity& target) const;
    bool TryPlaceToPlayStack(const CardEntity& card, const ContainerEntity& target) const;

    LogicWorld& m_world;
    SimulationWorld& m_simulationWorld;
    const LogicDataContext& m_logicContext;
};

}
