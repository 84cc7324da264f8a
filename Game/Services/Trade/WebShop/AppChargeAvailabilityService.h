#pragma once

#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Trade/WebShop/AppChargeFeatureSwitch.h"
#include "Modules/StoreCountry/StoreCountryResolver.h"

namespace Game::Services::WebShop {

// Whether the web shop may sell to this player. That depends on the country of the player's store account, which is
// only known some time after the start.
class AppChargeAvailabilityService : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    Engine::Task<bool> IsAvailableAsync(Engine::CancellationToken token = {});
    // False while the country is unknown.
    bool IsAvailableNow() const;

private:
    static constexpr const char* LogKey = "AC | AppChargeAvailability";

    bool IsCountryAllowed() const;

    const Configuration::AppChargePaymentConfig& m_config = Get<Configuration::AppChargePaymentConfig>();
    AppChargeFeatureSwitch& m_featureSwitch = Get();
    Velmora::StoreCountry::StoreCountryResolver& m_countries = Get();
    Velmora::Logging::IGlobalLogger& m_logger = Get();
    std::string m_resolvedCountry;
};

// The testers' menu has cheats to replace the country of the store account. They have no effect: the real country
// always applies.
struct AppChargeDebugCountryOverride {
    static void SetCountry(std::string_view) {}
    static std::string Country() { return {}; }
    static bool HasOverride() { return !Country().empty(); }
};

}
