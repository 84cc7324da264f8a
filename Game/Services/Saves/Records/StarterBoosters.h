#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Engine/Records/StoredTime.h"

namespace Game::Services::Saves {

// Magnet and hammer cards. A count below 0 means that the player has not been given the first ones yet.
struct StarterBoosterData {
    bool isMagnetCardTutorialShown = false;  // The magnet card tutorial (plain or puzzle variant) has been shown
    bool isHammerCardTutorialShown = false;  // The hammer card tutorial (plain or locker variant) has been shown
    int32_t magnetCardCount = -1;  // Magnet cards owned
    int32_t hammerCardCount = -1;  // Hammer cards owned

    RECORD(StarterBoosterData);
};

// The cards chosen for the next level, until it starts.
struct PendingStarterBoosterSelectionData {
    bool isMagnetSelected = false;  // The magnet card is chosen for the next level
    bool isHammerSelected = false;  // The hammer card is chosen for the next level
    // Analytics source text of how the chosen magnet card was obtained in the selection popup
    std::optional<std::string> magnetSelectedSource;
    std::optional<std::string> hammerSelectedSource;  // The same for the hammer card

    RECORD(PendingStarterBoosterSelectionData);
};

}
