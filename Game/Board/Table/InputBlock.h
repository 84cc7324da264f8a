#pragma once

#include <functional>
#include <vector>

#include "Engine/Events/Signal.h"
#include "Engine/Frame/Frame.h"
#include "Game/Board/BoardContext.h"

namespace Game::Board {

// Keeps the player from touching anything as long as something has to be seen first, such as the deal. What it waits for
// is asked in every frame, so that a block always ends by itself, whatever becomes of the thing; and none lasts longer
// than `Longest`. What the player holds already stays in the hand.
class InputBlock {
public:
    static constexpr double Longest = 5;  // seconds

    InputBlock(Engine::Frame& frame, IGameWindowView& window) : m_frame(frame), m_window(window) {}
    ~InputBlock() { End(); }

    void While(std::function<bool()> isBusy);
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
