#pragma once

#include <string>
#include <vector>

#include "Engine/Records/Record.h"

namespace Velmora::SceneControllers {

// Not in use: the game calls RegisterController.
struct ControllerConfig {
    std::string id;
    std::string address;
    std::string logicType;
    std::string behaviourType;
    std::string section;
    RECORD(ControllerConfig);
};

struct ControllersConfig {
    std::vector<ControllerConfig> controllers;
    RECORD(ControllersConfig);
};

}
