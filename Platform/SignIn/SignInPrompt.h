#pragma once

#include <functional>
#include <string>

#include "Engine/Frame/Frame.h"
#include "Engine/Tasks/TaskScope.h"

namespace Platform {

// Simulates a platform's sign-in window and the player's answer.
class SignInPrompt {
public:
    SignInPrompt(Engine::Frame& frame, std::string player)
        : answer(std::move(player)), m_frame(frame), m_open(frame.Errors()) {}

    // `done` gets the id of the user who has signed in, or an empty text.
    void Show(std::function<void(const std::string& userId)> done) {
        ++shown;
        m_open.Run(
            [this](const auto& tell) -> Engine::Task<> {
                co_await m_frame.Seconds(seconds);
                tell(answer);
            },
            std::move(done));
    }

    std::string answer;  // the user who signs in; empty if the player closes the window
    double seconds = 0;  // delay of the answer
    int shown = 0;

private:
    Engine::Frame& m_frame;
    Engine::TaskScope m_open;
};

}
