#include "Game/Board/Play/AudioViewSystem.h"

#include "Game/Board/Lockers/LockerCards.h"

namespace Game::Board {

using Core::CardEvent;
using Core::LockerEvent;
using enum Services::Audio::AudioClipType;

void AudioViewSystem::ProcessQueue() {
    for (const auto& [event, payload] : m_world.cardSwapEventQueue) PlayFor(event, payload);
    for (const auto& [event, payload] : m_world.gameplayStateSwapEventQueue) {
        if (event == Core::GameplayState::Initialized) m_audio.PlayClip(StartCardsClip);
    }
    for (const auto& [event, payload] : m_viewWorld.cardViewSwapEventQueue) PlayFor(event, payload);
    for (const auto& [event, payload] : m_world.lockerSwapEventQueue) PlayFor(event);
}

void AudioViewSystem::PlayFor(CardEvent event, const Core::CardEventData& payload) {
    switch (event) {
        case CardEvent::OnCardPlaced:
            return PlayForPlacement(payload);
        case CardEvent::OnStock:
            return m_audio.PlayRandomClip(CardMoveClip);
        case CardEvent::OnStockRestored:
            if (payload.isActionSuccessful) m_audio.PlayClip(RestoreStockClip);
            return;
        case CardEvent::OnUseUndo:
            m_audio.StopClip();
            m_audio.PlayClip(UndoClip);
            return;
        case CardEvent::OnUseHint:
            return m_audio.PlayClip(HintClip);
        case CardEvent::OnJokerActivated:
            return m_audio.PlayClip(WildJokerUse);
        case CardEvent::OnInGameStreakChanged:
            if (payload.inGameStreakActionType == Core::InGameStreakActionType::Success) m_audio.PlayClip(InGameStreakStep);
            return;
        default:
            return;
    }
}

// Cards that are placed in a home slot play their sound on arrival. See CardViewSystem::ShowMoveToHome.
void AudioViewSystem::PlayForPlacement(const Core::CardEventData& placement) {
    if (!placement.isActionSuccessful) return m_audio.PlayClip(WrongMoveClip);
    if (m_world.containerEntities[placement.targetContainerID].containerType != Core::ContainerType::PlayStack) return;
    m_audio.PlayRandomClip(placement.activatedCardType == Core::ActivatedCardType::Puzzle ? PuzzleCardConnect
                                                                                          : CardMoveClip);
}

void AudioViewSystem::PlayFor(CardViewEvent event, const CardViewEventData& payload) {
    if (event == CardViewEvent::OnCardDestroy) m_audio.PlayClip(WildJokerDestroy);
    const bool isTouchedInVain = event == CardViewEvent::OnBeginDrag && !payload.isActionSuccessful;
    if (isTouchedInVain && IsLockerCard(m_world, payload.cardID)) m_audio.PlayClip(WrongMoveClip);
}

void AudioViewSystem::PlayFor(LockerEvent event) {
    switch (event) {
        case LockerEvent::OnKeyCollected:
            return m_audio.PlayClip(KeyFly);
        case LockerEvent::OnLockerOpened:
            return m_audio.PlayClip(LockUnlock);
        case LockerEvent::OnLockerDestroyed:
            return m_audio.PlayClip(LockDestruction);
        default:
            return;
    }
}

}
