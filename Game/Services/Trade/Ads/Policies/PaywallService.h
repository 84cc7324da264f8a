#pragma once

#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Trade/Ads/Policies/IPaywallService.h"

namespace Game::Services::Ads::inline Policies {

class PaywallService : public IPaywallService {
public:
    PaywallService(const Configuration::PaywallConfig& config, Saves::UserDataService& userData, const Engine::Clock& clock)
        : m_config(config), m_userData(userData), m_clock(clock) {}

    const Configuration::PaywallConfig& PaywallConfig() const { return m_config; }

    bool IsPaywallAvailable() const override;
    // Whether the configuration means players like this one.
    bool IsPaywallPlayer() const;
    Configuration::PlayerStatusType GetPlayerStatus() const override;
    Core::PaywallStrategyType GetPaywallStrategyType(bool isLevelPaywall) override;

private:
    const Configuration::PaywallConfig& m_config;
    Saves::UserDataService& m_userData;
    const Engine::Clock& m_clock;
};

}
