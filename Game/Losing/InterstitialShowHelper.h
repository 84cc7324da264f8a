#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Tasks/TaskScope.h"

namespace Game::Losing {

// Requests interstitial ads. The ad rules decide whether one is shown.
class InterstitialShowHelper : Engine::ServiceUser {
public:
    static constexpr double ShowWindowSeconds = 5;

    explicit InterstitialShowHelper(Engine::Container& services);

    // The request continues even if the caller is destroyed.
    void Request(const std::string& placement);

    // Blocks touches until the ad is over, or until `showWindowSeconds` have passed.
    Engine::Task<> ShowInterstitialWithBlockAsync(std::string placement, double showWindowSeconds = ShowWindowSeconds);

private:
    Engine::TaskScope m_requested;
};

}
