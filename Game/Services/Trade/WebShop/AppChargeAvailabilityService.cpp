#include "Game/Services/Trade/WebShop/AppChargeAvailabilityService.h"

#include "Game/Services/Foundation/Texts/IgnoringCase.h"

namespace Game::Services::WebShop {

using Velmora::StoreCountry::CountrySourceStatus;

Engine::Task<bool> AppChargeAvailabilityService::IsAvailableAsync(Engine::CancellationToken token) {
    if (!m_featureSwitch.IsEnabled()) co_return false;
    if (!m_config.enabled) {
        m_logger.Information("IAP | {0} | Hidden - disabled by config", LogKey);
        co_return false;
    }
    if (m_resolvedCountry.empty()) {
        const auto info = co_await m_countries.ResolveAsync(std::move(token));
        if (info.status != CountrySourceStatus::Success) {
            m_logger.Warning("IAP | {0} | Store country not resolved, status: {1}", "AC | AppChargeStoreCountry",
                             Engine::NameOf(info.status));
            m_logger.Warning("IAP | {0} | Hidden - store country is unknown", LogKey);
            co_return false;
        }
        m_resolvedCountry = info.country;
        m_logger.Information("IAP | {0} | Store country '{1}', available: {2}", LogKey, m_resolvedCountry,
                             IsCountryAllowed());
    }
    co_return IsAvailableNow();
}

bool AppChargeAvailabilityService::IsAvailableNow() const {
    return m_featureSwitch.IsEnabled() && m_config.enabled && IsCountryAllowed();
}

bool AppChargeAvailabilityService::IsCountryAllowed() const {
    return !m_resolvedCountry.empty() && std::ranges::any_of(m_config.allowedCountries, [this](const std::string& country) {
        return Texts::EqualIgnoringCase(country, m_resolvedCountry);
    });
}

}
