#pragma once

#include <string>
#include <vector>

#include "Engine/Records/Record.h"

namespace Velmora::Windows {

// Not in use: the game registers its windows with a WindowsBuilder.
struct WindowConfig {
    std::string id;
    std::string address;
    std::string viewType;
    std::string presenterType;
    std::string section;
    RECORD(WindowConfig);
};

struct WindowsConfig {
    std::vector<WindowConfig> windows;
    RECORD(WindowsConfig);
};

}
