#pragma once

#include <optional>

#include "Platform/Analytics/SentEvents.h"

namespace Platform {

// Reports events to Facebook, which uses them to measure how well its advertisements for the game work.
class FacebookAnalyticsSdk {
public:
    virtual ~FacebookAnalyticsSdk() = default;
    // Facebook adds up `valueToSum` over all events with the same name.
    virtual void LogAppEvent(const std::string& name, std::optional<float> valueToSum,
                             std::vector<EventParameter> parameters) = 0;
};

class FacebookAnalyticsStandIn : public FacebookAnalyticsSdk {
public:
    void LogAppEvent(const std::string& name, std::optional<float> valueToSum,
                     std::vector<EventParameter> parameters) override {
        sent.Add(name).parameters = std::move(parameters);
        lastValue = valueToSum;
    }

    SentEvents sent;
    std::optional<float> lastValue;
};

}
