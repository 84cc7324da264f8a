#pragma once

#include "Game/Core/Simulation/LevelSimulationRunner.h"
#include "Game/Services/Foundation/Configuration/Sections/Gameplay.h"

namespace Game::Services::Ads::inline Policies {

// Decides for whom a level is dealt so that it can hardly be won without bought moves.
class IPaywallService {
public:
    virtual ~IPaywallService() = default;
    virtual bool IsPaywallAvailable() const = 0;
    virtual Configuration::PlayerStatusType GetPlayerStatus() const = 0;
    // For a level that is dealt anew. Counts an attempt.
    virtual Core::PaywallStrategyType GetPaywallStrategyType(bool isLevelPaywall) = 0;
};

}
