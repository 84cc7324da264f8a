#pragma once

#include <string>

#include "Engine/Records/Record.h"

namespace Game::Services::Support {

struct SupportSettings {
    std::string emailAddress;
    std::string storePage;
    std::string termsOfService;
    std::string privacyPolicy;
    RECORD(SupportSettings);
};

// Reads Assets/Settings/Support.json. Throws if the file is missing or invalid.
SupportSettings ReadSupportSettings();

}
