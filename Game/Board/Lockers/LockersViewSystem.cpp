#include "Game/Board/Lockers/LockersViewSystem.h"

#include "Game/Board/Lockers/LockerCards.h"
#include "Game/Board/Lockers/LockerPictures.h"
#include "Game/Core/Rules/StarterBoosterHelper.h"

namespace Game::Board {

using Core::CardEvent;
using Core::KeyHandle;
using Core::LockerEvent;
using Core::LockerEventData;
using Core::LockerHandle;
using Core::LockerType;
using Engine::Vector2;

namespace {

constexpr float KeyLossDuration = 0.5f;  // duration of the clip "LoseKey"

// Positions relative to the middle of the card.
constexpr Vector2 UpperEdge{0, 1.5f};
constexpr Vector2 Padlock{0, -0.2f};

}

void LockersViewSystem::ProcessQueue() {
    for (const auto& [event, payload] : m_world.lockerSwapEventQueue) {
        if (event == LockerEvent::OnKeyCollected) HandleKeyCollecting(payload);
        if (event == LockerEvent::OnHammerKeyCollected) HandleHammerKeyCollecting(payload);
        if (event == LockerEvent::OnLockerUpdate) UpdateLockerView(payload.lockerID);
    }
    for (const auto& [event, payload] : m_viewWorld.cardViewSwapEventQueue) {
        if (event == CardViewEvent::OnBeginDrag) Refuse(payload.cardID);
    }
    for (const auto& [event, payload] : m_world.cardSwapEventQueue) {
        if (event == CardEvent::OnUseUndo) {
            StopKeys();
            UpdateLockersView();
        } else if (event == CardEvent::OnCardPlaced && !payload.isActionSuccessful) {
            const auto& target = m_world.containerEntities[payload.targetContainerID].cardList;
            if (!target.empty()) Refuse(target.back());
        }
    }
}

// ---- Current state

void LockersViewSystem::UpdateLockersView() {
    // An undo may have returned a lock that is still breaking.
    for (const auto& effect : std::exchange(m_breakingLocks, {})) {
        if (effect) effect->Owner().Destroy();
    }
    for (uint16_t i = 0; i < m_world.lockerEntities.Length(); ++i) UpdateLockerView({i});
    for (uint16_t i = 0; i < m_world.keyEntities.Length(); ++i) UpdateKeyView({i});
}

void LockersViewSystem::UpdateLockerView(LockerHandle lockerID) {
    const Core::LockerEntity& locker = m_world.lockerEntities[lockerID];
    LockedCard(lockerID).SetLock(locker.Colour(), locker.keysCollected, locker.keysRequired);
    LockedCard(lockerID).KeepLockVisible(!locker.IsCollected());
}

void LockersViewSystem::UpdateKeyView(KeyHandle keyID) {
    const Core::KeyEntity& key = m_world.keyEntities[keyID];
    Card& card = m_table.CardOf(key.cardID);
    card.SetKey(key.Colour());
    card.SetFacade(CardFacade::Key, !key.IsCollected());
}

void LockersViewSystem::Refuse(Core::CardHandle cardID) {
    if (m_table.CardOf(cardID).KeepsLockVisible()) m_table.CardOf(cardID).Play("LockRefuses");
}

// ---- Collecting keys

void LockersViewSystem::HandleKeyCollecting(const LockerEventData& collected) {
    // If this is the last key, the rules have already unlocked the card, and LayOut gives it its new state. The card
    // still shows its lock until the key arrives.
    m_table.LayOut(m_world.cardEntities[m_world.lockerEntities[collected.lockerID].cardID].containerID);
    m_animations.NewChain()
        .AppendCallback([this, collected] {
            const bool isStillTrue = m_world.keyEntities[collected.keyID].IsCollected();
            if (isStillTrue) FlyKey(collected);
        })
        .After(m_animations.Chain(Core::StarterBoosterHelper::MagnetFly));
}

void LockersViewSystem::FlyKey(const LockerEventData& collected) {
    const Core::KeyEntity& key = m_world.keyEntities[collected.keyID];
    UpdateKeyView(collected.keyID);

    Card& target = LockedCard(collected.lockerID);
    m_keyFlights.Fire({.from = m_table.CardOf(key.cardID).Owner().WorldPosition() + UpperEdge,
                       .to = target.Owner().WorldPosition() + (IsFaceUp(SideOf(target.State())) ? Padlock : UpperEdge),
                       .sprite = NameOf(key.Colour()) + "Key",
                       .onComplete = [this, collected] { ApplyLockerCollectedResult(collected); }});
}

// The hammer has hit the lock. The key disappears from its card, and does not fly to the lock.
void LockersViewSystem::HandleHammerKeyCollecting(const LockerEventData& collected) {
    Card& card = m_table.CardOf(m_world.keyEntities[collected.keyID].cardID);
    card.Play("LoseKey");
    m_tweens.Call(card.Owner(), KeyLossDuration, [this, &card, keyID = collected.keyID] {
        if (card.body->Current().name == "LoseKey") card.body->Reset();
        UpdateKeyView(keyID);
    });
    ApplyLockerCollectedResult(collected);
}

void LockersViewSystem::ApplyLockerCollectedResult(const LockerEventData& collected) {
    if (collected.isLockerOpened) {
        // A level may have more keys than the locker requires, so the locker may already be broken.
        if (LockedCard(collected.lockerID).KeepsLockVisible()) Break(collected);
        return;
    }
    LockedCard(collected.lockerID).Play("LockTakesKey");
    m_world.lockerSwapEventQueue.Add(LockerEvent::OnLockerUpdate,
                                     {.lockerID = collected.lockerID, .keyID = collected.keyID});
}

void LockersViewSystem::Break(const LockerEventData& opened) {
    const LockerEventData about{.lockerID = opened.lockerID, .keyID = opened.keyID};
    const Core::LockerEntity& locker = m_world.lockerEntities[opened.lockerID];
    Card& card = LockedCard(opened.lockerID);
    const bool isOpen = IsFaceUp(SideOf(card.State()));
    const auto isOver = std::make_shared<bool>(false);
    const std::string keys = std::to_string(locker.keysRequired);
    const char* hasCount = m_table.Appearance() == Look::Classic ? "true" : "false";
    const Engine::Handle<Effect> effect =
        m_templates
            .Create(isOpen ? "Board/Lockers/Break" : "Board/Lockers/BreakSmall", *card.picture,
                    {{"colour", NameOf(locker.Colour())}, {"keys", keys + "/" + keys}, {"hasCount", hasCount}})
            .Get<Effect>();
    m_breakingLocks.push_back(effect);
    effect->On("OnLockDestructionStarted",
               [this, about] { m_world.lockerSwapEventQueue.Add(LockerEvent::OnLockerDestroyed, about); });
    effect->On("OnLockDestructionEnded", [isOver] { *isOver = true; });
    if (m_table.Appearance() == Look::New) m_table.BlockWhile([effect, isOver] { return effect && !*isOver; });
    card.KeepLockVisible(false);
    m_table.LayOut(m_world.cardEntities[locker.cardID].containerID);
    m_world.lockerSwapEventQueue.Add(LockerEvent::OnLockerOpened, about);
}

}
