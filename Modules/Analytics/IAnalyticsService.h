#pragma once

#include "Modules/Analytics/AnalyticsType.h"
#include "Modules/Analytics/EventParams.h"

namespace Velmora::Analytics {

class IAnalyticsService {
public:
    virtual ~IAnalyticsService() = default;

    // `AnalyticsType::All` stands for Firebase and Appsflyer only. Errors of a receiver are logged, not thrown.
    virtual void SendEvent(const EventParams& event, AnalyticsType types = AnalyticsType::All) = 0;
};

// A receiver of events.
class IAnalyticsElement {
public:
    virtual ~IAnalyticsElement() = default;
    virtual AnalyticsType Type() const = 0;
    virtual void SendEvent(const EventParams& event) = 0;
};

}
