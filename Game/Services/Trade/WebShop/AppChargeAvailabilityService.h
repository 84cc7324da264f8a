#pragma once

#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Trade/WebShop/AppChargeFeatureSwitch.h"
#include "Modules/StoreCountry/StoreCountryResolver.h"

namespace Game::Services::WebShop {

// Whether the web shop may sell to this player. That depends on the country of the player's account with the device's store,
// which is known some time after the start.
class AppChargeAvailabilityService : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    // Finds the country out if it has to.
    Engine::Task<bool> IsAvailableAsync(Engine::CancellationToken token = {});
    // As far as it is known.
    bool IsAvailableNow() const;

private:
    bool IsCountryAllowed() const;

    const Configuration::AppChargePaymentConfig& m_config = Get<Configuration::AppChargePaymentConfig>();
    AppChargeFeatureSwitch& m_featureSwitch = Get();
    Velmora::StoreCountry::StoreCountryResolver& m_countries = Get();
    Velmora::Logging::IGlobalLogger& m_logger = Get();
    std::string m_resolvedCountry;
};

// For testers, who ask for another country. There is none: the store's word counts.
struct AppChargeDebugCountryOverride {
    static void SetCountry(std::string_view) {}
    static std::string Country() { return {}; }
    static bool HasOverride() { return !Country().empty(); }
};

}
