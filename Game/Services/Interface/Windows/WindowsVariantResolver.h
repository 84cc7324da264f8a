#pragma once

#include <optional>

#include "Game/Services/Foundation/Configuration/FeatureFlagService.h"
#include "Game/Services/Foundation/Configuration/IUiVariantConfig.h"
#include "Modules/Windows/IWindowsVariantResolver.h"
#include "Modules/Windows/WindowsRegistration.h"

namespace Game::Services::Configuration {
struct ApplicationConfig;
}

namespace Game::Services::Windows {

// Tells whether the game uses the new user interface. The first result is kept until the application ends.
class UiVariantConfig : public Configuration::IUiVariantConfig {
public:
    UiVariantConfig(const Configuration::FeatureFlagService& flags, const Configuration::ApplicationConfig& config)
        : m_flags(flags), m_config(config) {}

    bool UseNewUI() override;

private:
    const Configuration::FeatureFlagService& m_flags;
    const Configuration::ApplicationConfig& m_config;
    std::optional<bool> m_useNewUi;
};

class WindowsVariantResolver : public Velmora::Windows::IWindowsVariantResolver {
public:
    WindowsVariantResolver(UiVariantConfig& config, const Velmora::Windows::WindowsRegistrationStorage& windows,
                           Velmora::Logging::ILogger& logger)
        : m_config(config), m_windows(windows), m_logger(logger) {}

    Velmora::Windows::WindowRegistrationId Resolve(const Velmora::Windows::WindowRegistrationId& id) override;

private:
    UiVariantConfig& m_config;
    const Velmora::Windows::WindowsRegistrationStorage& m_windows;
    Velmora::Logging::ILogger& m_logger;
};

}
