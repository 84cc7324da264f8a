#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Platform/WebShop/PaymentLinks.h"

namespace Game::Services::WebShop {

// The public keys that identify the game on the checkout pages. Loaded from Assets/Settings/WebShop.json.
struct AppChargeEnvironmentConfig {
    std::string sandboxCheckoutPublicKey;
    std::string productionCheckoutPublicKey;
    RECORD(AppChargeEnvironmentConfig);

    const std::string& GetCheckoutPublicKey(Platform::WebShop::SdkEnvironment environment) const;
};

class AppChargeSdkEnvironmentApplier : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    void Apply();
    static constexpr auto ResolveEnvironment() { return Platform::WebShop::SdkEnvironment::Production; }

private:
    static constexpr const char* LogKey = "AC | AppChargeSdkEnvironment";
};

}
