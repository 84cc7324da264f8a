#include "Game/Core/Systems/GoldenCardLogicSystem.h"

namespace Game::Core::inline Systems {

using enum CardState;

GoldenCardLogicSystem::GoldenCardLogicSystem(LogicWorld& logicWorld, const LogicDataContext& logicContext)
    : m_world(logicWorld), m_logicContext(logicContext) {}

void GoldenCardLogicSystem::Initialize() {
    for (const Levels::CardDto& dto : m_logicContext.levelData->layout.allCards) {
        if (dto.goldenHealth == 0) {
            continue;
        }
        if (const auto cardID = m_world.cardMap.Find(dto.cardID)) {
            m_world.goldenCardEntities.Add(
                *cardID,
                {.cardID = *cardID, .health = dto.goldenHealth, .isLocked = m_world.cardEntities[*cardID].HasFlag(Locked)});
        }
    }
}

void GoldenCardLogicSystem::ProcessQueue() {
    m_justBecameAvailableCards.clear();
    m_isMoveSpent = false;

    for (const auto& [event, payload] : m_world.cardSwapEventQueue) {
        if (payload.isActionSuccessful) {
            ProcessCardEvent(event, payload);
        }
    }
    for (const auto& [event, payload] : m_world.lockerSwapEventQueue) {
        const bool isKeyCollected = event == LockerEvent::OnKeyCollected || event == LockerEvent::OnHammerKeyCollected;
        if (isKeyCollected && payload.isLockerOpened) {
            if (auto* golden = m_world.goldenCardEntities.TryGetValue(m_world.lockerEntities[payload.lockerID].cardID)) {
                golden->isLocked = false;
            }
        }
    }
    for (const auto& [event, payload] : m_world.starterBoosterSwapEventQueue) {
        if (event == StarterBoosterEvent::OnHammerUsed && !payload.isLockerInteraction) {
            TryActivateGoldenCardBonus(payload.targetCardID);
        }
    }
    ProcessJustBecameAvailableGoldenCards();
    if (m_isMoveSpent) {
        DecreaseHealth();
    }
}

void GoldenCardLogicSystem::ProcessCardEvent(CardEvent event, const CardEventData& payload) {
    switch (event) {
        case CardEvent::OnCardPlaced:
            ProcessCardPlaced(payload);
            break;
        case CardEvent::OnCategoryCompleted:
            m_isMoveSpent |= !payload.isStarterBoosterFollowUp;
            break;
        case CardEvent::OnStock:
        case CardEvent::OnStockRestored:
            m_isMoveSpent = true;
            break;
        case CardEvent::OnJokerActivated: {
            const auto& list = m_world.containerEntities[payload.targetContainerID].cardList;
            if (list.size() >= 2) {
                TryActivateGoldenCardBonus(list[list.size() - 2]);
            }
            break;
        }
        default:
            break;
    }
}

void GoldenCardLogicSystem::ProcessCardPlaced(const CardEventData& payload) {
    const CardEntity& card = m_world.cardEntities[payload.cardID];
    const bool isBooster = card.IsMagnet() || card.IsHammer();
    if (!payload.isStarterBoosterFollowUp) {
        m_isMoveSpent |= !isBooster || m_logicContext.ShouldSpendMoveOnBooster();
    }
    const ContainerEntity& source = m_world.containerEntities[payload.sourceContainerID];
    if (!source.IsEmpty()) {
        m_justBecameAvailableCards.push_back(source.cardList.back());
    }
    const ContainerEntity& target = m_world.containerEntities[payload.targetContainerID];
    if (target.containerType == ContainerType::Stock || card.IsHammer() ||
        payload.activatedCardType != ActivatedCardType::None) {
        return;
    }
    TryActivateGoldenCardBonus(payload.cardID);
    if (card.positionInContainer > 0 && card.positionInContainer < target.cardList.size()) {
        TryActivateGoldenCardBonus(target.cardList[card.positionInContainer - 1]);
    }
}

void GoldenCardLogicSystem::TryActivateGoldenCardBonus(CardHandle cardID) {
    auto* golden = m_world.goldenCardEntities.TryGetValue(cardID);
    if (golden && golden->health > 0) {
        golden->health = 0;
        golden->isBonusActivated = true;
        m_world.goldenCardSwapEventQueue.Add(GoldenCardEvent::OnGoldenCardBonusActivated, {.cardID = cardID});
    }
}

void GoldenCardLogicSystem::ProcessJustBecameAvailableGoldenCards() {
    for (CardHandle cardID : m_justBecameAvailableCards) {
        auto* golden = m_world.goldenCardEntities.TryGetValue(cardID);
        if (golden && golden->health > 0 && !golden->isAppearedOnce && !golden->isLocked &&
            m_world.cardEntities[cardID].HasFlag(Available)) {
            golden->isAppearedOnce = true;
            m_world.goldenCardSwapEventQueue.Add(GoldenCardEvent::OnGoldenCardAppeared, {.cardID = cardID});
        }
    }
}

void GoldenCardLogicSystem::DecreaseHealth() {
    for (GoldenCardEntity& golden : m_world.goldenCardEntities.Values()) {
        if (golden.health == 0 || golden.isLocked || !m_world.cardEntities[golden.cardID].HasFlag(Available) ||
            std::ranges::find(m_justBecameAvailableCards, golden.cardID) != m_justBecameAvailableCards.end()) {
            continue;
        }
        --golden.health;
        auto& queue = m_world.goldenCardSwapEventQueue;
        queue.Add(GoldenCardEvent::OnGoldenCardHealthDecreased, {.cardID = golden.cardID, .health = golden.health});
        if (golden.health == 1) {
            queue.Add(GoldenCardEvent::OnGoldenCardOneHealthLeft, {.cardID = golden.cardID});
        } else if (golden.health == 0) {
            queue.Add(GoldenCardEvent::OnGoldenCardDestroyed, {.cardID = golden.cardID});
        }
    }
}

}
