#pragma once

#include <optional>
#include <string_view>

#include "Game/Board/Look.h"
#include "Game/Board/World/ViewEvents.h"
#include "Game/Core/Context/LogicDataContext.h"
#include "Game/Core/Worlds/LogicWorld.h"

// Tells a player why a card would not go where it was to go.
namespace Game::Board {

struct MoveHint {
    std::string_view text;  // the key of a text
    std::optional<AnalyticsParamType> wrongOrder;
};

// For a move that the rules have refused. On the new board nothing is said about the order of a category's words.
std::optional<MoveHint> FindMoveHint(const Core::LogicWorld& world, const Core::LogicDataContext& context,
                                     const Core::CardEventData& refusedMove, Look look);

// For a card that was touched and cannot be picked up.
std::optional<MoveHint> FindTouchHint(const Core::LogicWorld& world, Core::CardHandle cardID);

}
