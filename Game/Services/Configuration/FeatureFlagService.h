#pragma once

#include "Game/Services/Configuration/FeatureFlags.h"
#include "Game/Services/Configuration/RemoteConfigUpdateSource.h"
#include "Game/Services/Configuration/Sections/Application.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Services::Configuration {

// Says whether a feature is switched on. One that the configuration does not name is off.
class FeatureFlagService : public IRemoteConfigUpdateHandler {
public:
    FeatureFlagService(const FeatureFlagsConfig& config, Velmora::Logging::ILogger& logger)
        : m_config(config), m_logger(logger) {}

    bool IsEnabled(FeatureFlagKey key) const;

    // Tells the log of keys that are blank or stand there twice.
    void OnConfigUpdated(ConfigUpdateResult result) override;

private:
    const FeatureFlagsConfig& m_config;
    Velmora::Logging::ILogger& m_logger;
};

}
