#pragma once

#include <array>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <vector>

#include "Engine/Events/Signal.h"
#include "Engine/Frame/Clock.h"
#include "Engine/Tasks/Cancellation.h"
#include "Engine/Tasks/TaskScope.h"
#include "Engine/Tasks/WaitList.h"

namespace Engine {

enum class FramePhase : uint8_t { EarlyUpdate, Update, LateUpdate, PostLateUpdate };
inline constexpr size_t FramePhaseCount = 4;

// Scaled is game time, which can be slowed down or stopped. Unscaled ignores the time scale, but also stands still
// while no frames run. Real is the time of the clock, which goes on without frames.
enum class TimeKind : uint8_t { Scaled, Unscaled, Real };

class Frame;

namespace Detail {

class FrameWait {
public:
    FrameWait(Frame& frame, FramePhase phase, CancellationToken token)
        : m_frame(frame), m_phase(phase), m_token(std::move(token)) {}
    FrameWait(FrameWait&&) = default;
    virtual ~FrameWait() = default;

    bool await_ready() const { return m_token.IsCancelled(); }
    void await_suspend(std::coroutine_handle<> waiter);
    void await_resume() const { m_token.ThrowIfCancelled(); }

protected:
    virtual bool IsOver() = 0;
    FramePhase Phase() const { return m_phase; }
    Frame& m_frame;

private:
    friend class Engine::Frame;
    struct Place : WaitList::Place {
        FrameWait* wait = nullptr;
    };

    FramePhase m_phase;
    CancellationToken m_token;
    Place m_place;
};

class WaitFrames : public FrameWait {
public:
    WaitFrames(Frame& frame, FramePhase phase, CancellationToken token, int frames)
        : FrameWait(frame, phase, std::move(token)), m_frames(frames) {}

private:
    bool IsOver() override { return --m_frames <= 0; }
    int m_frames;
};

class WaitSeconds : public FrameWait {
public:
    WaitSeconds(Frame& frame, CancellationToken token, double until, TimeKind kind)
        : FrameWait(frame, FramePhase::Update, std::move(token)), m_until(until), m_kind(kind) {}

private:
    bool IsOver() override;
    double m_until;
    TimeKind m_kind;
};

class WaitPhase : public WaitFrames {
public:
    using WaitFrames::WaitFrames;
    bool await_ready() const;
};

template <class Condition>
class WaitUntil : public FrameWait {
public:
    WaitUntil(Frame& frame, FramePhase phase, CancellationToken token, Condition condition)
        : FrameWait(frame, phase, std::move(token)), m_condition(std::move(condition)) {}

    void await_resume() const {
        FrameWait::await_resume();
        if (m_error) std::rethrow_exception(m_error);
    }

private:
    bool IsOver() override {
        try {
            return m_condition();
        } catch (...) {
            m_error = std::current_exception();
            return true;
        }
    }
    Condition m_condition;
    std::exception_ptr m_error;
};

}

class Frame {
public:
    explicit Frame(const Clock& clock, const ErrorReporter& errors) : m_clock(clock), m_errors(errors) {}
    Frame(const Frame&) = delete;

    // Runs a single frame, `seconds` after the previous one.
    void Run(double seconds);

    // Functions are called in the order of registration, before tasks that wait for this phase are resumed.
    [[nodiscard]] Subscription OnPhase(FramePhase phase, std::function<void()> function);

    // Runs `function` on the main thread at the start of the next frame. This is the only function here that any thread
    // may call.
    void Post(std::function<void()> function);

    // The following functions return waits for co_await. Each wait is checked once a frame, so a cancelled wait ends
    // only at its next check.
    //
    // `Next` ends at its first check, and `Frames(2)` at its second. The first check may still come in the current
    // frame.
    Detail::WaitFrames Frames(int frames, FramePhase phase = FramePhase::Update, CancellationToken token = {}) {
        return {*this, phase, std::move(token), frames};
    }
    Detail::WaitFrames Next(FramePhase phase = FramePhase::Update, CancellationToken token = {}) {
        return Frames(1, phase, std::move(token));
    }
    // Waits for the next run of this phase. Doesn't wait if this is the current phase (see CurrentPhase).
    Detail::WaitPhase Yield(FramePhase phase, CancellationToken token = {}) { return {*this, phase, std::move(token), 1}; }
    auto Seconds(double seconds, CancellationToken token = {}, TimeKind kind = TimeKind::Scaled) {
        return Detail::WaitSeconds(*this, std::move(token), Time(kind) + seconds, kind);
    }
    template <class Condition>
    auto Until(Condition condition, CancellationToken token = {}, FramePhase phase = FramePhase::Update) {
        return Detail::WaitUntil<Condition>(*this, phase, std::move(token), std::move(condition));
    }

    // For timeouts: cancels `source` after this time. To prevent that, end or destroy the returned task.
    Task<> CancelAfter(double seconds, CancellationSource source, TimeKind kind = TimeKind::Unscaled) {
        co_await Seconds(seconds, {}, kind);
        source.Cancel();
    }

    int64_t Count() const { return m_count; }
    // The phase that is running or ran last. It changes after the functions of a phase have been called, so inside an
    // `OnPhase` function this is still the previous phase.
    std::optional<FramePhase> CurrentPhase() const { return m_currentPhase; }
    double Time(TimeKind kind = TimeKind::Scaled) const {
        if (kind == TimeKind::Real) return m_clock.Seconds();
        return kind == TimeKind::Scaled ? m_time : m_unscaledTime;
    }
    double Delta(TimeKind kind = TimeKind::Scaled) const { return kind == TimeKind::Scaled ? m_delta : m_unscaledDelta; }

    void SetTimeScale(double scale) { m_timeScale = scale; }

    const Engine::Clock& Clock() const { return m_clock; }
    const ErrorReporter& Errors() const { return m_errors; }

private:
    friend class Detail::FrameWait;

    void RunPosted();
    void RunPhase(FramePhase phase);

    const Engine::Clock& m_clock;
    const ErrorReporter& m_errors;

    int64_t m_count = 0;
    std::optional<FramePhase> m_currentPhase;
    double m_time = 0;
    double m_unscaledTime = 0;
    double m_delta = 0;
    double m_unscaledDelta = 0;
    double m_timeScale = 1;

    std::array<Signal<>, FramePhaseCount> m_phases;
    std::array<WaitList, FramePhaseCount> m_waiting;

    std::mutex m_postedMutex;
    std::vector<std::function<void()>> m_posted;
    std::vector<std::function<void()>> m_running;
};

}
