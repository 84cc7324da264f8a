#pragma once

#include <string>

#include "Game/Core/Entities/LockerEntity.h"

namespace Game::Board {

// What the pictures of a locker and its keys begin with: "YellowAbove", "YellowKey", ...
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
