/*
 * Describes a move by handles and kind, so that lists of possible moves can be checked without
 * looking up any entity.
 */
#pragma once

#include <cstdint>

#include "Game/Core/Entities/Handles.h"

namespace Game::Core::inline Entities {

enum class MoveType : uint8_t { PlaceToPlayStack, PlaceToHome, StockCard, RestoreStock };

struct MoveData {
    CardHandle cardID;
    ContainerHandle sourceContainerID;
    ContainerHandle targetContainerID;
    MoveType moveType = MoveType::PlaceToPlayStack;
    int32_t weight = 0;  // rating for hints; higher is better
};

}
