#include "Game/LiveOps/WeekendRace/WeekendRaceRivals.h"

#include <algorithm>
#include <numeric>
#include <span>

namespace Game::LiveOps::WeekendRace {

using Engine::UtcTime;
using Minutes = std::chrono::duration<double, std::ratio<60>>;

// ---- Creating the rivals

static constexpr int32_t MinBotStageTimeMinutes = 5;

static float DrawUpTo(float most, EmbeddedRandom& random) {
    return most * (static_cast<float>(random.Next()) / 2147483646.0f);
}

std::vector<float> GetBotIntervals(float minutes, int32_t levels, float minStageMinutes, EmbeddedRandom& random) {
    std::vector<float> intervals;
    float free = std::max(0.0f, minutes - static_cast<float>(levels) * minStageMinutes);
    for (int32_t i = 1; i < levels; ++i) {
        intervals.push_back(DrawUpTo(free, random));
        free -= intervals.back();
    }
    for (float& interval : intervals) interval += free / static_cast<float>(intervals.size());
    // The first intervals are usually the longest. Without shuffling, all bots would begin slowly.
    for (auto left = static_cast<int32_t>(intervals.size()); left > 1; --left) {
        std::swap(intervals[static_cast<size_t>(random.Next(left))], intervals[static_cast<size_t>(left - 1)]);
    }
    return intervals;
}

static WeekendRaceParticipantData CreateBotData(const WeekendRaceBotParams& params, std::string name, int32_t levelsGoal,
                                                UtcTime now, EmbeddedRandom& random) {
    const int32_t longest = std::max(params.minTimeMinutes, params.maxTimeMinutes);
    const int32_t minutes = random.Next(params.minTimeMinutes, longest + 1);
    const auto minStageMinutes = static_cast<float>(std::max(params.minStageTimeMinutes, MinBotStageTimeMinutes));
    return {.startDateTicks = now,
            .finishDateTicks = now + std::chrono::minutes(minutes),
            .intervals = GetBotIntervals(static_cast<float>(minutes), levelsGoal, minStageMinutes, random),
            .name = std::move(name),
            .minStageDuration = minStageMinutes,
            .resultSetDateTicks = now};
}

static std::string TakeNickname(std::vector<std::string>& nicknames, size_t bot, EmbeddedRandom& random) {
    if (nicknames.empty()) return "Player_" + std::to_string(bot + 2);
    std::swap(nicknames[static_cast<size_t>(random.Next(static_cast<int32_t>(nicknames.size())))], nicknames.back());
    std::string name = std::move(nicknames.back());
    nicknames.pop_back();
    return name;
}

std::vector<WeekendRaceParticipantData> GenerateBots(size_t count, const WeekendRaceStageConfig& stage,
                                                     std::vector<std::string> nicknames, UtcTime now,
                                                     EmbeddedRandom& random) {
    std::vector<WeekendRaceParticipantData> bots;
    if (stage.botParams.empty()) return bots;
    for (size_t i = 0; i < count; ++i) {
        const auto& params = stage.botParams[std::min(i, stage.botParams.size() - 1)];
        bots.push_back(CreateBotData(params, TakeNickname(nicknames, i, random), stage.levelsGoal, now, random));
    }
    return bots;
}

// ---- Progress of the race

static auto BotsOf(auto& race) {
    using Bots = decltype(std::span(*race.participantDatas));
    return race.participantDatas ? Bots(*race.participantDatas) : Bots();
}

static UtcTime TimeOfNextLevel(const WeekendRaceParticipantData& bot) {
    double minutes = 0;
    for (size_t i = 0; i <= static_cast<size_t>(bot.currentProgress); ++i) {
        const bool isLonger = bot.intervals && i < bot.intervals->size();
        minutes += bot.minStageDuration + (isLonger ? (*bot.intervals)[i] : 0);
    }
    return bot.startDateTicks.Utc() + std::chrono::duration_cast<Engine::Ticks>(Minutes(minutes));
}

static int32_t PlayerProgress(const WeekendActiveRaceData& race, int32_t level) {
    const int32_t won = (race.playerFinishLevel > 0 ? race.playerFinishLevel : level) - race.playerStartLevel;
    return std::clamp(won, 0, race.targetLevelsCount);
}

std::vector<WeekendRaceParticipant> GetParticipants(const WeekendActiveRaceData& race, int32_t level) {
    std::vector<WeekendRaceParticipant> boats{{.levelsProgress = PlayerProgress(race, level),
                                               .lastSeenProgress = race.playerLastSeenProgress,
                                               .finishPosition = race.playerFinishPlace}};
    std::vector<UtcTime> since{race.progressSetDate.Utc()};
    for (const auto& bot : BotsOf(race)) {
        boats.push_back({.name = bot.name.value_or(""),
                         .levelsProgress = bot.currentProgress,
                         .lastSeenProgress = bot.lastSeenProgress,
                         .finishPosition = bot.finishPosition});
        since.push_back(bot.resultSetDateTicks.Utc());
    }

    std::vector<size_t> order(boats.size());
    std::iota(order.begin(), order.end(), 0);
    std::ranges::stable_sort(order, {}, [&](size_t i) {
        const int32_t arrived = boats[i].finishPosition > 0 ? boats[i].finishPosition : INT32_MAX;
        return std::tuple(arrived, -boats[i].levelsProgress, since[i]);
    });
    for (size_t i = 0; i < order.size(); ++i) {
        auto& boat = boats[order[i]];
        boat.position = boat.finishPosition > 0 ? boat.finishPosition : static_cast<int32_t>(i) + 1;
    }
    return boats;
}

void MarkSeen(WeekendActiveRaceData& race, int32_t level) {
    race.playerLastSeenProgress = PlayerProgress(race, level);
    for (auto& bot : BotsOf(race)) bot.lastSeenProgress = bot.currentProgress;
}

bool UpdateRace(WeekendActiveRaceData& race, int32_t level, UtcTime now) {
    if (race.isFinished) return false;
    bool hasChanged = false;
    const auto bots = BotsOf(race);
    for (auto& bot : bots) {
        while (bot.currentProgress < race.targetLevelsCount && TimeOfNextLevel(bot) <= now) {
            bot.SetProgress(bot.currentProgress + 1, TimeOfNextLevel(bot));
            hasChanged = true;
        }
    }
    const auto boats = GetParticipants(race, level);
    const auto hasArrived = [&](const auto& boat) { return boat.levelsProgress >= race.targetLevelsCount; };
    if (hasArrived(boats[0])) race.playerFinishPlace = boats[0].position;
    for (size_t i = 0; i < bots.size(); ++i) {
        if (hasArrived(boats[i + 1])) bots[i].finishPosition = boats[i + 1].position;
    }
    const auto onTheirWay = std::ranges::count_if(boats.begin() + 1, boats.end(), std::not_fn(hasArrived));
    if (hasArrived(boats[0]) || onTheirWay <= 1) {
        race.isFinished = hasChanged = true;
        race.playerFinishLevel = level;
    }
    return hasChanged;
}

}
