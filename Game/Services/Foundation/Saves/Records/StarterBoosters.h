#pragma once

#include <optional>
#include <string>

#include "Engine/Records/Record.h"

namespace Game::Services::Saves {

// Magnet and hammer cards. A count below 0 means that the player has not been given the first ones yet.
struct StarterBoosterData {
    bool isMagnetCardTutorialShown = false;
    bool isHammerCardTutorialShown = false;
    int32_t magnetCardCount = -1;
    int32_t hammerCardCount = -1;

    RECORD(StarterBoosterData);
};

// The cards chosen for the next level, until it starts.
struct PendingStarterBoosterSelectionData {
    bool isMagnetSelected = false;
    bool isHammerSelected = false;
    // How the player got it for this level, for analytics. None if it was theirs already.
    std::optional<std::string> magnetSelectedSource;
    std::optional<std::string> hammerSelectedSource;

    RECORD(PendingStarterBoosterSelectionData);
};

}
