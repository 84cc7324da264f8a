#pragma once

#include <functional>

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Tasks/Cancellation.h"
#include "Engine/Tasks/Task.h"

namespace Game::Losing {

// Waits until a rewarded video is loaded, then shows it. If none is loaded after some seconds, a popup tells the player
// why and offers to try again.
class RewardedAdShowRunner : Engine::ServiceUser {
public:
    struct Show {
        std::function<void()> showRewarded;
        std::function<void(bool isLoading)> setLoading;
        std::string analyticsScreen;
        std::string failurePlacement;
    };

    using ServiceUser::ServiceUser;
    ~RewardedAdShowRunner() { Cancel(); }

    // Ends when the video begins, when the popup opens, or when the wait is cancelled.
    Engine::Task<> RunAsync(Show show);
    // A video that has begun continues, and the player gets the reward.
    void Cancel();

private:
    Engine::CancellationSource m_wanted;
};

}
