#pragma once

#include <optional>
#include <stdexcept>
#include <string>

#include "Engine/Frame/Frame.h"

namespace Platform {

class FirebaseAnalyticsSdk {
public:
    virtual ~FirebaseAnalyticsSdk() = default;

    // By which the statistics know this installation. Empty if they don't.
    virtual Engine::Task<std::string> GetAnalyticsInstanceIdAsync() = 0;
};

class FirebaseAnalyticsStandIn : public FirebaseAnalyticsSdk {
public:
    explicit FirebaseAnalyticsStandIn(Engine::Frame& frame) : m_frame(frame) {}

    Engine::Task<std::string> GetAnalyticsInstanceIdAsync() override {
        ++requests;
        co_await m_frame.Seconds(seconds);
        if (!instanceId) throw std::runtime_error("the statistics are not there");
        co_return *instanceId;
    }

    std::optional<std::string> instanceId = "stand-in";
    double seconds = 0;  // until it answers
    int requests = 0;

private:
    Engine::Frame& m_frame;
};

}
