#include "Engine/Tasks/AsyncDebounceQueue.h"

namespace Engine {

AsyncDebounceQueue::AsyncDebounceQueue(Frame& frame, std::function<Task<>()> job, double seconds)
    : m_frame(frame), m_job(std::move(job)), m_seconds(seconds), m_unobserved(frame.Errors()) {}

Task<> AsyncDebounceQueue::DoTaskAsync() {
    auto& joined = m_isExecuting ? m_next : m_current;
    const bool isFirst = !joined;
    if (isFirst) joined.emplace();
    auto outcome = joined->Wait();
    if (isFirst && !m_isExecuting) StartDelay();
    co_await std::move(outcome);
}

void AsyncDebounceQueue::DoTask() { m_unobserved.Run(DoTaskAsync()); }

void AsyncDebounceQueue::StartDelay() { m_run = Run(); }

Task<> AsyncDebounceQueue::DoJob() { co_await m_job(); }

Task<> AsyncDebounceQueue::Run() {
    co_await m_frame.Seconds(m_seconds);
    m_isExecuting = true;
    Task<> job = DoJob();
    co_await job.Settled();
    m_isExecuting = false;
    auto finished = std::exchange(m_current, std::exchange(m_next, std::nullopt));
    if (m_current) StartDelay();
    // Must be last, because a caller that resumes here may destroy this queue.
    if (finished) finished->SetOutcome(job);
}

void AsyncDebounceQueue::CancelAllPending() {
    if (!m_isExecuting) m_run.End();
    // Clear both members first, because a caller that resumes here may make a new request or destroy this queue.
    auto current = std::exchange(m_current, std::nullopt);
    auto next = std::exchange(m_next, std::nullopt);
    if (current) current->Cancel();
    if (next) next->Cancel();
}

}
