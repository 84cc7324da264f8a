#include "Game/Core/Systems/LockersLogicSystem.h"

namespace Game::Core::inline Systems {

using enum CardState;

LockersLogicSystem::LockersLogicSystem(LogicWorld& logicWorld, const LogicDataContext& logicContext)
    : m_world(logicWorld), m_logicContext(logicContext) {}

static CardState ComputeUnlockedCardState(CardState currentState) {
    if (HasFlag(currentState, Hidden)) {
        return Hidden;
    }
    return HasFlag(currentState, Above) ? Available | Above : currentState & ~Locked;
}

void LockersLogicSystem::Initialize() {
    for (const Levels::CardDto& dto : m_logicContext.levelData->layout.allCards) {
        if (dto.lockerType == LockerType::None && dto.keyType == LockerType::None) {
            continue;
        }
        const auto cardID = m_world.cardMap.Find(dto.cardID);
        if (!cardID) {
            continue;
        }
        if (dto.lockerType != LockerType::None) {
            const LockerEntity locker{.cardID = *cardID,
                                      .keysRequired = static_cast<uint16_t>(dto.keyCount),
                                      .keysCollected = static_cast<uint16_t>(dto.keysCollected),
                                      .lockerType = dto.lockerType};
            if (FindLockerOfColour(locker.Colour())) {
                m_world.log.Error(Format("Another card has a locker of colour {1}; the locker of card {0} is ignored",
                                         {dto.cardID, std::to_string(static_cast<int>(locker.Colour()))}));
                // Unlock the card, because no key would ever open the second locker.
                CardState& state = m_world.cardEntities[*cardID].logicalState;
                state = ComputeUnlockedCardState(state);
            } else {
                m_world.lockerEntities.Add(locker);
            }
        }
        if (dto.keyType != LockerType::None) {
            if (FindKeyOfCard(*cardID)) {
                m_world.log.Error(Format("Card {0} already has keys; the additional keys are ignored", {dto.cardID}));
            } else {
                m_world.keyEntities.Add(
                    {.cardID = *cardID, .keyCount = static_cast<uint16_t>(dto.keyCount), .keyType = dto.keyType});
            }
        }
    }
}

void LockersLogicSystem::ProcessQueue() {
    for (const auto& [event, payload] : m_world.cardSwapEventQueue) {
        if (event == CardEvent::OnCardPlaced && payload.isActionSuccessful) {
            const auto& sourceList = m_world.containerEntities[payload.sourceContainerID].cardList;
            if (!sourceList.empty()) {
                TryCollectKeyOf(sourceList.back());
            }
        }
    }
    for (const auto& [event, payload] : m_world.starterBoosterSwapEventQueue) {
        if (event == StarterBoosterEvent::OnMagnetLockerInteraction) {
            TryCollectKeyForLocker(payload.lockerID, payload.keyID, LockerEvent::OnKeyCollected);
        } else if (event == StarterBoosterEvent::OnHammerHitLocker) {
            TryCollectKeyForLocker(payload.lockerID, payload.keyID, LockerEvent::OnHammerKeyCollected);
        }
    }
}

void LockersLogicSystem::TryCollectKeyOf(CardHandle uncoveredCardID) {
    if (const auto keyID = FindKeyOfCard(uncoveredCardID)) {
        if (const auto lockerID = FindLockerOfColour(m_world.keyEntities[*keyID].Colour())) {
            TryCollectKeyForLocker(*lockerID, *keyID, LockerEvent::OnKeyCollected);
        }
    }
}

void LockersLogicSystem::TryCollectKeyForLocker(LockerHandle lockerID, KeyHandle keyID, LockerEvent lockerEvent) {
    KeyEntity& key = m_world.keyEntities[keyID];
    if (key.IsCollected()) {
        return;
    }
    LockerEntity& locker = m_world.lockerEntities[lockerID];
    locker.keysCollected = static_cast<uint16_t>(locker.keysCollected + key.keyCount);
    key.keyType |= LockerType::Collected;

    // A level may have more keys than the locker needs. The additional keys must not change the unlocked card, because
    // it may have been played already.
    if (!locker.IsCollected() && locker.keysCollected >= locker.keysRequired) {
        locker.lockerType |= LockerType::Collected;
        CardState& state = m_world.cardEntities[locker.cardID].logicalState;
        state = ComputeUnlockedCardState(state);
    }
    m_world.lockerSwapEventQueue.Add(lockerEvent,
                                     {.lockerID = lockerID, .keyID = keyID, .isLockerOpened = locker.IsCollected()});
}

std::optional<KeyHandle> LockersLogicSystem::FindKeyOfCard(CardHandle cardID) const {
    for (uint16_t i = 0; i < m_world.keyEntities.Length(); ++i) {
        if (m_world.keyEntities[i].cardID == cardID) {
            return KeyHandle{i};
        }
    }
    return std::nullopt;
}

std::optional<LockerHandle> LockersLogicSystem::FindLockerOfColour(LockerType colour) const {
    for (uint16_t i = 0; i < m_world.lockerEntities.Length(); ++i) {
        if (m_world.lockerEntities[i].Colour() == colour) {
            return LockerHandle{i};
        }
    }
    return std::nullopt;
}

}
