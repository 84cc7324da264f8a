#pragma once

#include <memory>
#include <vector>

namespace Engine {
class ErrorReporter;
}

namespace Velmora::Isometric::inline Frames {

class FrameExecuteTask;

// Calls all running tasks once a frame, the newest first.
class FrameExecuteDriver {
public:
    explicit FrameExecuteDriver(const Engine::ErrorReporter& errors) : m_errors(errors) {}

    void Add(std::shared_ptr<FrameExecuteTask> task);
    bool HasWork() const { return !m_tasks.empty() || !m_pending.empty(); }
    void Tick(float seconds);

private:
    const Engine::ErrorReporter& m_errors;
    std::vector<std::shared_ptr<FrameExecuteTask>> m_tasks;
    std::vector<std::shared_ptr<FrameExecuteTask>> m_pending;
    bool m_isTicking = false;
};

}
