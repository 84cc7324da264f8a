#pragma once

#include <optional>

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Frame/Clock.h"
#include "Modules/Analytics/AnalyticsType.h"
#include "Modules/Analytics/EventParams.h"

namespace Game::Services::Analytics {

using Velmora::Analytics::AnalyticsType;
using Velmora::Analytics::EventParams;

// What many events say of the player and the game.
class AnalyticsPropertiesProvider : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    int32_t GetLevelOrder() const;  // of the next level to play, from 1
    std::string GetLevelType() const;
    std::string GetLocaleCode() const;
    std::string GetAvailableCodesForChange() const;
    std::string GetUiVersion() const;

    // What the player owns.
    void AddEconomySnapshot(EventParams& event) const;
};

// One run of an event, such as "weekend_race_20250307" by the day on which it began. Without a day it is the event alone.
std::string BuildLiveOpsCalendarRunId(const std::string& liveOpsId, std::optional<Engine::LocalTime> start);

}
