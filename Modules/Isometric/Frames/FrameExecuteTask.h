#pragma once

#include <functional>
#include <memory>

namespace Engine {
class ErrorReporter;
}

namespace Velmora::Isometric::inline Frames {

class FrameExecuteDriver;

// A function that is called once a frame until it returns false, for example to move something.
class FrameExecuteTask {
public:
    using OnTick = std::function<bool(float seconds)>;

    // The driver first calls `onTick` in its next frame, and passes the seconds since the last frame. When `onTick`
    // returns false or throws, `onComplete` is called once.
    static std::shared_ptr<FrameExecuteTask> Run(FrameExecuteDriver& driver, OnTick onTick,
                                                 std::function<void()> onComplete = {});

    bool IsRunning() const { return m_isRunning; }

    // Ends the task without calling `onComplete`. Can be called from inside `onTick`.
    void Cancel();

    // Returns false when the task has ended.
    bool Step(float seconds, const Engine::ErrorReporter& errors);

private:
    OnTick m_onTick;
    std::function<void()> m_onComplete;
    bool m_isRunning = false;
};

}
