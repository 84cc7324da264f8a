#pragma once

#include <string>

#include "Game/Core/Entities/LockerEntity.h"

namespace Game::Board {

// Prefix of the sprite names for a locker and its keys: "YellowAbove", "YellowKey", ...
inline std::string NameOf(Core::LockerType colour) {
    switch (colour) {
        case Core::LockerType::Red:
            return "Red";
        case Core::LockerType::Orange:
            return "Orange";
        default:
            return "Yellow";
    }
}

}
