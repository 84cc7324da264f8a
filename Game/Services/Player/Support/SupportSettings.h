#pragma once

#include <string>

#include "Engine/Records/Record.h"

namespace Game::Services::Support {

// Where players find us, and what is written down for them.
struct SupportSettings {
    std::string emailAddress;
    std::string storePage;  // where the newest version of the game is
    std::string termsOfService;
    std::string privacyPolicy;
    RECORD(SupportSettings);
};

// Reads Assets/Settings/Support.json. A file that is missing or wrong is an error of ours.
SupportSettings ReadSupportSettings();

}
