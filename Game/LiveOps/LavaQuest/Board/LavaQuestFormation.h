#pragma once

#include <span>
#include <vector>

#include "Engine/Math/Vector2.h"
#include "Game/Core/Levels/EmbeddedRandom.h"

// Computes where the players stand on the rocks, and where they fall into the lava. The same seed always gives the same
// result, so players are still in the same place when the board is opened again.
namespace Game::LiveOps::LavaQuest {

using Engine::Vector2;

struct LavaQuestBotSlotAssignment {
    Vector2 position;
    int32_t sortingOrder = 0;  // higher values are drawn in front
};
// Returns a position for each of `count` rivals. If there are more places than rivals, the seed selects the places. If
// there are fewer, several rivals share a place. Rivals at earlier places are drawn in front of those at later ones.
std::vector<LavaQuestBotSlotAssignment> GetBotPositions(std::vector<Vector2> places, int32_t count, int32_t seed);

struct LavaQuestIconDropZone {
    Vector2 center;
    Vector2 size;
    float rotation = 0;  // in degrees, counterclockwise

    Vector2 GetClosestPoint(Vector2 point) const;
    Vector2 GetRandomPoint(Core::Levels::EmbeddedRandom& random) const;
};
// Returns a random point in the zone nearest to `from`, or in another zone that is at most `tieBreak` farther away.
Vector2 SelectDropPosition(std::span<const LavaQuestIconDropZone> zones, Core::Levels::EmbeddedRandom& random, Vector2 from,
                           float tieBreak);

// The position of the player with this index among `total` players who have reached the prize. They stand side by side
// on an arc around `center`.
Vector2 GetArcPosition(int32_t index, int32_t total, Vector2 center, Vector2 radius);

}
