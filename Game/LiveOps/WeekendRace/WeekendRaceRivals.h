#pragma once

#include "Game/Core/Levels/EmbeddedRandom.h"
#include "Game/Services/Foundation/Configuration/Sections/Events.h"
#include "Game/Services/Foundation/Saves/Records/WeekendRace.h"

// Four boats race against the player. Whatever they will do is drawn when the race begins, and kept with it: from then on the
// clock alone says how far they are, whether or not somebody looks.
namespace Game::LiveOps::WeekendRace {

using Core::Levels::EmbeddedRandom;
using Services::Configuration::WeekendRaceBotParams;
using Services::Configuration::WeekendRaceStageConfig;
using Services::Saves::WeekendActiveRaceData;
using Services::Saves::WeekendRaceParticipantData;

inline constexpr size_t BotsCount = 4;

// None for a stage that has no rivals. When there are not enough names, the rest are numbered.
std::vector<WeekendRaceParticipantData> GenerateBots(size_t count, const WeekendRaceStageConfig& stage,
                                                     std::vector<std::string> nicknames, Engine::UtcTime now,
                                                     EmbeddedRandom& random);

// How many minutes each level but the last takes longer than the shortest time, so that all of them take `minutes`.
std::vector<float> GetBotIntervals(float minutes, int32_t levels, float minStageMinutes, EmbeddedRandom& random);

// One of the five boats, as others see it.
struct WeekendRaceParticipant {
    std::string name;  // the player has none
    int32_t levelsProgress = 0;
    int32_t lastSeenProgress = 0;  // when the player last looked
    int32_t position = 0;          // 1 leads
    int32_t finishPosition = 0;    // 0 until it has arrived
};

// The player first, and then the others, each of them always in its lane. `level` is the one that the player has come to.
std::vector<WeekendRaceParticipant> GetParticipants(const WeekendActiveRaceData& race, int32_t level);
void MarkSeen(WeekendActiveRaceData& race, int32_t level);

// Lets the rivals sail on until `now`, and whoever arrives have a place. It is over for all when the player is there, or when
// only one rival is not. Says whether anything has changed.
bool UpdateRace(WeekendActiveRaceData& race, int32_t level, Engine::UtcTime now);

}
