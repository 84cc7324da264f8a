#pragma once

#include "Game/Board/Cards/CardMotion.h"
#include "Game/Board/Look.h"
#include "Game/Core/Entities/ContainerEntity.h"

// How cards move. The classic and the new board differ. For example, if a group of cards moves to another stack, each
// card flies directly to its place on the classic board. On the new board, the group lands as one pile and then spreads
// out.
namespace Game::Board {

// Number of cards of the waste that are visible beside one another. Older cards lie below them.
inline constexpr int SeenWasteCards = 3;

// Cards that travel together to the same container.
struct TravelGroup {
    int total = 0;
    int size = 0;           // cards that have already started
    Engine::Vector2 front;  // target position of the first card
};

// Travel of the next card in `party`. Its target is `position`.
CardTravel TravelBetween(Core::ContainerType source, Core::ContainerType target, const TravelGroup& party,
                         Engine::Vector2 position, Look look);

// Travel of a card within its container, when other cards come or go. `turn` cards have started before this one.
CardTravel TravelInPlace(int turn, Look look);

// Travel of a card that is picked up. `cardsAbove` cards of the group are above it.
CardTravel TravelIntoHand(int cardsAbove, Look look);

}
