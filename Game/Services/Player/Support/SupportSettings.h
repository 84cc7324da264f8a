#pragma once

#include <string>

#include "Engine/Records/Record.h"

namespace Game::Services::Support {

// Addresses for players: the support team, the store page and the legal documents.
struct SupportSettings {
    std::string emailAddress;
    std::string storePage;  // page with the newest version of the game
    std::string termsOfService;
    std::string privacyPolicy;
    RECORD(SupportSettings);
};

// Reads Assets/Settings/Support.json. Throws if the file is missing or invalid.
SupportSettings ReadSupportSettings();

}
