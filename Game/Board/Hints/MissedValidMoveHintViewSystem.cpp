/*
 * Makes a card bounce if the player drew from the stock although that card could have been played.
 * A successful draw marks the card, the arrival of the drawn card at the waste starts the bounce,
 * and the player's next action or the end of the level stops it. The entry in
 * missedValidMoveHintViewEntity carries this state: it is absent, waiting for the arrival, or
 * bouncing. The bounce itself runs in the animation chain of the card, together with a bounce of
 * the undo button.
 */
#include "Game/Board/Hints/MissedValidMoveHintViewSystem.h"

#include "Game/Board/Hints/MissedValidMoveHintHelper.h"
#include "Game/Services/Interface/Windows/Contracts/IGameWindowView.h"

namespace Game::Board {

using Core::CardEvent;
using Core::CardHandle;
using Core::CardType;
using Core::LogicWorld;

namespace {

constexpr std::string_view MissedMove = "MoveHints/MissedMove";

// The clip to play on the card, and how long the card's chain waits for it.
struct Bounce {
    const char* clip;
    float seconds;
};
constexpr Bounce BounceOf(Look look) { return look == Look::New ? Bounce{"Hop", 0.35f} : Bounce{"Bounce", 0.3f}; }

// Magnets and hammers never get this hint, even if the configuration lists them.
constexpr struct {
    std::string_view name;
    CardType type;
} CardTypes[] = {
    {"Category", CardType::Category},
    {"Word", CardType::Word},
    {"Joker", CardType::Joker},
    {"PuzzleTop", CardType::PuzzleTop},
    {"PuzzleBottom", CardType::PuzzleBottom},
};

}

MissedValidMoveHintViewSystem::MissedValidMoveHintViewSystem(const LogicWorld& logicWorld, ViewWorld& viewWorld,
                                                             Core::AnimationWorld& animationWorld, AnimationScope animations,
                                                             Tabletop& table, MissedValidMoveHintService& service,
                                                             IGameWindowView& window,
                                                             Services::Audio::AudioSourceManager& audio)
    : m_world(logicWorld), m_viewWorld(viewWorld), m_animationWorld(animationWorld), m_animations(animations),
      m_table(table), m_service(service), m_window(window), m_audio(audio) {}

void MissedValidMoveHintViewSystem::Initialize() {
    // Pausing the level arrives through this signal and ends the hint like an action of the
    // player.
    m_interrupted = m_service.bounceInterruptRequested.Subscribe([this] { StopBounceEffects(); });
    for (const std::string& allowed : m_service.AllowedCardTypes()) {
        // Translates the configured names into card types. A name that is not in the table is
        // ignored, and a repeated one changes nothing.
        for (const auto& [name, type] : CardTypes) {
            if (allowed == name) m_allowedCardTypes.insert(type);
        }
    }
}

void MissedValidMoveHintViewSystem::ProcessQueue() {
    for (const auto& [event, payload] : m_world.cardSwapEventQueue) {
        switch (event) {
            case CardEvent::OnStock:
                if (payload.isActionSuccessful) TryMarkMissedValidMoveHint();
                break;
            case CardEvent::OnUseUndo:
            case CardEvent::OnActivateJokerRequest:
            case CardEvent::OnUseHint:
                StopBounceEffects();
                break;
            default:
                break;
        }
    }
    // Comes after the card events, so a card that was marked above can start to bounce in the same
    // pass.
    for (const auto& [event, payload] : m_viewWorld.cardViewSwapEventQueue) {
        // An unsuccessful view event neither starts nor ends the hint.
        if (!payload.isActionSuccessful) continue;
        if (event == CardViewEvent::OnAnimationEnded) TryStartMissedValidMoveHintBounce(payload);
        if (IsPlayersAction(event)) StopBounceEffects();
    }
    for (const auto& [event, payload] : m_world.gameplayStateSwapEventQueue) {
        if (event == Core::GameplayState::Lose || event == Core::GameplayState::WinRequested) StopBounceEffects();
    }
}

void MissedValidMoveHintViewSystem::TryMarkMissedValidMoveHint() {
    const auto& waste = m_world.containerEntities[LogicWorld::WasteID].cardList;
    // The list already contains the drawn card. After C is drawn onto A and B, the last card is C
    // and the one passed over is B. With fewer than two cards, nothing was passed over.
    if (waste.size() < 2) return;
    const CardHandle passedOver = waste[waste.size() - 2];
    const Core::CardEntity& card = m_world.cardEntities[passedOver];
    if (m_allowedCardTypes.contains(card.cardType) && MissedValidMoveHintHelper::CanCardBeMoved(m_world, card)) {
        // Only a mark for now: the bounce has to wait until the drawn card has landed.
        m_viewWorld.missedValidMoveHintViewEntity.Set({.cardID = passedOver, .isWaitingForBounceStart = true});
    }
}

void MissedValidMoveHintViewSystem::TryStartMissedValidMoveHintBounce(const CardViewEventData& arrival) {
    const auto& missed = m_viewWorld.missedValidMoveHintViewEntity;
    // Other cards also finish animations, so only a flight from the stock to the waste counts. The
    // card that bounces is the marked one, not the one that has arrived.
    const bool isDrawn =
        arrival.sourceContainerID == LogicWorld::StockID && arrival.targetContainerID == LogicWorld::WasteID;
    if (isDrawn && missed.Length() > 0 && missed.Ref().isWaitingForBounceStart) TriggerBounceEffects(missed.Ref().cardID);
}

void MissedValidMoveHintViewSystem::TriggerBounceEffects(CardHandle cardID) {
    // Removes the mark. `cardID` was passed by value and therefore remains valid.
    StopBounceEffects();
    // Set without the waiting flag, which tells StopBounceEffects that there are now animations to
    // end.
    m_viewWorld.missedValidMoveHintViewEntity.Set({.cardID = cardID});
    // The entry stays until the clip has had its time, 0.35 seconds with the new look and 0.3
    // otherwise. Once the last callback clears it, StopBounceEffects has nothing left to do.
    m_animations.Chain(ToAnimKey(cardID))
        .AppendSkippableCallback([this, cardID] {
            m_audio.PlayClip(Services::Audio::AudioClipType::MissedValidMoveHintClip);
            m_table.CardOf(cardID).Play(BounceOf(m_table.Appearance()).clip);
            BounceUndo();
            TryShowDescription();
        })
        .AppendDelay(BounceOf(m_table.Appearance()).seconds)
        .AppendCallback([this] { m_viewWorld.missedValidMoveHintViewEntity.Clear(); });
}

void MissedValidMoveHintViewSystem::BounceUndo() {
    // With the new look the window runs the bounce itself. Otherwise it returns a sequence, which
    // is kept so that it can be completed early.
    if (m_table.Appearance() == Look::New) return m_window.BounceUndoNewUI();
    m_undoBounce = m_window.BuildUndoBounceSequence();
}

void MissedValidMoveHintViewSystem::TryShowDescription() {
    // The service remembers that the text was shown, so later bounces come without it.
    if (!m_service.IsDescriptionAvailable()) return;
    m_window.SetDescriptionText(MissedMove);
    m_service.MarkDescriptionShown();
}

void MissedValidMoveHintViewSystem::StopBounceEffects() {
    auto& missed = m_viewWorld.missedValidMoveHintViewEntity;
    // With no entry there is nothing to stop, so this method may be called for every action.
    if (missed.Length() == 0) return;
    // Copied, because Clear removes the entry that the values come from.
    const auto [cardID, isWaiting] = missed.Ref();
    missed.Clear();
    // The bounce has not begun, so dropping the mark is enough.
    if (isWaiting) return;
    m_animationWorld.Complete(ToAnimKey(cardID), Core::DependencyHandling::Stop);
    // Replaces the bounce clip, which could otherwise continue after its chain has been completed.
    m_table.CardOf(cardID).Play("Lie");
    // Both kinds of undo bounce are ended here, without asking which look is in use.
    m_undoBounce.Complete();
    m_window.StopBounceUndoNewUI();
}

}
