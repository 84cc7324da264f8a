#pragma once

#include <optional>
#include <string_view>

#include "Game/Board/Look.h"
#include "Game/Board/World/ViewEvents.h"
#include "Game/Core/Context/LogicDataContext.h"
#include "Game/Core/Worlds/LogicWorld.h"

// Hints that tell the player why a card cannot be moved.
namespace Game::Board {

struct MoveHint {
    std::string_view text;                         // localization key
    std::optional<AnalyticsParamType> wrongOrder;  // for analytics, if the hint is about the order of cards
};

// In the new look, there are no hints about the order of cards.
std::optional<MoveHint> FindMoveHint(const Core::LogicWorld& world, const Core::LogicDataContext& context,
                                     const Core::CardEventData& refusedMove, Look look);

// For a card that was touched but cannot be picked up.
std::optional<MoveHint> FindTouchHint(const Core::LogicWorld& world, Core::CardHandle cardID);

}
