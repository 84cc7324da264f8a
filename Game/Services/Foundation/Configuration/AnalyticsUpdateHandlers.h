#pragma once

#include "Game/Services/Foundation/Configuration/RemoteConfigUpdateSource.h"
#include "Game/Services/Foundation/Configuration/RemoteConfiguration.h"
#include "Modules/Analytics/IAnalyticsEventFilter.h"
#include "Modules/Analytics/IInHouseAnalyticsInitializer.h"

// These handlers pass settings of each new configuration to the analytics. The constructor parameters `filter` and
// `analytics` are null if the game runs without analytics.
namespace Game::Services::Configuration {

class AnalyticsEventFilterUpdateHandler : public IRemoteConfigUpdateHandler {
public:
    AnalyticsEventFilterUpdateHandler(const AnalyticsEventFilterConfig& config,
                                      Velmora::Analytics::IAnalyticsEventFilter* filter)
        : m_config(config), m_filter(filter) {}

    void OnConfigUpdated(ConfigUpdateResult result) override;

private:
    const AnalyticsEventFilterConfig& m_config;
    Velmora::Analytics::IAnalyticsEventFilter* m_filter;
};

class InHouseConfigHashUpdateHandler : public IRemoteConfigUpdateHandler {
public:
    InHouseConfigHashUpdateHandler(const RemoteConfiguration& configuration,
                                   Velmora::Analytics::IInHouseAnalyticsInitializer* analytics)
        : m_configuration(configuration), m_analytics(analytics) {}

    void OnConfigUpdated(ConfigUpdateResult result) override;

private:
    const RemoteConfiguration& m_configuration;
    Velmora::Analytics::IInHouseAnalyticsInitializer* m_analytics;
};

}
