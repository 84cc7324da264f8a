#pragma once

#include <optional>

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Foundation/Configuration/FeatureFlagService.h"
#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Platform/Device/Device.h"

namespace Game::Services::WebShop {

// Whether there is a web shop. Once the start is over that stays as it is until the next one: nobody who is paying sees the
// shop vanish.
class AppChargeFeatureSwitch : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    bool IsEnabled();
    // Keeps the answer from now on, or from when the flags are known.
    void RequestLatch();

private:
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
