#pragma once

#include "Game/Core/Levels/EmbeddedRandom.h"
#include "Game/Services/Foundation/Configuration/Sections/Events.h"
#include "Game/Services/Foundation/Saves/Records/WeekendRace.h"

// The four boats (bots) that race against the player. Their speed is determined when the race begins and stored in the
// save. From then on, their progress only depends on the time.
namespace Game::LiveOps::WeekendRace {

using Core::Levels::EmbeddedRandom;
using Services::Configuration::WeekendRaceBotParams;
using Services::Configuration::WeekendRaceStageConfig;
using Services::Saves::WeekendActiveRaceData;
using Services::Saves::WeekendRaceParticipantData;

inline constexpr size_t BotsCount = 4;

// Returns `count` bots, or none if the configuration of the stage has no bots.
std::vector<WeekendRaceParticipantData> GenerateBots(size_t count, const WeekendRaceStageConfig& stage,
                                                     std::vector<std::string> nicknames, Engine::UtcTime now,
                                                     EmbeddedRandom& random);

// The extra minutes that a bot needs for each level, in addition to `minStageMinutes`. The last level has no entry,
// because it takes no extra time. All levels together take `minutes`, or more if `minStageMinutes` requires it.
std::vector<float> GetBotIntervals(float minutes, int32_t levels, float minStageMinutes, EmbeddedRandom& random);

struct WeekendRaceParticipant {
    std::string name;  // empty for the player
    int32_t levelsProgress = 0;
    int32_t lastSeenProgress = 0;
    int32_t position = 0;        // 1 is the leader
    int32_t finishPosition = 0;  // 0 until the boat has arrived
};

// The first entry is the player. The bots follow in the order of their lanes. `level` is the number of levels that the
// player has won in the game.
std::vector<WeekendRaceParticipant> GetParticipants(const WeekendActiveRaceData& race, int32_t level);
void MarkSeen(WeekendActiveRaceData& race, int32_t level);

// Updates the progress of the bots until `now`, and the places of boats that have finished. The race ends when the
// player has finished, or when all bots except one have finished. Returns whether anything has changed.
bool UpdateRace(WeekendActiveRaceData& race, int32_t level, Engine::UtcTime now);

}
