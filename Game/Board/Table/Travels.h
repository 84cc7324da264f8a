#pragma once

#include "Game/Board/Cards/CardMotion.h"
#include "Game/Board/Look.h"
#include "Game/Core/Entities/ContainerEntity.h"

// How cards get about on each board. The classic one throws them; on the new one they move like a soft deck: a group closes
// up in the hand from its top card on, lands as one, and unfolds where it lies.
namespace Game::Board {

// More than so many cards of the waste lie on one another.
inline constexpr int SeenWasteCards = 3;

// Cards that set out together for the same container.
struct TravelParty {
    int total = 0;
    int size = 0;           // of those that have set out so far
    Engine::Vector2 front;  // where the first of them is to lie
};

// For the next one of a party, which is to lie at `position`.
CardTravel TravelBetween(Core::ContainerType source, Core::ContainerType target, const TravelParty& party,
                         Engine::Vector2 position, Look look);

// Within a container, when others come and go: `turn` cards have begun to move before this one.
CardTravel TravelInPlace(int turn, Look look);

// Into the hand, with so many cards of the group above it.
CardTravel TravelIntoHand(int cardsAbove, Look look);

}
