#pragma once

#include "Game/Board/Cards/CardMotion.h"
#include "Game/Board/Look.h"
#include "Game/Core/Entities/ContainerEntity.h"

namespace Game::Board {

// Number of cards of the waste that are visible beside one another.
inline constexpr int SeenWasteCards = 3;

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

CardTravel TravelIntoHand(int cardsAbove, Look look);

}
