/*
 * Applies card events to a LogicWorld: Initialize builds the level, ProcessQueue passes each
 * request to a Handle method, the Try methods check the rules, and the Update methods then move
 * the cards.
 */
#pragma once

#include "Game/Core/Context/LogicDataContext.h"
#include "Game/Core/Systems/CoreSystem.h"
#include "Game/Core/Worlds/LogicWorld.h"

namespace Game::Core::inline Systems {

// Creates the cards of a level and moves them. Magnet and hammer cards are handled by StarterBoosterLogicSystem.
class CardLogicSystem : public CoreSystem {
public:
    CardLogicSystem(LogicWorld& logicWorld, const LogicDataContext& logicContext);

    void Initialize() override;
    void ProcessQueue() override;

private:
    void InitializeContainers();
    void CreateContainer(ContainerType containerType, ContainerState containerState, int containerIdx);
    void InitializeCards();

    void HandleCardPlacement(const CardEventData& request);
    void HandleStock(ContainerHandle stockID, ContainerHandle wasteID);
    void HandleRestoreStock(ContainerHandle wasteID, ContainerHandle stockID);
    void HandleCategoryCompleted(ContainerHandle slotID);
    void HandleActivateJokerRequest(ContainerHandle targetID);

    // PlacedOnItsOtherHalf is a success that still needs JoinPuzzleHalves, which
    // HandleCardPlacement calls.
    enum class Placement { Refused, Placed, PlacedOnItsOtherHalf };
    Placement TryPlaceToPlayStack(CardHandle cardID, ContainerHandle targetID);
    bool TryPlaceToHome(CardHandle cardID, ContainerHandle targetID);

    void UpdateContainerEntities(CardHandle cardID, ContainerHandle targetID);
    void UpdateContainerEntitiesIfJoker(CardHandle jokerID, ContainerHandle targetID);
    // May erase a card from the source, so callers must continue with the returned position.
    int UncoverCardBelow(ContainerEntity& source, int position);
    void UpdateCardEntitiesForJoker(const ContainerEntity& container, int position);
    void CoverWithJoker(CardHandle jokerID, ContainerHandle targetID);

    // Changes the result in place, so it must run before OnCardPlaced is queued.
    void JoinPuzzleHalves(ContainerHandle playStackID, CardEventData& result);
    CardHandle GetOrCreateJokerID();

    LogicWorld& m_world;
    // Both arrays belong to m_world; these are shortcuts to them.
    StableArray<CardEntity>& m_cards;
    StableArray<ContainerEntity>& m_containers;
    const LogicDataContext& m_logicContext;
};

}
