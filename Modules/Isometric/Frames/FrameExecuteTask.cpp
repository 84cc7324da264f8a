#include "Modules/Isometric/Frames/FrameExecuteTask.h"

#include <stdexcept>

#include "Engine/Tasks/ErrorReporter.h"
#include "Modules/Isometric/Frames/FrameExecuteDriver.h"

namespace Velmora::Isometric::inline Frames {

std::shared_ptr<FrameExecuteTask> FrameExecuteTask::Run(FrameExecuteDriver& driver, OnTick onTick,
                                                        std::function<void()> onComplete) {
    if (!onTick) throw std::invalid_argument("onTick is empty");
    auto task = std::make_shared<FrameExecuteTask>();
    task->m_onTick = std::move(onTick);
    task->m_onComplete = std::move(onComplete);
    task->m_isRunning = true;
    driver.Add(task);
    return task;
}

void FrameExecuteTask::Cancel() {
    m_isRunning = false;
    m_onTick = nullptr;
    m_onComplete = nullptr;
}

bool FrameExecuteTask::Step(float seconds, const Engine::ErrorReporter& errors) {
    if (!m_isRunning) return false;
    // `onTick` may call Cancel, which must not destroy the function while it runs.
    OnTick onTick = std::move(m_onTick);
    bool goesOn = false;
    errors.Guard([&] { goesOn = onTick(seconds); });
    if (!m_isRunning) return false;
    if (goesOn) {
        m_onTick = std::move(onTick);
        return true;
    }
    const auto onComplete = std::move(m_onComplete);
    Cancel();
    if (onComplete) errors.Guard(onComplete);
    return false;
}

}
