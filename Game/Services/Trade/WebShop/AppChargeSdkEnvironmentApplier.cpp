#include "Game/Services/Trade/WebShop/AppChargeSdkEnvironmentApplier.h"

#include "Engine/Files/Files.h"
#include "Engine/Records/RecordJson.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Services::WebShop {

RECORD_MEMBERS(AppChargeEnvironmentConfig, "Game.Services.WebShop.AppChargeEnvironmentConfig", sandboxCheckoutPublicKey,
               productionCheckoutPublicKey)

static constexpr const char* SettingsFile = "Assets/Settings/WebShop.json";

const std::string& AppChargeEnvironmentConfig::GetCheckoutPublicKey(Platform::WebShop::SdkEnvironment environment) const {
    return environment == Platform::WebShop::SdkEnvironment::Production ? productionCheckoutPublicKey
                                                                        : sandboxCheckoutPublicKey;
}

void AppChargeSdkEnvironmentApplier::Apply() {
    const std::string settings = Engine::Files::Read(SettingsFile).value_or("");
    const auto config = Engine::FromJson<AppChargeEnvironmentConfig>(settings).value_or(AppChargeEnvironmentConfig());
    const auto environment = ResolveEnvironment();
    const std::string& key = config.GetCheckoutPublicKey(environment);
    const std::string_view name = Engine::NameOf(environment);
    auto& sdk = Get<Platform::WebShop::AppchargeConfig>();
    auto& logger = Get<Velmora::Logging::IGlobalLogger>();
    if (key.empty()) {
        logger.Error("IAP | {0} | No checkout public key for '{1}', the SDK config is used as is", LogKey, name);
    } else if (sdk.environment == environment && sdk.checkoutPublicKey == key) {
        logger.Information("IAP | {0} | Already set to '{1}'", LogKey, name);
    } else {
        sdk = {environment, key};
        logger.Information("IAP | {0} | Applied environment '{1}'", LogKey, name);
    }
}

}
