#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Modules/Analytics/AnalyticsService.h"

namespace Game::Testers::EndToEnd {

using Velmora::Analytics::AnalyticsType;

enum class ActionType : int32_t { User, System };
ENUM_NAMES(ActionType, User, System)

// These frame what the player does.
inline constexpr const char* StartStep = "Start Recording";
inline constexpr const char* EndStep = "End Recording";

// Something that the player has touched.
struct RecordingEntry {
    std::string id;
    std::string elementUniqueId;
    int64_t msFromPrevious = 0;
    ActionType actionType = ActionType::User;
    std::optional<std::string> payload;  // what was done with it, unless a tap is all that can be done

    RECORD(RecordingEntry);
};

// A value of an event: how it reads, and of which kind it is, since 5 and "5" read alike.
struct AnalyticsParam {
    std::string text;
    std::string runtimeTypeName;
};
using AnalyticsParams = std::vector<std::pair<std::string, AnalyticsParam>>;

AnalyticsParams ConvertToAnalyticsParams(const Velmora::Analytics::EventValues& values);
const AnalyticsParam* Find(const AnalyticsParams& parameters, std::string_view name);

struct AnalyticsEntry {
    std::string eventName;
    std::optional<AnalyticsParams> parameters;
    AnalyticsType analyticsType = AnalyticsType::None;

    static AnalyticsEntry Of(const Velmora::Analytics::AnalyticEventInfo& event) {
        return {event.name, ConvertToAnalyticsParams(event.parameters), event.analyticsType};
    }
};

// What analytics has heard between one step and the next.
struct AnalyticsEntryBatch {
    std::string startPoint;
    std::vector<AnalyticsEntry> analyticsEntries;
};

// What somebody has done in the game, and what it has told analytics meanwhile.
struct Recording {
    std::vector<RecordingEntry> entries;
    std::vector<AnalyticsEntryBatch> analyticsEntryBatches;

    std::string ToJson() const;
    // Throws a JsonError that tells what is wrong.
    static Recording FromJson(std::string_view json);
};

}
