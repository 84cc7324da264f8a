#pragma once

#include <optional>

#include "Platform/Analytics/SentEvents.h"

namespace Platform {

// Tells Facebook what its advertisements were good for.
class FacebookAnalyticsSdk {
public:
    virtual ~FacebookAnalyticsSdk() = default;
    // The values of all events of a name are added up there.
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
