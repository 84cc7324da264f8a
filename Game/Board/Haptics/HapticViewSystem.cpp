/*
 * Translates events into vibrations. Each pass reads four queues in turn: card events and view
 * events, then the state of the game, then the lockers. The system only fires the haptic signal
 * and keeps no state between passes, so several events in one pass fire several vibrations.
 */
#include "Game/Board/Haptics/HapticViewSystem.h"

#include "Game/Board/Lockers/LockerCards.h"

namespace Game::Board {

using Core::CardEvent;
using Core::ContainerType;
using Core::LockerEvent;
using Platform::VibrationType;

void HapticViewSystem::ProcessQueue() {
    for (const auto& [event, payload] : m_world.cardSwapEventQueue) PlayFor(event, payload);
    for (const auto& [event, payload] : m_viewWorld.cardViewSwapEventQueue) PlayFor(event, payload);
    for (const auto& [event, payload] : m_world.gameplayStateSwapEventQueue) {
        if (event == Core::GameplayState::WinRequested) m_haptics.Fire(VibrationType::Success);
    }
    for (const auto& [event, payload] : m_world.lockerSwapEventQueue) {
        if (event == LockerEvent::OnLockerUpdate) m_haptics.Fire(VibrationType::RigidImpact);
        if (event == LockerEvent::OnLockerOpened) m_haptics.Fire(VibrationType::Success);
    }
}

void HapticViewSystem::PlayFor(CardEvent event, const Core::CardEventData& payload) {
    switch (event) {
        case CardEvent::OnCardPlaced:
            return PlayForPlacement(payload);
        case CardEvent::OnStock:
            // Vibrates for every use of the stock, whether or not it succeeded.
            return m_haptics.Fire(VibrationType::RigidImpact);
        case CardEvent::OnInGameStreakChanged:
            if (payload.inGameStreakActionType == Core::InGameStreakActionType::Success)
                m_haptics.Fire(VibrationType::RigidImpact);
            return;
        default:
            return;
    }
}

void HapticViewSystem::PlayForPlacement(const Core::CardEventData& placement) {
    // A failed placement returns here, before the target container is looked up.
    if (!placement.isActionSuccessful) return m_haptics.Fire(VibrationType::Failure);
    const ContainerType target = m_world.containerEntities[placement.targetContainerID].containerType;
    // Placements in containers of other types stay silent.
    if (target == ContainerType::Home) m_haptics.Fire(VibrationType::Success);
    if (target == ContainerType::PlayStack) m_haptics.Fire(VibrationType::RigidImpact);
}

void HapticViewSystem::PlayFor(CardViewEvent event, const CardViewEventData& payload) {
    if (event == CardViewEvent::OnCardDestroy) m_haptics.Fire(VibrationType::Success);
    // The player has touched a card that cannot be dragged. Only locker cards answer this with a
    // vibration; for other cards the touch is ignored here.
    const bool isTouchedInVain = event == CardViewEvent::OnBeginDrag && !payload.isActionSuccessful;
    if (isTouchedInVain && IsLockerCard(m_world, payload.cardID)) m_haptics.Fire(VibrationType::Failure);
}

}
