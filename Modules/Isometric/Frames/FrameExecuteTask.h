#pragma once

#include <functional>
#include <memory>

namespace Engine {
class ErrorReporter;
}

namespace Velmora::Isometric::inline Frames {

class FrameExecuteDriver;

// A movement over a few frames: a function that is called with the seconds since the last frame until it says that it is
// done.
class FrameExecuteTask {
public:
    using OnTick = std::function<bool(float seconds)>;

    // Begins one, whose first call comes with the driver's next frame. `onTick` gives true to be called again; after that,
    // or after an error of its own, `onComplete` is called once.
    static std::shared_ptr<FrameExecuteTask> Run(FrameExecuteDriver& driver, OnTick onTick,
                                                 std::function<void()> onComplete = {});

    bool IsRunning() const { return m_isRunning; }

    // Ends it without a further call, also from inside its own.
    void Cancel();

    // False when it has ended.
    bool Step(float seconds, const Engine::ErrorReporter& errors);

private:
    OnTick m_onTick;
    std::function<void()> m_onComplete;
    bool m_isRunning = false;
};

}
