#pragma once

#include "Modules/Analytics/AnalyticsType.h"
#include "Modules/Analytics/EventParams.h"

namespace Velmora::Analytics {

// Takes every event of the application and hands it to those it is meant for.
class IAnalyticsService {
public:
    virtual ~IAnalyticsService() = default;

    // Whatever goes wrong with those who get it, the caller never hears of it.
    virtual void SendEvent(const EventParams& event, AnalyticsType types = AnalyticsType::All) = 0;
};

// One of those who get events.
class IAnalyticsElement {
public:
    virtual ~IAnalyticsElement() = default;
    virtual AnalyticsType Type() const = 0;
    // The event is there for the call only.
    virtual void SendEvent(const EventParams& event) = 0;
};

}
