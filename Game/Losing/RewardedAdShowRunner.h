#pragma once

#include <functional>

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Tasks/Cancellation.h"
#include "Engine/Tasks/Task.h"

namespace Game::Losing {

// Waits until there is an advertisement to watch, and has it shown. After some seconds in vain the player is told what is missing,
// and can try again there. Each window has one of its own.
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

    // Ends when the advertisement begins, or will not.
    Engine::Task<> RunAsync(Show show);
    // The one that is waited for is no longer wanted. One that has begun goes on: the player has been promised something for it.
    void Cancel();

private:
    Engine::CancellationSource m_wanted;
};

}
