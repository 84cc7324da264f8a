#pragma once

#include <span>
#include <string>

#include "Modules/Analytics/AnalyticsType.h"

namespace Velmora::Analytics {

// Keeps events from some of those who get the others.
class IAnalyticsEventFilter {
public:
    virtual ~IAnalyticsEventFilter() = default;

    virtual void AddFilters(std::span<const std::string> events, AnalyticsType types) = 0;
    virtual void ClearAllEventFiltersForAdapters(AnalyticsType types) = 0;
};

}
