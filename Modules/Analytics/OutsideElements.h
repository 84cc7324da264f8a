#pragma once

#include "Modules/Analytics/IAnalyticsService.h"
#include "Platform/Analytics/AppsflyerSdk.h"
#include "Platform/Analytics/FacebookAnalyticsSdk.h"
#include "Platform/Analytics/FirebaseAnalyticsSdk.h"

namespace Velmora::Analytics {

class FirebaseAnalyticsElement : public IAnalyticsElement {
public:
    explicit FirebaseAnalyticsElement(Platform::FirebaseAnalyticsSdk& sdk) : m_sdk(sdk) {}
    AnalyticsType Type() const override { return AnalyticsType::Firebase; }
    void SendEvent(const EventParams& event) override;

private:
    Platform::FirebaseAnalyticsSdk& m_sdk;
};

class AppsflyerAnalyticsElement : public IAnalyticsElement {
public:
    explicit AppsflyerAnalyticsElement(Platform::AppsflyerSdk& sdk) : m_sdk(sdk) {}
    AnalyticsType Type() const override { return AnalyticsType::Appsflyer; }
    void SendEvent(const EventParams& event) override;

private:
    Platform::AppsflyerSdk& m_sdk;
};

// The Facebook SDK adds up the parameter "value" as revenue. Events with a "value" that is not a number are not sent.
class FacebookAnalyticsElement : public IAnalyticsElement {
public:
    static constexpr const char* RevenueKey = "value";

    explicit FacebookAnalyticsElement(Platform::FacebookAnalyticsSdk& sdk) : m_sdk(sdk) {}
    AnalyticsType Type() const override { return AnalyticsType::Facebook; }
    void SendEvent(const EventParams& event) override;

private:
    Platform::FacebookAnalyticsSdk& m_sdk;
};

}
