#pragma once

#include <compare>
#include <functional>
#include <string>

#include "Engine/Records/Record.h"

namespace Game::OldTown {

// Identifies an object that can be bought: one level of a building in a scene.
struct ObjectKey {
    std::string sceneId;
    std::string buildingId;
    int32_t level = 0;  // as numbered in the configuration; not an index

    auto operator<=>(const ObjectKey&) const = default;
    RECORD(ObjectKey);
};
// Returns the key as text, for example "village_house_1".
std::string ToString(const ObjectKey& key);

}

template <>
struct std::hash<Game::OldTown::ObjectKey> {
    size_t operator()(const Game::OldTown::ObjectKey& key) const noexcept;
};
