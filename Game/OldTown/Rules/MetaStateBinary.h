#pragma once

#include <optional>

#include "Game/OldTown/Rules/MetaState.h"

// The old town in the compact form that records have in files, see RecordBinary.h. Scenes and objects are written there with
// their names before them.
namespace Game::OldTown {

std::string ToBinary(const MetaState& state);

// None if the bytes say so. Throws an Engine::BinaryError if they cannot be read.
std::optional<MetaState> FromBinary(std::string_view bytes);

}
