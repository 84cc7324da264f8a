#pragma once

#include <optional>

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Foundation/Configuration/FeatureFlagService.h"
#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Platform/Device/Device.h"

namespace Game::Services::WebShop {

// Whether the web shop is enabled. AppChargeStartup fixes the value at the start of the game, so that the shop does not
// disappear while the player is paying.
class AppChargeFeatureSwitch : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    bool IsEnabled();
    // Makes the value of IsEnabled constant once the feature flags are loaded.
    void RequestLatch();

private:
    static constexpr const char* LogKey = "AC | AppChargeFeatureSwitch";

    bool Evaluate() const;
    bool AreFlagsLoaded() const { return !m_flagsConfig.definitions.empty(); }

    const Platform::Device& m_device = Get();
    const Configuration::FeatureFlagService& m_flags = Get();
    const Configuration::FeatureFlagsConfig& m_flagsConfig = Get<Configuration::FeatureFlagsConfig>();
    Velmora::Logging::IGlobalLogger& m_logger = Get();
    bool m_isLatchRequested = false;
    std::optional<bool> m_latched;
};

}
