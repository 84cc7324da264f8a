#pragma once

#include <span>
#include <vector>

#include "Engine/Math/Vector2.h"
#include "Game/Core/Levels/EmbeddedRandom.h"

// Where those who cross the lava stand, and where they fall. The same seed always gives the same picture, so whoever jumps onto a
// rock lands where they are seen the next time.
namespace Game::LiveOps::LavaQuest {

using Engine::Vector2;

struct LavaQuestBotSlotAssignment {
    Vector2 position;
    int32_t sortingOrder = 0;  // a higher one lies before a lower one; from 0 on, each once
};
// One for each of `count` rivals. If there are more places than rivals the seed leaves some out; if there are fewer, several share
// one. Earlier places lie before later ones.
std::vector<LavaQuestBotSlotAssignment> GetBotPositions(std::vector<Vector2> places, int32_t count, int32_t seed);

// A turned rectangle of lava.
struct LavaQuestIconDropZone {
    Vector2 center;
    Vector2 size;
    float rotation = 0;  // degrees, to the left

    Vector2 GetClosestPoint(Vector2 point) const;
    Vector2 GetRandomPoint(Core::Levels::EmbeddedRandom& random) const;
};
// Somewhere in the nearest zone, or in another one that is at most `tieBreak` farther. The place itself if there is no lava.
Vector2 SelectDropPosition(std::span<const LavaQuestIconDropZone> zones, Core::Levels::EmbeddedRandom& random, Vector2 from,
                           float tieBreak);

// Number `index` of `total` who have got across, side by side on a part of an ellipse around `center`.
Vector2 GetArcPosition(int32_t index, int32_t total, Vector2 center, Vector2 radius);

}
