/*
 * Turns the golden card events of the logic world into effects, sounds, vibrations and changes of
 * the card's frame. Initialize first brings all golden cards in line with the logic world, and
 * ProcessQueue then handles the events. Most effects do not play at once: they are appended to the
 * animation chain of their card and so follow whatever the card is still doing. Losses of health
 * and bonuses also wait for the magnet chain, and they delay the hammer chain.
 */
#include "Game/Board/GoldenCards/GoldenCardViewSystem.h"

#include "Game/Core/Rules/StarterBoosterHelper.h"
#include "Game/Services/Interface/Windows/Contracts/IGameWindowView.h"

namespace Game::Board {

using Core::CardHandle;
using Core::CardState;
using Core::GoldenCardEvent;
using Core::StarterBoosterHelper::HammerHit;
using Platform::VibrationType;
using Services::Audio::AudioClipType;

namespace {

constexpr std::string_view OneHealthLeftHint = "MoveHints/GoldenCard";
// Seconds from the start of the loss effect until the card itself shows its new health.
constexpr float DestructionVfxCallbackDelay = 0.25f;
constexpr float SecondsBeforeNextHit = 0.6f;

// The frame of a golden card has one stone for each health point.
constexpr float StoneDistance = 0.444f;
// With StoneDistance between them, stones 0, 1, 2 and 3 lie at -0.667, -0.223, 0.221 and 0.665,
// which is nearly symmetrical around zero.
constexpr float FirstStoneX = -0.667f;

}

GoldenCardViewSystem::GoldenCardViewSystem(const Core::LogicWorld& logicWorld, Tabletop& table, AnimationScope animations,
                                           Engine::Templates& templates, IGameWindowView& window,
                                           Services::Audio::AudioSourceManager& audio,
                                           Engine::Signal<VibrationType>& haptics)
    : m_world(logicWorld), m_table(table), m_animations(animations), m_templates(templates), m_window(window),
      m_audio(audio), m_haptics(haptics) {}

void GoldenCardViewSystem::Initialize() {
    for (const Core::GoldenCardEntity& golden : m_world.goldenCardEntities.Values()) {
        m_table.CardOf(golden.cardID).SetGolden(golden.health);
        const Core::CardEntity& card = m_world.cardEntities[golden.cardID];
        // The health is set for all golden cards, but only a card that is available, unlocked and
        // has health left plays its appearance here. For the others this happens when
        // OnGoldenCardAppeared arrives.
        if (golden.health > 0 && card.HasFlag(CardState::Available) && !card.HasFlag(CardState::Locked)) {
            Appear(golden.cardID, Haptic::No);
        }
    }
}

void GoldenCardViewSystem::ProcessQueue() {
    for (const auto& [event, payload] : m_world.goldenCardSwapEventQueue) {
        switch (event) {
            case GoldenCardEvent::OnGoldenCardAppeared:
                Appear(payload.cardID, Haptic::Yes);
                break;
            case GoldenCardEvent::OnGoldenCardHealthDecreased:
                DecreaseHealth(payload.cardID, payload.health);
                break;
            case GoldenCardEvent::OnGoldenCardOneHealthLeft:
                m_window.SetDescriptionText(OneHealthLeftHint);
                break;
            case GoldenCardEvent::OnGoldenCardBonusActivated:
                ActivateBonus(payload.cardID);
                break;
            // Needs no effect of its own: DecreaseHealth already shows the loss of the last stone,
            // and ActivateBonus shows the bonus.
            case GoldenCardEvent::OnGoldenCardDestroyed:
                break;
        }
    }
}

void GoldenCardViewSystem::Appear(CardHandle cardID, Haptic haptic) {
    // Fired immediately, while the vibration, the sound and the effect below wait for their turn
    // in the card's chain.
    m_window.OnGoldenCardTutorialShow.Fire();
    m_animations.Chain(ToAnimKey(cardID)).AppendCallback([this, cardID, haptic] {
        if (haptic == Haptic::Yes) m_haptics.Fire(VibrationType::HeavyImpact);
        m_audio.PlayClip(AudioClipType::GoldenCardAppear);
        m_templates.Create("Board/GoldenCards/Appear", *m_table.CardOf(cardID).picture);
    });
}

// `health` is what remains after the hit, so zero means that the last stone has just been lost.
void GoldenCardViewSystem::DecreaseHealth(CardHandle cardID, int health) {
    AppendAfterMagnet(cardID, [this, cardID, health] {
        m_haptics.Fire(VibrationType::MediumImpact);
        m_audio.PlayClip(AudioClipType::GoldenCardDestruction);
        Engine::Object& card = *m_table.CardOf(cardID).picture;
        if (health > 0) {
            // The remaining health is also the zero-based index of the lost stone. If the health
            // drops from 3 to 2, stone 2 is lost and the effect appears at -0.667 + 0.444 * 2 =
            // 0.221.
            const float stone = FirstStoneX + StoneDistance * static_cast<float>(health);
            m_templates.Create("Board/GoldenCards/Loss", card, {{"x", std::to_string(stone)}});
        } else {
            m_templates.Create("Board/GoldenCards/LastLoss", card);
        }
    });
    // Goes into the same chain as the effect above, so the frame changes only after the effect has
    // started, and the effect hides the change.
    m_animations.Chain(ToAnimKey(cardID)).AppendDelay(DestructionVfxCallbackDelay);
    m_animations.Chain(ToAnimKey(cardID)).AppendCallback([this, cardID, health] {
        m_table.CardOf(cardID).SetGolden(health);
    });
}

// The card itself may already be hidden in its home slot, so the effect is a child of the board.
void GoldenCardViewSystem::ActivateBonus(CardHandle cardID) {
    // The position is read when the callback runs, not when the event arrives, so the effect
    // appears where the card is after its earlier animations.
    AppendAfterMagnet(cardID, [this, cardID] {
        m_haptics.Fire(VibrationType::HeavyImpact);
        m_audio.PlayClip(AudioClipType::GoldenCardBonusActivation);
        Card& card = m_table.CardOf(cardID);
        card.SetGolden(0);
        m_templates.Create("Board/GoldenCards/Bonus", m_table.View().Owner()).SetWorldPosition(card.Owner().WorldPosition());
    });
}

void GoldenCardViewSystem::AppendAfterMagnet(CardHandle cardID, std::function<void()> show) {
    // `show` has to wait for two things: the earlier jobs in the card's own chain, and the flight
    // of a magnet.
    m_animations.Chain(ToAnimKey(cardID))
        .AppendCallback(std::move(show))
        .After(m_animations.Chain(Core::StarterBoosterHelper::MagnetFly));
    HoldHammer();
}

// If a hammer is in use: the card that it hits flies to the stock a little later, so that the player first sees the
// effect on the golden card.
void GoldenCardViewSystem::HoldHammer() {
    // One hit can cause several effects. Only the first one adds a pause, and the flag blocks the
    // others until that pause is over. Without it, three effects would delay the hammer by 1.8
    // seconds instead of 0.6.
    if (m_isHammerHeld || !m_animations.HasJobs(HammerHit)) return;
    m_isHammerHeld = true;
    m_animations.Chain(HammerHit).AppendDelay(SecondsBeforeNextHit).AppendCallback([this] { m_isHammerHeld = false; });
}

}
