#include "Game/Services/Foundation/Configuration/Sections/Common.h"

#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/Texts/IgnoringCase.h"

namespace Game::Services::Configuration {

RECORD_MEMBERS(WeeklyTime, "Game.Services.Configuration.WeeklyTime", weekday, time)
RECORD_MEMBERS(WeeklySchedule, "Game.Services.Configuration.WeeklySchedule", type, start, durationSeconds)
RECORD_MEMBERS(NamedReward, "Game.Services.Configuration.NamedReward", type, amount)
RECORD_MEMBERS(PackContentItemWithCondition, "Game.Services.Configuration.PackContentItemWithCondition", contentId, priority,
               rewards, conditions)

std::optional<Rewards::RewardType> NamedReward::Type() const { return Texts::ParseIgnoringCase<Rewards::RewardType>(type); }

std::string_view GetShortProductId(std::string_view fullId) {
    const size_t dot = fullId.rfind('.');
    return dot == std::string_view::npos || dot + 1 == fullId.size() ? fullId : fullId.substr(dot + 1);
}

}
