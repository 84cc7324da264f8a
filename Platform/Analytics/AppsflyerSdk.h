#pragma once

#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "Platform/Analytics/SentEvents.h"

namespace Platform {

using TextMap = std::vector<std::pair<std::string, std::string>>;

// The link that led the player into the game, if there was one.
struct DeepLink {
    enum class Status : int32_t { Found, NotFound, Error } status = Status::NotFound;
    bool isDeferred = false;  // the game had to be installed first
    TextMap parameters;
};

// The revenue of an ad that was shown.
struct AFAdRevenueData {
    std::string monetizationNetwork;
    std::string mediationNetwork;
    std::string currencyIso4217Code;
    double eventRevenue = 0;
};

// Receives the results of AppsflyerSdk. `data` is a text in the service's own format.
class AppsflyerCallbacks {
public:
    virtual ~AppsflyerCallbacks() = default;
    virtual void onConversionDataSuccess(const std::string& data) = 0;
    virtual void onConversionDataFail(const std::string& error) = 0;
    virtual void onAppOpenAttribution(const std::string& data) = 0;
    virtual void onAppOpenAttributionFailure(const std::string& error) = 0;
    virtual void onDeepLink(const DeepLink& link) = 0;
};

// An attribution service, which finds out which advertisement has brought the player to the game.
class AppsflyerSdk {
public:
    virtual ~AppsflyerSdk() = default;
    virtual void InitSdk(const std::string& developerKey, const std::string& applicationId,
                         AppsflyerCallbacks& callbacks) = 0;
    virtual void StartSdk() = 0;
    virtual void SetIsDebug(bool isDebug) = 0;
    // The service's id for this installation. Empty until the service knows it, which may take a minute.
    virtual std::string GetAppsFlyerId() const = 0;
    virtual void SetCustomerUserId(const std::string& userId) = 0;
    virtual void SendEvent(const std::string& name, const TextMap& values) = 0;
    virtual void LogAdRevenue(const AFAdRevenueData& revenue, const TextMap& parameters) = 0;
};

class AppsflyerStandIn : public AppsflyerSdk {
public:
    void InitSdk(const std::string& key, const std::string& id, AppsflyerCallbacks& listener) override {
        developerKey = key;
        applicationId = id;
        callbacks = &listener;
    }
    void StartSdk() override { isStarted = true; }
    void SetIsDebug(bool isOn) override { isDebug = isOn; }
    std::string GetAppsFlyerId() const override { return appsFlyerId; }
    void SetCustomerUserId(const std::string& userId) override { customerUserIds.push_back(userId); }
    void SendEvent(const std::string& name, const TextMap& values) override {
        SentEvent& event = sent.Add(name);
        for (const auto& [key, value] : values) event.parameters.emplace_back(key, value);
    }
    void LogAdRevenue(const AFAdRevenueData& revenue, const TextMap& values) override {
        SentEvent& event = sent.Add("af_ad_revenue");
        event.parameters.emplace_back("revenue", revenue.eventRevenue);
        for (const auto& [key, value] : values) event.parameters.emplace_back(key, value);
    }

    std::string appsFlyerId = "stand-in";
    std::string developerKey, applicationId;
    AppsflyerCallbacks* callbacks = nullptr;
    bool isStarted = false;
    bool isDebug = false;
    std::vector<std::string> customerUserIds;  // the last one is in use
    SentEvents sent;
};

}
