#pragma once

#include <compare>
#include <functional>
#include <string>

#include "Engine/Records/Record.h"

namespace Game::OldTown {

// One level of one building of one scene: what the player buys.
struct ObjectKey {
    std::string sceneId;
    std::string buildingId;
    int32_t level = 0;  // as the configuration numbers it, which is no place in a list

    auto operator<=>(const ObjectKey&) const = default;
    RECORD(ObjectKey);
};
// "village_house_1". What stands in a scene or a list for it has this name.
std::string ToString(const ObjectKey& key);

}

template <>
struct std::hash<Game::OldTown::ObjectKey> {
    size_t operator()(const Game::OldTown::ObjectKey& key) const noexcept;
};
