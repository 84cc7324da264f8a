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

// `elementUniqueId` of the first and the last step of every recording.
inline constexpr const char* StartStep = "Start Recording";
inline constexpr const char* EndStep = "End Recording";

struct RecordingEntry {
    std::string id;
    std::string elementUniqueId;
    int64_t msFromPrevious = 0;
    ActionType actionType = ActionType::User;
    std::optional<std::string> payload;  // details of the touch, such as the card's move; empty for a plain tap

    RECORD(RecordingEntry);
};

// A parameter of an event as text, and its type. The type is needed because the number 5 and the text "5" look the
// same.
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

// The analytics events after the step with the id `startPoint`, until the next step.
struct AnalyticsEntryBatch {
    std::string startPoint;
    std::vector<AnalyticsEntry> analyticsEntries;
};

struct Recording {
    std::vector<RecordingEntry> entries;
    std::vector<AnalyticsEntryBatch> analyticsEntryBatches;

    std::string ToJson() const;
    // Throws a JsonError with the reason.
    static Recording FromJson(std::string_view json);
};

}
