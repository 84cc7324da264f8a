/*
 * Rebuilds the list of possible moves whenever a successful card action or the start of the game
 * is found in the event queues. A rebuild first collects the cards that can be lifted and the
 * places that are open, then tests each card against each place, and finally adds the move of the
 * stock or waste. The card tests share the two place lists, which hold pointers into the world and
 * are therefore only good for the state in which they were collected. Ordinary cards, jokers and
 * boosters each follow their own placement rules.
 */
#include "Game/Core/Simulation/PossibleMovesSystem.h"

#include "Game/Core/Rules/CardPlacementHelper.h"
#include "Game/Core/Rules/ContainerCardStateHelper.h"
#include "Game/Core/Rules/StarterBoosterHelper.h"

namespace Game::Core::inline Simulation {

PossibleMovesSystem::PossibleMovesSystem(LogicWorld& logicWorld, SimulationWorld& simulationWorld,
                                         const LogicDataContext& logicContext)
    : m_world(logicWorld), m_simulationWorld(simulationWorld), m_logicContext(logicContext) {}

void PossibleMovesSystem::ProcessQueue() {
    for (const auto& [event, payload] : m_world.cardSwapEventQueue) {
        switch (event) {
            case CardEvent::OnCardPlaced:
            case CardEvent::OnStock:
            case CardEvent::OnStockRestored:
            case CardEvent::OnUseUndo:
            case CardEvent::OnJokerActivated:
                // An action that failed leads to no new list.
                if (payload.isActionSuccessful) {
                    RenewMoves();
                }
                break;
            default:
                break;
        }
    }
    for (const auto& [event, payload] : m_world.gameplayStateSwapEventQueue) {
        if (event == GameplayState::Initialized) {
            RenewMoves();
        }
    }
}

// The event is added after the list is filled, and also if the list stays empty, so that a
// listener can tell "no moves" from "not searched yet".
void PossibleMovesSystem::RenewMoves() {
    FindPossibleMoves();
    m_simulationWorld.simulationSwapEventQueue.Add(SimulationState::OnPossibleMovesDone);
}

// Both place lists must be filled before the loop and before GenerateStockAndWasteMoves, because
// both test cards against them. Clearing the moves first keeps moves of an earlier state out of
// the list.
void PossibleMovesSystem::FindPossibleMoves() {
    auto& moves = m_simulationWorld.moveDataList;
    moves.clear();
    FindAvailableCards();
    FindOpenPlaces(m_world.homeContainerEntities, m_homes);
    FindOpenPlaces(m_world.playStackContainerEntities, m_playStacks);
    for (CardHandle cardID : m_simulationWorld.availableCards) {
        const CardEntity& card = m_world.cardEntities[cardID];
        const auto addMove = [&](const Place& target, MoveType moveType) {
            moves.push_back({.cardID = cardID,
                             .sourceContainerID = card.containerID,
                             .targetContainerID = target.containerID,
                             .moveType = moveType});
        };
        for (const Place& home : m_homes) {
            // Boosters are judged by their present state here, because these moves are meant to be
            // made right away.
            if (TryPlaceToHome(card, home, InactiveBoosters::Stay)) {
                addMove(home, MoveType::PlaceToHome);
            }
        }
        for (const Place& playStack : m_playStacks) {
            if (TryPlaceToPlayStack(card, playStack, InactiveBoosters::Stay)) {
                addMove(playStack, MoveType::PlaceToPlayStack);
            }
        }
    }
    GenerateStockAndWasteMoves();
}

void PossibleMovesSystem::FindOpenPlaces(const std::vector<ContainerHandle>& containers, std::vector<Place>& places) const {
    places.clear();
    for (ContainerHandle containerID : containers) {
        const ContainerEntity& container = m_world.containerEntities[containerID];
        // Containers in any other state are left out here, so the placement tests need not check
        // for it.
        if (container.containerState == ContainerState::Active) {
            places.push_back(
                {containerID, &container, container.IsEmpty() ? nullptr : &m_world.cardEntities[container.cardList.back()]});
        }
    }
}

// Offers at most one card per container: the top card of the waste, and for a play stack the
// lowest card of its movable run. Moves of only the upper part of a run are therefore not listed.
void PossibleMovesSystem::FindAvailableCards() {
    auto& availableCards = m_simulationWorld.availableCards;
    availableCards.clear();
    const ContainerEntity& waste = m_world.containerEntities[LogicWorld::WasteID];
    if (!waste.IsEmpty()) {
        availableCards.push_back(waste.cardList.back());
    }
    for (ContainerHandle playStackID : m_world.playStackContainerEntities) {
        const auto& cardList = m_world.containerEntities[playStackID].cardList;
        const size_t run = FindRun(cardList);
        // Also skips an empty stack, for which both values are 0.
        if (run < cardList.size()) {
            availableCards.push_back(cardList[run]);
        }
    }
}

// Returns the index of the lowest card that can be lifted together with all cards on top of it. Returns the size of the
// list if even the top card cannot be moved.
size_t PossibleMovesSystem::FindRun(const std::vector<CardHandle>& cardList) const {
    // Walks down from the top. `i` is one more than the index of the card being checked, so the
    // unsigned counter never has to go below 0. With 5 cards of which the upper two can be lifted
    // together, the check fails at index 2 while `i` is 3, and 3 is the index of the lowest card
    // of the run. If the top card fails, `i` is still 5, the size of the list.
    const CardEntity* above = nullptr;
    for (size_t i = cardList.size(); i > 0; --i) {
        const CardEntity& card = m_world.cardEntities[cardList[i - 1]];
        // The card must first be movable by itself. Then the card above it must be able to join
        // it, which is not asked for the top card.
        if (!ContainerCardStateHelper::CanJoinDraggedStack(card, card.categoryCardID, nullptr) ||
            (above && !ContainerCardStateHelper::CanJoinDraggedStack(*above, card.categoryCardID, &card))) {
            return i;
        }
        above = &card;
    }
    return 0;
}

void PossibleMovesSystem::GenerateStockAndWasteMoves() {
    const auto& stockList = m_world.containerEntities[LogicWorld::StockID].cardList;
    const auto& wasteList = m_world.containerEntities[LogicWorld::WasteID].cardList;
    // Drawing cards is useless if no card of the stock or the waste can be placed.
    if (!IsThereAnyCardToPlace(stockList) && !IsThereAnyCardToPlace(wasteList)) {
        return;
    }
    // Draws while the stock has cards and otherwise turns the waste over. In the second case the
    // waste has at least one card, because an empty list never contains a card to place, so
    // front() is valid.
    if (!stockList.empty()) {
        m_simulationWorld.moveDataList.push_back({.cardID = stockList.back(),
                                                  .sourceContainerID = LogicWorld::StockID,
                                                  .targetContainerID = LogicWorld::WasteID,
                                                  .moveType = MoveType::StockCard});
    } else {
        m_simulationWorld.moveDataList.push_back({.cardID = wasteList.front(),
                                                  .sourceContainerID = LogicWorld::WasteID,
                                                  .targetContainerID = LogicWorld::StockID,
                                                  .moveType = MoveType::RestoreStock});
    }
}

// Looks at all cards of the list, not just the top one, but only at the places that are open now.
// Boosters count as if drawn, since otherwise one that still lies in the stock could never be a
// reason to draw.
bool PossibleMovesSystem::IsThereAnyCardToPlace(const std::vector<CardHandle>& cardList) const {
    constexpr auto boosters = InactiveBoosters::CountAsActive;
    return std::ranges::any_of(cardList, [this](CardHandle cardID) {
        const CardEntity& card = m_world.cardEntities[cardID];
        return std::ranges::any_of(m_playStacks,
                                   [&](const Place& target) { return TryPlaceToPlayStack(card, target, boosters); }) ||
               std::ranges::any_of(m_homes, [&](const Place& target) { return TryPlaceToHome(card, target, boosters); });
    });
}

bool PossibleMovesSystem::TryPlaceToHome(const CardEntity& card, const Place& target,
                                         InactiveBoosters inactiveBoosters) const {
    // Boosters must branch off before the category check below, which would judge them like
    // ordinary cards.
    if (card.IsMagnet() || card.IsHammer()) {
        return TryPlaceBooster(card, target, inactiveBoosters);
    }
    // The first card of a filled home slot decides its category. An empty slot has no such card
    // and goes straight to the full check.
    if (target.top && target.container->cardList.front() != card.categoryCardID) {
        return false;  // Rejects most cards quickly, before the full check below.
    }
    return !card.IsJoker() && CardPlacementHelper::CanConsiderHomePlacement(card) &&
           CardPlacementHelper::EvaluateHomePlacement(card, *target.container, m_world.containerEntities[card.containerID],
                                                      m_world.cardEntities)
               .IsValidPlacement();
}

bool PossibleMovesSystem::TryPlaceToPlayStack(const CardEntity& card, const Place& target,
                                              InactiveBoosters inactiveBoosters) const {
    // Without this, a card could be offered a move to the stack on which it already lies, for
    // example when its own stack has the matching top card.
    if (card.containerID == target.containerID) {
        return false;
    }
    if (card.IsMagnet() || card.IsHammer()) {
        return TryPlaceBooster(card, target, inactiveBoosters);
    }
    // An empty stack takes any card, jokers included, except boosters, which were handled above.
    // The checks below can therefore rely on a top card.
    if (!target.top) {
        return true;
    }
    // A joker fits on every top card that is not locked, whatever its category.
    if (card.IsJoker()) {
        return !target.top->HasFlag(CardState::Locked);
    }
    return CardPlacementHelper::EvaluatePlayStackPlacement(card, *target.top).IsValidPlacement();
}

// Takes the booster by value, because the flag set below is only an assumption for this test and
// must not reach the card in the world.
bool PossibleMovesSystem::TryPlaceBooster(CardEntity booster, const Place& target, InactiveBoosters inactiveBoosters) const {
    if (!m_logicContext.IsBoosterAvailable(booster.IsMagnet() ? BoosterType::Magnet : BoosterType::Hammer)) {
        return false;
    }
    if (inactiveBoosters == InactiveBoosters::CountAsActive) {
        booster.logicalState |= CardState::Available;
    }
    // The magnet needs the search sequence of the context, because whether it may be placed
    // depends on finding a card to pull. The hammer is judged by the world and its target alone.
    return booster.IsMagnet() ? StarterBoosterHelper::CanPlaceMagnet(m_world, booster, *target.container,
                                                                     m_logicContext.GetMagnetSearchSequence())
                                    .isAllowed
                              : StarterBoosterHelper::CanPlaceHammer(m_world, booster, *target.container);
}

}
