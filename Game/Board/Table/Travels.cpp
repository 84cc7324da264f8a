#include "Game/Board/Table/Travels.h"

#include <algorithm>

#include "Game/Board/Moves/Hand.h"

namespace Game::Board {

using Core::ContainerType;
using Engine::Ease;
using Engine::Vector2;

// Delay from card to card in a group on the new board: two frames at 60 Hz.
static constexpr float WaveStep = 2 / 60.0f;

static constexpr float GroupDistanceFromHomeSlot = 2.67f;
static constexpr float SecondsIntoSlot = 0.06f;  // for each card

// How the cards of the waste gather and return to the stock one by one. All values are in seconds.
struct Return {
    float gathering;
    float turning;  // before the first card starts
    float step;     // from the start of one card to the start of the next
    float way;      // flight of one card
};
static constexpr Return ReturnOf(Look look) {
    return look == Look::New ? Return{0.1f, 0.26f, 0.05f, 0.2f} : Return{0.2f, 0, 0.15f, 0.3f};
}

CardTravel TravelBetween(ContainerType source, ContainerType target, const TravelGroup& party, Vector2 position, Look look) {
    const auto turn = static_cast<float>(party.size);
    if (source == ContainerType::Waste && target == ContainerType::Stock) {
        const auto [gathering, turning, step, way] = ReturnOf(look);
        // The cards gather in the middle of the visible part of the waste.
        const float middle = static_cast<float>(std::min(party.total, SeenWasteCards) - 1) / 2;
        return {.seconds = way,
                .delay = turning + step * turn,
                .gathering = Vector2{-BoardView::SlotDistance - middle * SpacingOf(look).wasteDistance, 0},
                .gatheringSeconds = gathering};
    }
    if (source == ContainerType::Stock) return {.seconds = 0.3f, .delay = 0.035f * turn, .height = 1};
    if (target == ContainerType::Home && party.total > 1) {
        const Vector2 waiting{0, Hand::CardDistance * turn - GroupDistanceFromHomeSlot};
        return {.seconds = SecondsIntoSlot,
                .delay = SecondsIntoSlot * turn,
                .gathering = waiting,
                .leavesAbove = true,
                .height = 1};
    }
    if (target == ContainerType::Home) return {.seconds = 0.2f, .height = 1};
    if (look == Look::New && party.total > 1) {
        // The group lands as one pile and then spreads out.
        const Vector2 onFirst = party.front - Vector2{0, Hand::CardDistance * turn};
        const float seconds = party.size > 0 ? 0.2f : 0;  // the first card gathers at its own target
        return {.seconds = seconds, .delay = WaveStep * turn, .gathering = onFirst - position, .ease = Ease::OutBack};
    }
    return {};
}

CardTravel TravelInPlace(int turn, Look look) {
    if (look == Look::New) {
        return {.seconds = 0.22f, .delay = WaveStep / 2 * static_cast<float>(turn), .ease = Ease::OutBack, .height = 0};
    }
    return {.seconds = 0.14f, .height = 0};
}

CardTravel TravelIntoHand(int cardsAbove, Look look) {
    if (look == Look::New && cardsAbove > 0) {
        return {.seconds = 0.2f, .delay = 0.08f + WaveStep * static_cast<float>(cardsAbove)};
    }
    return {.seconds = 0.12f};
}

}
