#pragma once

#include <string>

#include "Engine/Frame/Clock.h"

namespace Game::LiveOps::inline Offers {

// A show of an offer: the time in which the player can buy it.
struct OfferShow {
    Engine::UtcTime start;
    Engine::Ticks duration{};
    std::string editionId;  // in the configuration; empty for an offer without editions

    Engine::UtcTime End() const { return start + duration; }
};

}
