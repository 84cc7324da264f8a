#pragma once

#include "Game/Services/Foundation/Configuration/FeatureFlags.h"
#include "Game/Services/Foundation/Configuration/RemoteConfigUpdateSource.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Services::Configuration {

struct FeatureFlagsConfig;

struct FeatureFlagEvaluation {
    std::string key;  // empty for a blank one
    bool isEnabled = false;
};

// Says whether a feature is switched on. One that the configuration does not name is off. Keys that are blank or stand there
// twice go to the log, once for each configuration.
class FeatureFlagService : public IRemoteConfigUpdateHandler {
public:
    FeatureFlagService(const FeatureFlagsConfig& config, Velmora::Logging::ILogger& logger)
        : m_config(config), m_logger(logger) {}

    bool IsEnabled(FeatureFlagKey key) const { return Evaluate(key).isEnabled; }
    FeatureFlagEvaluation Evaluate(FeatureFlagKey key) const;

    void OnConfigUpdated(ConfigUpdateResult result) override;

private:
    void LogMistakes() const;

    const FeatureFlagsConfig& m_config;
    Velmora::Logging::ILogger& m_logger;
    mutable bool m_isChecked = false;  // the configuration at hand
};

}
