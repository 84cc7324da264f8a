/*
 * Draws the looping hints for a move, for the stock and for drawing a card. Each Show method first
 * stops the previous hint, then creates one object on the board and keeps it in m_hint, so at most
 * one hint is on. The hints animate copies of cards and leave the real cards alone; only the
 * demonstration of drawing changes the number of cards that the stock shows. The tweens belong to
 * the hint object or its children, so Stop only has to destroy that object.
 */
#include "Game/Board/Hints/HintAnimation.h"

#include "Engine/Movement/Properties.h"

namespace Game::Board {

using Engine::Ease;
using Engine::Object;
using Engine::Vector2;
using Engine::Vector3;

namespace {

// Seconds before the hint appears.
constexpr float Delay = 0.2f;
constexpr float TutorialDelay = 0.7f;

// One round of a move hint takes 0.25 + 1.5 + 0.35 + 0.15 + 0.5 = 2.75 seconds.
constexpr float LiftDuration = 0.25f;
constexpr float FlightDuration = 1.5f;
constexpr float RestAtTargetDuration = 0.35f;
constexpr float LeaveDuration = 0.15f;
constexpr float PauseBeforeRepeat = 0.5f;

constexpr float DrawDelay = 0.5f;
constexpr float DrawDuration = 0.3f;
constexpr float DrawnDuration = 0.7f;
constexpr float DrawPause = 1.1f;

constexpr Vector3 ScaleInAir{1.06f, 1.06f, 1};
constexpr float CardDistance = 0.2f;

}

void HintAnimation::ShowMove(std::span<const Core::CardHandle> cards, Vector2 target, TutorialHand hand) {
    Stop();
    // Checked after Stop, so an empty list still ends the previous hint. The code below needs a
    // first card.
    if (cards.empty()) return;
    Object& hint = m_templates.Create("Board/Hints/Move", m_table.View().Owner());
    m_hint = hint;
    // Must come before CopyCards, which computes the places of the copies relative to the hint's
    // position.
    hint.SetWorldPosition(m_table.CardOf(cards.front()).Owner().WorldPosition());
    hint.Find("Hand")->SetActive(hand == TutorialHand::Yes);
    CopyCards(cards, *hint.Find("Cards"));
    hint.SetActive(false);
    m_tweens.Call(hint, hand == TutorialHand::Yes ? TutorialDelay : Delay, [this, &hint, target] {
        hint.SetActive(true);
        Fly(hint, target);
    });
}

void HintAnimation::CopyCards(std::span<const Core::CardHandle> cards, Object& place) {
    uint16_t order = 0;
    for (const Core::CardHandle cardID : cards) {
        const Vector2 position = m_table.CardOf(cardID).Owner().WorldPosition() - place.WorldPosition();
        Card& copy = m_table.MakeCopy(cardID, place);
        // The order starts at 1 and grows, so each copy lies over the one before it.
        copy.PlaceOn(place, position, ++order);
        // The last copy lies on top and carries the number of cards, for example 3 if three cards
        // move together.
        if (cardID == cards.back()) copy.SetBadge(static_cast<int>(cards.size()));
    }
}

// The copies start exactly over their cards, and move closer together while they are lifted.
void HintAnimation::Fly(Object& hint, Vector2 target) {
    auto flight = m_tweens.NewSequence(hint);
    flight.Append(m_tweens.To(Engine::ScaleOf(hint), ScaleInAir, LiftDuration).Eased(Ease::OutBack));
    float height = 0;
    for (const auto& copy : hint.Find("Cards")->Children()) {
        // Inserted at time 0, so it runs together with the lift. The copies go to the heights 0,
        // -0.2, -0.4 and so on, and keep their x.
        flight.Insert(0, m_tweens.To(Engine::PositionOf(*copy), {0, height, 0}, LiftDuration).Only(Engine::Axes::Y));
        height -= CardDistance;
    }
    flight.Append(m_tweens.To(Engine::WorldPositionOf(hint), target, FlightDuration).Eased(Ease::InOutQuad))
        .Wait(RestAtTargetDuration)
        .Append(m_tweens.To(Engine::ScaleOf(hint), {0, 0, 1}, LeaveDuration).Eased(Ease::InBack))
        .Wait(PauseBeforeRepeat)
        .Looped(Engine::Forever);
}

void HintAnimation::ShowStock() {
    Stop();
    const StockContainer& stock = *m_table.View().stock;
    // Matches what the stock shows at the moment: the back of a card, or the restore picture if no
    // cards are left in it.
    const std::string picture = stock.CardsShown() > 0 ? "card-back-" : "card-restore-";
    m_hint = m_templates.Create("Board/Hints/Stock", m_table.View().Owner(), {{"picture", picture + NameOf(m_look)}});
    m_hint->SetWorldPosition(stock.stockCards->WorldPosition() + stock.Top());
}

void HintAnimation::ShowDraw(Core::CardHandle topCard) {
    Stop();
    const StockContainer& stock = *m_table.View().stock;
    Object& hint = m_templates.Create("Board/Hints/Draw", m_table.View().Owner());
    m_hint = hint;
    hint.SetWorldPosition(stock.stockCards->WorldPosition() + stock.Top());
    Object& card = *hint.Find("Card");
    Card& copy = m_table.MakeCopy(topCard, card);
    copy.PlaceOn(card, {}, 1);
    m_tweens.Call(hint, DrawDelay, [&hint] { hint.Find("Hand")->SetActive(true); });
    m_tweens.Call(hint, 2 * DrawDelay, [this, &card, &copy] { Draw(card, copy); });
}

// Needs at least one card in the stock, because each round shows one card fewer while the copy is
// away.
void HintAnimation::Draw(Object& card, Card& copy) {
    StockContainer& stock = *m_table.View().stock;
    // Read once, before the loop begins. If the stock shows 12 cards, each round shows 11 and then
    // 12 again.
    const int cards = stock.CardsShown();
    // Holds the stock by handle, because the sequence can also be killed after the stock itself is
    // gone.
    const auto show = [pile = Engine::Handle<StockContainer>(stock)](int count) {
        if (pile) pile->Show(count, StockContainer::Restore::NotNeeded);
    };
    // Turning over is imitated by the width: it shrinks to 0, the copy changes its state while it
    // is invisible, and the width grows back to 1.
    const auto turn = [&](float width) {
        return m_tweens.To(Engine::ScaleOf(card), {width, 1, 1}, DrawDuration).Eased(Ease::Linear);
    };
    // If the hint stops in the middle of a round, the stock would remain one card short. OnKill
    // therefore shows the full number again.
    m_tweens.NewSequence(card)
        .Call([&card, &copy, show, cards] {
            copy.ChangeState(Core::CardState::Hidden);
            card.SetActive(true);
            show(cards - 1);
        })
        .Append(turn(0))
        .Join(
            m_tweens.To(Engine::WorldPositionOf(card), stock.wasteCards->WorldPosition(), DrawDuration).Eased(Ease::Linear))
        .Call([&copy] { copy.ChangeState(Core::CardState::Above); })
        .Append(turn(1))
        .Wait(DrawnDuration)
        .Call([&card, show, cards] {
            card.SetActive(false);
            show(cards);
        })
        .Wait(DrawPause)
        .Looped(Engine::Forever)
        .OnKill([show, cards] { show(cards); });
}

// Does nothing if no hint is on, so it may be called at any time.
void HintAnimation::Stop() {
    if (m_hint) m_hint->Destroy();
}

}
