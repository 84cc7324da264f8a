#include "Game/Services/WebShop/AppChargeSdkEnvironmentApplier.h"

namespace Game::Services::WebShop {

RECORD_MEMBERS(AppChargeEnvironmentConfig, "Game.Services.WebShop.AppChargeEnvironmentConfig", sandboxCheckoutPublicKey,
               productionCheckoutPublicKey)

static constexpr const char* LogKey = "AC | AppChargeSdkEnvironment";

const std::string& AppChargeEnvironmentConfig::GetCheckoutPublicKey(Platform::WebShop::SdkEnvironment environment) const {
    return environment == Platform::WebShop::SdkEnvironment::Production ? productionCheckoutPublicKey
                                                                        : sandboxCheckoutPublicKey;
}

void AppChargeSdkEnvironmentApplier::Apply() {
    const auto environment = ResolveEnvironment();
    const std::string& key = m_environmentConfig.GetCheckoutPublicKey(environment);
    const std::string_view name = Engine::NameOf(environment);
    if (key.empty()) {
        m_logger.Error("IAP | {0} | No checkout public key for '{1}', the SDK config is used as is", LogKey, name);
    } else if (m_sdk.environment == environment && m_sdk.checkoutPublicKey == key) {
        m_logger.Information("IAP | {0} | Already set to '{1}'", LogKey, name);
    } else {
        m_sdk = {environment, key};
        m_logger.Information("IAP | {0} | Applied environment '{1}'", LogKey, name);
    }
}

}
