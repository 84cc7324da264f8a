#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Tasks/TaskScope.h"

namespace Game::Losing {

// Asks for the advertisement between two levels. Whether one comes is up to the rules for them.
class InterstitialShowHelper : Engine::ServiceUser {
public:
    static constexpr double ShowWindowSeconds = 5;

    explicit InterstitialShowHelper(Engine::Container& services);

    // Nobody waits for it, and whoever asks may go.
    void Request(const std::string& placement);

    // Nothing can be touched until it is over, or has not come in time.
    Engine::Task<> ShowInterstitialWithBlockAsync(std::string placement, double showWindowSeconds = ShowWindowSeconds);

private:
    Engine::TaskScope m_requested;
};

}
