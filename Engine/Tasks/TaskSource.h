#pragma once

#include <memory>
#include <optional>

#include "Engine/Tasks/Task.h"
#include "Engine/Tasks/WaitList.h"

namespace Engine {

namespace Detail {

template <class T>
struct SourceState {
    using Value = std::conditional_t<std::is_void_v<T>, Nothing, T>;

    TaskStatus status = TaskStatus::Running;
    std::optional<Value> value;
    std::exception_ptr error;
    WaitList waiters;

    static bool Complete(std::shared_ptr<SourceState> state, TaskStatus status) {
        if (state->status != TaskStatus::Running) return false;
        state->status = status;
        while (auto* place = state->waiters.First()) {
            place->Leave();
            place->waiter.resume();
        }
        return true;
    }
};

template <class T>
class SourceWait {
public:
    SourceWait(std::shared_ptr<SourceState<T>> state, CancellationToken token)
        : m_state(std::move(state)), m_token(std::move(token)) {}

    bool await_ready() { return m_token.IsCancelled() || m_state->status != TaskStatus::Running; }
    void await_suspend(std::coroutine_handle<> waiter) {
        m_place.waiter = waiter;
        m_state->waiters.Join(m_place);
        m_left = m_token.OnCancel([this] {
            m_place.Leave();
            m_place.waiter.resume();
        });
    }
    T await_resume() {
        m_left.Release();
        if (m_state->status == TaskStatus::Running || m_state->status == TaskStatus::Cancelled || m_token.IsCancelled()) {
            throw Cancelled{};
        }
        if (m_state->status == TaskStatus::Failed) std::rethrow_exception(m_state->error);
        if constexpr (std::is_copy_constructible_v<typename SourceState<T>::Value>) {
            if constexpr (!std::is_void_v<T>) return *m_state->value;
        } else {
            return std::move(*m_state->value);
        }
    }

private:
    std::shared_ptr<SourceState<T>> m_state;
    CancellationToken m_token;
    CancellationCallback m_left;
    WaitList::Place m_place;
};

}

// A result that is set later. Tasks that wait for it resume inside the call that sets it, in the order in which they
// began to wait. If the result can't be copied, only one task may wait. Copies of a TaskSource share one result. When
// the last copy is destroyed without a result, the waits are cancelled.
template <class T = void>
class TaskSource {
    using State = Detail::SourceState<T>;

public:
    TaskSource() : m_owner(std::make_shared<Owner>()) {}

    bool IsDone() const { return Status() != TaskStatus::Running; }
    TaskStatus Status() const { return m_owner->state->status; }

    // `SetValue`, `SetError`, `SetOutcome` and `Cancel` return false if the outcome was set before.
    template <class U = T>
        requires(!std::is_void_v<T>)
    bool SetValue(U&& value) {
        if (IsDone()) return false;
        m_owner->state->value.emplace(std::forward<U>(value));
        return State::Complete(m_owner->state, TaskStatus::Succeeded);
    }
    bool SetValue()
        requires std::is_void_v<T>
    {
        return State::Complete(m_owner->state, TaskStatus::Succeeded);
    }
    bool SetError(std::exception_ptr error) {
        if (IsDone()) return false;
        m_owner->state->error = std::move(error);
        return State::Complete(m_owner->state, TaskStatus::Failed);
    }
    bool Cancel() { return State::Complete(m_owner->state, TaskStatus::Cancelled); }

    // Takes over the outcome of a task that is done. Its result is moved out of the task.
    bool SetOutcome(Task<T>& task) {
        if (task.Status() == TaskStatus::Cancelled) return Cancel();
        if (task.Status() == TaskStatus::Failed) return SetError(task.Error());
        if constexpr (std::is_void_v<T>) {
            return SetValue();
        } else {
            return SetValue(task.Take());
        }
    }

    bool IsAwaited() const { return !m_owner->state->waiters.IsEmpty(); }

    // Cancelling `token` ends only this wait, not the source.
    auto Wait(CancellationToken token = {}) const { return Detail::SourceWait<T>(m_owner->state, std::move(token)); }

private:
    struct Owner {
        std::shared_ptr<State> state = std::make_shared<State>();
        ~Owner() { State::Complete(state, TaskStatus::Cancelled); }
    };
    std::shared_ptr<Owner> m_owner;
};

}
