/*
 * Defines the news about golden cards that systems exchange; an event added in one pass can be
 * read after the queue's next swap.
 */
#pragma once

#include <cstdint>

#include "Game/Core/Collections/SwapEventQueue.h"
#include "Game/Core/Entities/Handles.h"

namespace Game::Core::inline Events {

enum class GoldenCardEvent : uint8_t {
    OnGoldenCardBonusActivated,
    OnGoldenCardHealthDecreased,
    OnGoldenCardOneHealthLeft,
    OnGoldenCardDestroyed,
    OnGoldenCardAppeared,
};

struct GoldenCardEventData {
    CardHandle cardID;
    uint8_t health = 0;
};

using GoldenCardSwapEventQueue = SwapEventQueue<GoldenCardEvent, GoldenCardEventData>;

}
