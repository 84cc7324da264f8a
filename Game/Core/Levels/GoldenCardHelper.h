#pragma once

#include <cstdint>
#include <functional>

#include "Game/Core/Collections/StableArray.h"
#include "Game/Core/Entities/GoldenCardEntity.h"
#include "Game/Core/Levels/LevelDto.h"
#include "Game/Core/Levels/RandomSource.h"

// Makes some cards of the play stacks golden. They are spread evenly over the stacks and kept apart from each other.
namespace Game::Core::Levels::GoldenCardHelper {

struct Parameters {
    float columnPenaltyStrength = 0.96f;  // how strongly a stack with more golden cards is avoided
    float columnPenaltyExponent = 2.0f;
    float slotNearGoldenPenalty = 0.999f;
    float slotNearGoldenPenaltyExponent = 1.0f;
    uint8_t noPenaltyDistanceToGolden = 4;
};

// Puzzle and ordered cards never become golden, so there may be fewer golden cards than `goldenCardAmount`.
// `getRandomShare` returns numbers from 0 to 1.
void PlaceGoldenCards(LevelDto& level, int goldenCardAmount, const Parameters& parameters = {},
                      const std::function<float()>& getRandomShare = RandomSource::GetRandomShare);

void StripGoldenCards(LevelDto& level);

int BonusActivatedGoldenCardCount(const StableArray<GoldenCardEntity>& goldenCards);

}
