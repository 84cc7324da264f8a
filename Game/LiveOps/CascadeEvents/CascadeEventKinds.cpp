#include "Game/LiveOps/CascadeEvents/CascadeEventKinds.h"

#include <algorithm>
#include <stdexcept>

#include "Engine/Frame/Clock.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/Texts/IgnoringCase.h"
#include "Game/Services/Foundation/Time/Calendar.h"

namespace Game::LiveOps::CascadeEvents {

using Saves::CascadeEventDomainSaveData;
using Services::Configuration::CascadeEventData;
using Services::Rewards::GameRewardEntry;
using Services::Rewards::RewardType;

static constexpr int32_t NewRewardSchemaVersion = 1;

static constexpr CascadeEventKind Kinds[] = {
    {CascadeEventType::CategoryChallenge, "category_challenge_weekly", "category_challenge", "CascadeEvents/Categories/name",
     "CascadeEvents/Categories/tutorial_text1"},
    {CascadeEventType::GoldRush, "gold_rush_weekly", "gold_rush", "CascadeEvents/GoldRush/name",
     "CascadeEvents/GoldRush/tutorial_text1"},
};

const CascadeEventKind& GetKind(CascadeEventType type) {
    const auto kind = std::ranges::find(Kinds, type, &CascadeEventKind::type);
    if (kind == std::end(Kinds)) throw std::out_of_range("there is no cascade event of that type");
    return *kind;
}

namespace {

template <size_t Count>
int32_t IndexOf(const std::string& text, const char* const (&names)[Count], const char* problem) {
    const auto name =
        std::ranges::find_if(names, [&](const char* n) { return Services::Texts::EqualIgnoringCase(text, n); });
    if (name == std::end(names)) throw std::invalid_argument(std::string(problem) + ": '" + text + "'");
    return static_cast<int32_t>(name - names);
}

CascadeEventDomainSaveData ParseEvent(const CascadeEventData& event, int32_t minLevel) {
    CascadeEventDomainSaveData rules{.id = event.id,
                                     .durationSeconds = event.schedule.durationSeconds,
                                     .tokensPerUnit = event.crowns.crownsPerUnit,
                                     .multiplierValue = event.multiplier.value,
                                     .minLevel = minLevel,
                                     .rewardSchemaVersion = NewRewardSchemaVersion};
    const int32_t kind = IndexOf(event.id, {Kinds[0].id, Kinds[1].id}, "Unknown event type");
    rules.eventType = static_cast<int32_t>(Kinds[kind].type);

    const auto& [weekday, time] = event.schedule.start;
    const auto day = Services::Time::ParseWeekday(weekday);
    if (!day) throw std::invalid_argument("Unknown weekday: '" + weekday + "'");
    rules.startWeekday = static_cast<int32_t>(day->c_encoding());
    const auto hour = Services::Time::ParseTimeOfDay(time);
    if (!hour) throw std::invalid_argument("Invalid time format: '" + time + "'. Expected format: 'HH:mm'");
    rules.startTimeTicks = Engine::Ticks(*hour).count();

    rules.scheduleType = IndexOf(event.schedule.type, {"weekly"}, "Unknown schedule type");
    rules.tokenSourceType = IndexOf(event.crowns.source, {"gold_card", "completed_category"}, "Unknown crown source");
    rules.multiplierType = IndexOf(event.multiplier.type, {"first_try", "none"}, "Unknown multiplier type");
    for (const auto& [crownsRequired, reward] : event.stages) {
        const auto type = reward.Type();
        if (!type) throw std::invalid_argument("Unknown reward type: '" + reward.type + "'");
        rules.stages.push_back({crownsRequired, static_cast<int32_t>(*type), reward.amount});
    }
    return rules;
}

}

std::vector<CascadeEventDomainData> ParseCascadeEvents(const Services::Configuration::CascadeEventsConfig& config) {
    std::vector<CascadeEventDomainData> events;
    for (const auto& event : config.events)
        events.push_back({ParseEvent(event, config.minLevel), event.schedule.ToSchedule()});
    return events;
}

GameRewardEntry GetStageReward(const CascadeEventDomainSaveData& event, size_t stage) {
    constexpr RewardType Legacy[] = {RewardType::Coins, RewardType::Joker, RewardType::Undo, RewardType::Hint};
    const auto& [tokensRequired, type, amount] = event.stages.at(stage);
    if (event.rewardSchemaVersion == NewRewardSchemaVersion) return {static_cast<RewardType>(type), amount};
    const bool isKnown = type >= 0 && type < std::ssize(Legacy);
    return {isKnown ? Legacy[type] : RewardType::None, isKnown ? amount : 0};
}

}
