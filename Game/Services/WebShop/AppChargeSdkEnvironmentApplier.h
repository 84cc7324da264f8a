#pragma once

#include "Modules/Logging/ILogger.h"
#include "Platform/WebShop/PaymentLinks.h"

namespace Game::Services::WebShop {

// By what the pages of the web shop know the game, in Assets/Settings/WebShop.json.
struct AppChargeEnvironmentConfig {
    std::string sandboxCheckoutPublicKey;
    std::string productionCheckoutPublicKey;
    RECORD(AppChargeEnvironmentConfig);

    const std::string& GetCheckoutPublicKey(Platform::WebShop::SdkEnvironment environment) const;
};

// Tells them which game it is.
class AppChargeSdkEnvironmentApplier {
public:
    AppChargeSdkEnvironmentApplier(AppChargeEnvironmentConfig environmentConfig, Platform::WebShop::AppchargeConfig& sdk,
                                   Velmora::Logging::ILogger& logger)
        : m_environmentConfig(std::move(environmentConfig)), m_sdk(sdk), m_logger(logger) {}

    void Apply();
    static constexpr auto ResolveEnvironment() { return Platform::WebShop::SdkEnvironment::Production; }

private:
    const AppChargeEnvironmentConfig m_environmentConfig;
    Platform::WebShop::AppchargeConfig& m_sdk;
    Velmora::Logging::ILogger& m_logger;
};

}
