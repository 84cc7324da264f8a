#pragma once

#include <optional>
#include <string>

#include "Engine/Records/Record.h"

namespace Game::Services::Saves {

// A count below 0 means that the player has not received the start amount yet.
struct StarterBoosterData {
    bool isMagnetCardTutorialShown = false;
    bool isHammerCardTutorialShown = false;
    int32_t magnetCardCount = -1;
    int32_t hammerCardCount = -1;

    RECORD(StarterBoosterData);
};

// The boosters that the player has selected for the next level. Cleared when that level starts.
struct PendingStarterBoosterSelectionData {
    bool isMagnetSelected = false;
    bool isHammerSelected = false;
    // How the player got the card for this level, for analytics. Empty if the player already had it.
    std::optional<std::string> magnetSelectedSource;
    std::optional<std::string> hammerSelectedSource;

    RECORD(PendingStarterBoosterSelectionData);
};

}
