#pragma once

#include <functional>
#include <optional>

#include "Engine/Frame/Frame.h"
#include "Engine/Tasks/TaskSource.h"

namespace Engine {

// Does a job once for many who ask for it within a short time, such as saving a record that changes in bursts. The first
// request starts a delay; all that come meanwhile share the run that follows it. Those that come while the job is at work
// share the next run, which waits its full delay.
//
// The job belongs to the queue and ends with it.
class AsyncDebounceQueue {
public:
    // `seconds` of game time pass before each run.
    AsyncDebounceQueue(Frame& frame, std::function<Task<>()> job, double seconds);

    // Ends with the outcome of the run that this request joined.
    Task<> DoTaskAsync();

    // Asks without waiting. An error of the run is reported.
    void DoTask();

    // Nothing is asked for or at work.
    bool IsIdle() const { return !m_current && !m_isExecuting; }

    // Drops what was asked for: those who wait are cancelled. A job that is at work finishes.
    void CancelAllPending();

private:
    void StartDelay();
    Task<> Run();
    Task<> DoJob();

    Frame& m_frame;
    std::function<Task<>()> m_job;
    double m_seconds;

    // The run in its delay or at work, and the one asked for meanwhile.
    std::optional<TaskSource<>> m_current;
    std::optional<TaskSource<>> m_next;
    bool m_isExecuting = false;

    Task<> m_run;
    TaskScope m_unobserved;
};

}
