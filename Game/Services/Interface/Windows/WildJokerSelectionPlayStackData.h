#pragma once

#include <cstdint>
#include <vector>

#include "Engine/Math/Vector3.h"
#include "Engine/Objects/Handle.h"

namespace Engine {
class SortingGroup;
}

namespace Game::Services::Windows {

// A stack on the board on which the player can put a joker, with all the objects that draw it.
struct WildJokerSelectionPlayStackData {
    uint16_t index = 0;
    uint16_t cardCount = 0;
    std::vector<Engine::Handle<Engine::SortingGroup>> sortingGroups;
    Engine::Vector3 position;  // world position
};

}
