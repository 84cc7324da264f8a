#pragma once

#include <optional>

#include "Game/OldTown/Rules/MetaState.h"

// Reads and writes the state of the old town in the binary format for records (RecordBinary.h). Scenes and objects are
// stored as maps, with their ids as keys.
namespace Game::OldTown {

std::string ToBinary(const MetaState& state);

// Empty if the data contains no state. Throws an Engine::BinaryError if the data is invalid.
std::optional<MetaState> FromBinary(std::string_view bytes);

}
