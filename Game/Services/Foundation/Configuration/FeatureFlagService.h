#pragma once

#include "Game/Services/Foundation/Configuration/FeatureFlags.h"
#include "Game/Services/Foundation/Configuration/RemoteConfigUpdateSource.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Services::Configuration {

struct FeatureFlagsConfig;

struct FeatureFlagEvaluation {
    std::string key;  // empty if the requested key is blank
    bool isEnabled = false;
};

// Features that the configuration does not list are off.
class FeatureFlagService : public IRemoteConfigUpdateHandler {
public:
    FeatureFlagService(const FeatureFlagsConfig& config, Velmora::Logging::ILogger& logger)
        : m_config(config), m_logger(logger) {}

    bool IsEnabled(FeatureFlagKey key) const { return Evaluate(key).isEnabled; }
    FeatureFlagEvaluation Evaluate(FeatureFlagKey key) const;

    void OnConfigUpdated(ConfigUpdateResult result) override;

private:
    static constexpr const char* Tag = "FeatureFlagSnapshotProvider";

    void LogMistakes() const;

    const FeatureFlagsConfig& m_config;
    Velmora::Logging::ILogger& m_logger;
    mutable bool m_areMistakesLogged = false;
};

}
