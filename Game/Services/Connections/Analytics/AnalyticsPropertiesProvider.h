#pragma once

#include <optional>

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Frame/Clock.h"
#include "Modules/Analytics/AnalyticsType.h"
#include "Modules/Analytics/EventParams.h"

namespace Game::Services::Analytics {

using Velmora::Analytics::AnalyticsType;
using Velmora::Analytics::EventParams;

class AnalyticsPropertiesProvider : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    int32_t GetLevelOrder() const;  // number of the next level to play, counted from 1
    std::string GetLevelType() const;
    std::string GetLocaleCode() const;
    std::string GetAvailableCodesForChange() const;  // codes of the languages that the player can choose
    std::string GetUiVersion() const;

    // Adds the player's coins and hints, and whether ads are removed.
    void AddEconomySnapshot(EventParams& event) const;
};

// Id of one run of a timed event, made of the timed event's id and its start date: "weekend_race_20250307". Without a
// date, it is the timed event's id alone.
std::string BuildLiveOpsCalendarRunId(const std::string& liveOpsId, std::optional<Engine::LocalTime> start);

}
