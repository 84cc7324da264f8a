#pragma once

#include "Game/Core/Simulation/LevelSimulationRunner.h"
#include "Game/Services/Foundation/Configuration/Sections/Gameplay.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"

namespace Game::Services::Ads::inline Policies {

// Decides whether the player gets a hard deal of the level, which is likely to leave no possible moves shortly before
// the end.
class PaywallService {
public:
    PaywallService(const Configuration::PaywallConfig& config, Saves::UserDataService& userData, const Engine::Clock& clock)
        : m_config(config), m_userData(userData), m_clock(clock) {}

    const Configuration::PaywallConfig& PaywallConfig() const { return m_config; }
    bool IsPaywallAvailable() const;
    Configuration::PlayerStatusType GetPlayerStatus() const;
    // Call this once each time a restart deals the cards again. The result NoPossibleMoves means a hard deal and counts
    // towards the limit `paywallAttempts` in the configuration. `isLevelPaywall` means that the level has a
    // `paywallLevelSeed`.
    Core::PaywallStrategyType GetPaywallStrategyType(bool isLevelPaywall);

private:
    bool IsPaywallPlayer() const;

    const Configuration::PaywallConfig& m_config;
    Saves::UserDataService& m_userData;
    const Engine::Clock& m_clock;
};

}
