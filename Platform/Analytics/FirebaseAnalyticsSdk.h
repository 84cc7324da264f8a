#pragma once

#include <map>
#include <optional>
#include <stdexcept>
#include <string>

#include "Engine/Frame/Frame.h"
#include "Platform/Analytics/SentEvents.h"

namespace Platform {

class FirebaseAnalyticsSdk {
public:
    virtual ~FirebaseAnalyticsSdk() = default;

    // Checks whether the device has the services that the SDK needs.
    virtual Engine::Task<bool> CheckDependenciesAsync() = 0;
    // Sets the user to whom all later events belong.
    virtual void SetUserId(const std::string& userId) = 0;
    virtual void SetUserProperty(const std::string& name, const std::string& value) = 0;
    // The SDK's id for this installation. Empty if there is none.
    virtual Engine::Task<std::string> GetAnalyticsInstanceIdAsync() = 0;

    virtual void LogEvent(const std::string& name, std::vector<EventParameter> parameters) = 0;
};

class FirebaseAnalyticsStandIn : public FirebaseAnalyticsSdk {
public:
    explicit FirebaseAnalyticsStandIn(Engine::Frame& frame) : m_frame(frame) {}

    Engine::Task<bool> CheckDependenciesAsync() override { co_return isAvailable; }
    void SetUserId(const std::string& id) override { userId = id; }
    void SetUserProperty(const std::string& name, const std::string& value) override {
        userProperties.insert_or_assign(name, value);
    }
    Engine::Task<std::string> GetAnalyticsInstanceIdAsync() override {
        ++requests;
        co_await m_frame.Seconds(seconds);
        if (!instanceId) throw std::runtime_error("no connection");
        co_return *instanceId;
    }

    bool isAvailable = true;
    void LogEvent(const std::string& name, std::vector<EventParameter> parameters) override {
        sent.Add(name).parameters = std::move(parameters);
    }

    SentEvents sent;
    std::string userId;
    std::map<std::string, std::string> userProperties;
    std::optional<std::string> instanceId = "stand-in";
    double seconds = 0;  // delay of the answer
    int requests = 0;

private:
    Engine::Frame& m_frame;
};

}
