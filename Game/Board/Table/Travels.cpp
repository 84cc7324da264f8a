#include "Game/Board/Table/Travels.h"

#include "Game/Board/Moves/Hand.h"

namespace Game::Board {

using Core::ContainerType;
using Engine::Ease;
using Engine::Vector2;

// The soft deck moves card after card, one every other frame of a usual screen.
static constexpr float WaveStep = 2 / 60.0f;

static constexpr float GroupDistanceFromHomeSlot = 2.67f;

CardTravel TravelBetween(ContainerType source, ContainerType target, const TravelParty& party, Vector2 position, Look look) {
    const auto turn = static_cast<float>(party.size);
    if (target == ContainerType::Stock) return {.seconds = 0.24f, .delay = 0.035f * turn};
    if (source == ContainerType::Stock) return {.seconds = 0.3f, .delay = 0.035f * turn, .height = 1};
    if (target == ContainerType::Home && party.total > 1) {
        // They wait below the slot and go in one by one.
        const Vector2 waiting{0, Hand::CardDistance * turn - GroupDistanceFromHomeSlot};
        return {.seconds = 0.17f, .delay = 0.12f * turn, .gathering = waiting, .leavesAbove = true, .height = 1};
    }
    if (target == ContainerType::Home) return {.seconds = 0.2f, .height = 1};
    if (look == Look::New && party.total > 1) {
        const Vector2 onFirst = party.front - Vector2{0, Hand::CardDistance * turn};
        const float seconds = party.size > 0 ? 0.2f : 0;  // the first one is there already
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
