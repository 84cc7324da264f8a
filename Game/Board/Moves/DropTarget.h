#pragma once

#include <optional>

#include "Engine/Scene/Colliders.h"
#include "Game/Board/Cards/Card.h"
#include "Game/Core/Worlds/LogicWorld.h"

namespace Game::Board {

// The container onto which a held card would be dropped: that of the nearest card or slot that it overlaps. Nullopt if
// it overlaps none.
std::optional<Core::ContainerHandle> FindDropTarget(const Engine::Colliders& colliders, const Core::LogicWorld& world,
                                                    const Card& card);

}
