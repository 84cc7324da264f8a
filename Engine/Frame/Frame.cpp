#include "Engine/Frame/Frame.h"

namespace Engine {

void Detail::FrameWait::await_suspend(std::coroutine_handle<> waiter) {
    m_place.waiter = waiter;
    m_place.wait = this;
    m_frame.m_waiting[static_cast<size_t>(m_phase)].Join(m_place);
}

bool Detail::WaitPhase::await_ready() const { return WaitFrames::await_ready() || m_frame.CurrentPhase() == Phase(); }

bool Detail::WaitSeconds::IsOver() { return m_frame.Time(m_kind) >= m_until; }

void Frame::Run(double seconds) {
    ++m_count;
    m_unscaledDelta = seconds;
    m_delta = seconds * m_timeScale;
    m_unscaledTime += m_unscaledDelta;
    m_time += m_delta;

    RunPosted();
    for (size_t phase = 0; phase < FramePhaseCount; ++phase) RunPhase(static_cast<FramePhase>(phase));
}

Subscription Frame::OnPhase(FramePhase phase, std::function<void()> function) {
    return m_phases[static_cast<size_t>(phase)].Subscribe(
        [this, function = std::move(function)] { m_errors.Guard(function); });
}

void Frame::Post(std::function<void()> function) {
    std::scoped_lock lock(m_postedMutex);
    m_posted.push_back(std::move(function));
}

void Frame::RunPosted() {
    {
        std::scoped_lock lock(m_postedMutex);
        m_running.swap(m_posted);
    }
    for (auto& function : m_running) m_errors.Guard(function);
    m_running.clear();
}

void Frame::RunPhase(FramePhase phase) {
    m_phases[static_cast<size_t>(phase)].Fire();
    m_currentPhase = phase;

    // If a resumed task waits for this phase again, that wait is first checked in the next frame.
    WaitList& waiting = m_waiting[static_cast<size_t>(phase)];
    WaitList now;
    WaitList later;
    now.JoinAll(waiting);
    while (auto* place = static_cast<Detail::FrameWait::Place*>(now.First())) {
        place->Leave();
        if (place->wait->m_token.IsCancelled() || place->wait->IsOver()) {
            place->waiter.resume();
        } else {
            later.Join(*place);
        }
    }
    later.JoinAll(waiting);
    waiting.JoinAll(later);
}

}
