#pragma once

#include <functional>
#include <string>

#include "Engine/Frame/Frame.h"
#include "Engine/Tasks/TaskScope.h"

namespace Platform {

// The window in which a platform asks the player to sign in, and what the player does there.
class SignInPrompt {
public:
    SignInPrompt(Engine::Frame& frame, std::string player)
        : answer(std::move(player)), m_frame(frame), m_open(frame.Errors()) {}

    // `done` is told who signed in.
    void Show(std::function<void(const std::string& userId)> done) {
        ++shown;
        m_open.Run(
            [this](const auto& tell) -> Engine::Task<> {
                co_await m_frame.Seconds(seconds);
                tell(answer);
            },
            std::move(done));
    }

    std::string answer;  // who signs in; empty: the player closes the window
    double seconds = 0;  // how long that takes
    int shown = 0;

private:
    Engine::Frame& m_frame;
    Engine::TaskScope m_open;
};

}
