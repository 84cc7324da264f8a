#pragma once

#include "Engine/Composition/ServiceUser.h"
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
class AppChargeSdkEnvironmentApplier : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    void Apply();
    static constexpr auto ResolveEnvironment() { return Platform::WebShop::SdkEnvironment::Production; }
};

}
