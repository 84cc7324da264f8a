#pragma once

#include <optional>

#include "Engine/Scene/Colliders.h"
#include "Game/Board/Cards/Card.h"
#include "Game/Core/Worlds/LogicWorld.h"

namespace Game::Board {

// The container over which a held card hovers: that of the nearest card or slot that it touches. None over the bare table.
std::optional<Core::ContainerHandle> FindDropTarget(const Engine::Colliders& colliders, const Core::LogicWorld& world,
                                                    const Card& card);

}
