#pragma once

#include <functional>
#include <optional>

#include "Engine/Frame/Frame.h"
#include "Engine/Tasks/TaskSource.h"

namespace Engine {

// Runs a job, such as saving a record, only once for all requests that come within a short time. The first request
// starts a delay. All requests during the delay share the run that follows it. Requests during a run share the next
// run, which waits for the full delay again.
//
// Destroying the queue aborts a running job at its current wait.
class AsyncDebounceQueue {
public:
    // `seconds` of game time pass before each run.
    AsyncDebounceQueue(Frame& frame, std::function<Task<>()> job, double seconds);

    Task<> DoTaskAsync();
    // Requests a run without waiting for it. Errors of the run are reported.
    void DoTask();
    bool IsIdle() const { return !m_current && !m_isExecuting; }

    // Cancels all calls that wait for a run. Drops a run that has not begun; a running job finishes.
    void CancelAllPending();

private:
    void StartDelay();
    Task<> Run();
    Task<> DoJob();

    Frame& m_frame;
    std::function<Task<>()> m_job;
    double m_seconds;

    std::optional<TaskSource<>> m_current;  // the run that is delayed or in progress
    std::optional<TaskSource<>> m_next;     // the run that was requested while the current one was in progress
    bool m_isExecuting = false;

    Task<> m_run;
    TaskScope m_unobserved;
};

}
