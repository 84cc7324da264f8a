#include "Game/Core/Simulation/PossibleMovesSystem.h"

#include "Game/Core/Rules/CardPlacementHelper.h"
#include "Game/Core/Rules/ContainerCardStateHelper.h"
#include "Game/Core/Rules/StarterBoosterHelper.h"

namespace Game::Core::inline Simulation {

PossibleMovesSystem::PossibleMovesSystem(LogicWorld& logicWorld, SimulationWorld& simulationWorld,
                                         const LogicDataContext& logicContext)
    : m_world(logicWorld), m_simulationWorld(simulationWorld), m_logicContext(logicContext) {}

void PossibleMovesSystem::ProcessQueue() {
    if (!m_simulationWorld.isMoveListWanted) {
        return;
    }
    for (const auto& [event, payload] : m_world.cardSwapEventQueue) {
        switch (event) {
            case CardEvent::OnCardPlaced:
            case CardEvent::OnStock:
            case CardEvent::OnStockRestored:
            case CardEvent::OnUseUndo:
            case CardEvent::OnJokerActivated:
                if (payload.isActionSuccessful) {
                    FindPossibleMoves();
                }
                break;
            default: break;
        }
    }
    for (const auto& [event, payload] : m_world.gameplayStateSwapEventQueue) {
        if (event == GameplayState::Initialized) {
            FindPossibleMoves();
        }
    }
}

void PossibleMovesSystem::FindPossibleMoves() {
    auto& moves = m_simulationWorld.moveDataList;
    moves.clear();
    FindAvailableCards();
    for (CardHandle cardID : m_simulationWorld.availableCards) {
        const CardEntity& card = m_world.cardEntities[cardID];
        const auto addMovesTo = [&](const std::vector<ContainerHandle>& targets, MoveType moveType) {
            for (ContainerHandle targetID : targets) {
                if (TryPlaceCard(card, targetID, InactiveBoosters::Stay)) {
                    moves.push_back({.cardID = cardID,
                                     .sourceContainerID = card.containerID,
                                     .targetContainerID = targetID,
                                     .isDirty = true,
                                     .moveType = moveType});
                }
            }
        };
        addMovesTo(m_world.homeContainerEntities, MoveType::PlaceToHome);
        addMovesTo(m_world.playStackContainerEntities, MoveType::PlaceToPlayStack);
    }
    GenerateStockAndWasteMoves();
    m_simulationWorld.simulationSwapEventQueue.Add(SimulationState::OnPossibleMovesDone);
}

void PossibleMovesSystem::FindAvailableCards() {
    auto& availableCards = m_simulationWorld.availableCards;
    availableCards.clear();
    const ContainerEntity& waste = m_world.containerEntities[LogicWorld::WasteID];
    if (!waste.IsEmpty()) {
        availableCards.push_back(waste.cardList.back());
    }
    for (ContainerHandle playStackID : m_world.playStackContainerEntities) {
        const auto& cardList = m_world.containerEntities[playStackID].cardList;
        for (size_t i = 0; i < cardList.size(); ++i) {
            if (CanMovePlayStackCards(cardList, i)) {
                availableCards.push_back(cardList[i]);
                break;
            }
        }
    }
}

// Whether the card can be lifted with everything that lies on it.
bool PossibleMovesSystem::CanMovePlayStackCards(const std::vector<CardHandle>& cardList, size_t startIndex) const {
    const CardHandle categoryCardID = m_world.cardEntities[cardList[startIndex]].categoryCardID;
    const CardEntity* previous = nullptr;
    for (size_t i = startIndex; i < cardList.size(); ++i) {
        const CardEntity& current = m_world.cardEntities[cardList[i]];
        if (!ContainerCardStateHelper::CanJoinDraggedStack(current, categoryCardID, previous)) {
            return false;
        }
        previous = &current;
    }
    return true;
}

// The stock is only worth turning while some card in it, or in the waste, could be placed.
void PossibleMovesSystem::GenerateStockAndWasteMoves() {
    const auto& stockList = m_world.containerEntities[LogicWorld::StockID].cardList;
    const auto& wasteList = m_world.containerEntities[LogicWorld::WasteID].cardList;
    if (!IsThereAnyCardToPlace(stockList) && !IsThereAnyCardToPlace(wasteList)) {
        return;
    }
    if (!stockList.empty()) {
        m_simulationWorld.moveDataList.push_back({.cardID = stockList.back(),
                                                  .sourceContainerID = LogicWorld::StockID,
                                                  .targetContainerID = LogicWorld::WasteID,
                                                  .isDirty = true,
                                                  .moveType = MoveType::StockCard});
    } else {
        m_simulationWorld.moveDataList.push_back({.cardID = wasteList.front(),
                                                  .sourceContainerID = LogicWorld::WasteID,
                                                  .targetContainerID = LogicWorld::StockID,
                                                  .isDirty = true,
                                                  .moveType = MoveType::RestoreStock});
    }
}

bool PossibleMovesSystem::IsThereAnyCardToPlace(const std::vector<CardHandle>& cardList) const {
    return std::ranges::any_of(cardList, [this](CardHandle cardID) {
        const auto fits = [this, &card = m_world.cardEntities[cardID]](ContainerHandle targetID) {
            return TryPlaceCard(card, targetID, InactiveBoosters::CountAsActive);
        };
        return std::ranges::any_of(m_world.homeContainerEntities, fits) ||
               std::ranges::any_of(m_world.playStackContainerEntities, fits);
    });
}

bool PossibleMovesSystem::TryPlaceCard(const CardEntity& card, ContainerHandle targetID,
                                       InactiveBoosters inactiveBoosters) const {
    const ContainerEntity& target = m_world.containerEntities[targetID];
    if (card.containerID == targetID || target.containerState != ContainerState::Active) {
        return false;
    }
    if (card.IsMagnet() || card.IsHammer()) {
        return TryPlaceBooster(card, target, inactiveBoosters);
    }
    return target.containerType == ContainerType::Home ? TryPlaceToHome(card, target)
                                                       : TryPlaceToPlayStack(card, target);
}

bool PossibleMovesSystem::TryPlaceBooster(CardEntity booster, const ContainerEntity& target,
                                          InactiveBoosters inactiveBoosters) const {
    if (!m_logicContext.IsBoosterAvailable(booster.IsMagnet() ? BoosterType::Magnet : BoosterType::Hammer)) {
        return false;
    }
    if (inactiveBoosters == InactiveBoosters::CountAsActive) {
        booster.logicalState |= CardState::Available;
    }
    return booster.IsMagnet() ? StarterBoosterHelper::CanPlaceMagnet(m_world, booster, target,
                                                                     m_logicContext.GetMagnetSearchSequence())
                                    .isAllowed
                              : StarterBoosterHelper::CanPlaceHammer(m_world, booster, target);
}

bool PossibleMovesSystem::TryPlaceToHome(const CardEntity& card, const ContainerEntity& target) const {
    return !card.IsJoker() && CardPlacementHelper::CanConsiderHomePlacement(card) &&
           CardPlacementHelper::EvaluateHomePlacement(card, target, m_world.containerEntities[card.containerID],
                                                      m_world.cardEntities)
               .IsValidPlacement();
}

bool PossibleMovesSystem::TryPlaceToPlayStack(const CardEntity& card, const ContainerEntity& target) const {
    if (target.IsEmpty()) {
        return true;
    }
    const CardEntity& top = m_world.cardEntities[target.cardList.back()];
    if (card.IsJoker()) {
        return !top.HasFlag(CardState::Locked);
    }
    return CardPlacementHelper::EvaluatePlayStackPlacement(card, top).IsValidPlacement();
}

}
