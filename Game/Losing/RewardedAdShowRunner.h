#pragma once

#include <functional>

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Tasks/Cancellation.h"
#include "Engine/Tasks/TaskScope.h"

namespace Game::Losing {

// Waits until there is an advertisement to watch, and shows it. After some seconds in vain the player is told what is missing,
// and can try again there. Each window has one of its own.
class RewardedAdShowRunner : Engine::ServiceUser {
public:
    struct Show {
        std::function<Engine::Task<>()> showRewarded;
        std::function<void(bool isLoading)> setLoading;
        std::string analyticsScreen;
        std::string failurePlacement;
    };

    explicit RewardedAdShowRunner(Engine::Container& services);
    ~RewardedAdShowRunner() { Cancel(); }

    // Ends when the advertisement begins, or will not.
    Engine::Task<> RunAsync(Show show);
    // Whatever is waited for or shown is no longer wanted.
    void Cancel();

private:
    Engine::CancellationSource m_wanted;
    Engine::TaskScope m_showing;
};

}
