#pragma once

#include "Game/Core/Levels/Level.h"
#include "Game/Core/Levels/LockerPattern.h"
#include "Tools/Levels/KeptDeals.h"

#include <span>

namespace Tools::Levels {

struct DealtLevel {
    Game::Core::Levels::Level level;
    std::string key;  // of the deal in KeptDeals; empty if the text lists the cards of each stack
    ChosenDeal deal;
};

// If the text does not list the cards of each stack, chooses a deal that simulated people win as often as the
// difficulty demands. This takes long, so a kept deal is preferred while the solver wins it. Throws std::runtime_error if
// the level has a mistake or cannot be won within its moves.
DealtLevel DealLevel(const LevelText& text, std::span<const Game::Core::Levels::LockerPattern> lockerPatterns,
                     const KeptDeals& keptDeals);

}
