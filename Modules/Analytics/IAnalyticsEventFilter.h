#pragma once

#include <span>
#include <string>

#include "Modules/Analytics/AnalyticsType.h"

namespace Velmora::Analytics {

// Blocks events for some of the receivers.
class IAnalyticsEventFilter {
public:
    virtual ~IAnalyticsEventFilter() = default;

    virtual void AddFilters(std::span<const std::string> events, AnalyticsType types = AnalyticsType::AllPossible) = 0;
    virtual void ClearFilters(std::span<const std::string> events, AnalyticsType types = AnalyticsType::AllPossible) = 0;
    virtual void ClearAllEventFiltersForAdapters(AnalyticsType types = AnalyticsType::AllPossible) = 0;
    // Whether the event is blocked for all receivers in `types`.
    virtual bool IsFilterSet(std::string_view event, AnalyticsType types = AnalyticsType::AllPossible) const = 0;

    void AddFilter(const std::string& event, AnalyticsType types = AnalyticsType::AllPossible) {
        AddFilters({&event, 1}, types);
    }
    void SetEventFiltersForAdapters(std::span<const std::string> events, AnalyticsType types = AnalyticsType::AllPossible) {
        ClearAllEventFiltersForAdapters(types);
        AddFilters(events, types);
    }
};

}
