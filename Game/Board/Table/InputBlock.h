#pragma once

#include <functional>
#include <vector>

#include "Engine/Events/Signal.h"
#include "Engine/Frame/Frame.h"
#include "Game/Board/BoardContext.h"

namespace Game::Board {

class InputBlock {
public:
    static constexpr double Longest = 5;

    InputBlock(Engine::Frame& frame, IGameWindowView& window) : m_frame(frame), m_window(window) {}
    ~InputBlock() { End(); }

    // Blocks all touches until `isBusy` returns false, but at most for `Longest` seconds. Cards that are already being
    // dragged can still be moved and dropped.
    void BlockWhile(std::function<bool()> isBusy);
    void End();
    bool IsOn() const { return !m_reasons.empty(); }

private:
    struct Reason {
        std::function<bool()> isBusy;
        double end;
    };

    void Update();

    Engine::Frame& m_frame;
    IGameWindowView& m_window;
    std::vector<Reason> m_reasons;
    Engine::Subscription m_update;
};

}
