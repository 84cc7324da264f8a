#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <optional>
#include <type_traits>
#include <utility>

#include "Engine/Tasks/Cancellation.h"

namespace Engine {

template <class T>
class Task;

enum class TaskStatus { Running, Succeeded, Failed, Cancelled };

namespace Detail {

struct Nothing {};

// The part of a task's state that does not depend on the type of its result.
class TaskState {
public:
    TaskState() = default;
    TaskState(const TaskState&) = delete;
    TaskState& operator=(const TaskState&) = delete;
    ~TaskState() {
        // The task that waits for this one may outlive it, and must not keep a pointer to it.
        if (waiter) waiter->m_waitsFor = nullptr;
        if (m_gone) *m_gone = true;
    }

    // Ends the task at its current wait and destroys its locals. If the call comes from inside the task, or from a task
    // that it waits for, the running code first continues to its next wait.
    void End() {
        if (IsBusy()) {
            m_abandoned = true;
        } else {
            m_self.destroy();
        }
    }

    TaskStatus Status() const { return m_status; }
    const std::exception_ptr& Error() const { return m_error; }

    // Called in a catch block when the coroutine ends with an exception.
    void unhandled_exception();

    TaskState* waiter = nullptr;
    // Not used together with `waiter`.
    void (*onDone)(void*) = nullptr;
    void* onDoneData = nullptr;

protected:
    // Called when the coroutine suspends, before anything can resume it. Carries out a call of `End` that came while
    // the coroutine was running. Returns true if that destroyed the coroutine.
    bool Stop() {
        m_running = false;
        bool gone = false;
        m_gone = &gone;
        // `ended` is this task or one that waits for it. A task usually owns the task that it waits for, so destroying
        // `ended` usually destroys this task, too. If this task still exists, the loop looks for the next ended task.
        while (TaskState* ended = OutermostEnded()) {
            ended->m_self.destroy();
            if (gone) return true;
        }
        m_gone = nullptr;
        return false;
    }

    // Throws the error of a task that has failed, or `Cancelled` if the task was cancelled.
    void ThrowFailure() const;

    std::coroutine_handle<> m_self;
    TaskStatus m_status = TaskStatus::Running;

private:
    template <class T>
    friend class TaskWait;
    template <class Awaiter>
    friend class Wait;
    friend class LastWait;

    // Follows the chain from this task to the task that waits for it, and so on. Returns the last task in the chain for
    // which `End` was called, or null.
    TaskState* OutermostEnded() {
        TaskState* ended = nullptr;
        for (TaskState* state = this; state; state = state->waiter) {
            if (state->m_abandoned) ended = state;
        }
        return ended;
    }
    bool IsBusy() const { return m_running || (m_waitsFor && m_waitsFor->IsBusy()); }

    TaskState* m_waitsFor = nullptr;
    bool* m_gone = nullptr;
    std::exception_ptr m_error;
    bool m_running = true;
    bool m_abandoned = false;
};

// Wraps an object that a task awaits, so that the task knows whether it is running or suspended.
template <class Awaiter>
class Wait {
public:
    Wait(TaskState& state, Awaiter&& awaiter) : m_state(state), m_awaiter(std::forward<Awaiter>(awaiter)) {}

    bool await_ready() { return m_awaiter.await_ready(); }
    void await_suspend(std::coroutine_handle<> self) {
        if (m_state.Stop()) return;
        m_awaiter.await_suspend(self);
    }
    decltype(auto) await_resume() {
        m_state.m_running = true;
        return m_awaiter.await_resume();
    }

private:
    TaskState& m_state;
    Awaiter m_awaiter;
};

class LastWait {
public:
    bool await_ready() noexcept { return false; }
    template <class Promise>
    std::coroutine_handle<> await_suspend(std::coroutine_handle<Promise> self) noexcept {
        TaskState& state = self.promise();
        if (state.Stop()) return std::noop_coroutine();
        if (state.waiter) return std::exchange(state.waiter, nullptr)->m_self;
        if (state.onDone) std::exchange(state.onDone, nullptr)(state.onDoneData);
        return std::noop_coroutine();
    }
    void await_resume() noexcept {}
};

template <class T>
class TaskPromise;

template <class T>
class TaskWait {
public:
    TaskWait(TaskState& state, TaskPromise<T>& awaited) : m_state(state), m_awaited(awaited) {}
    TaskWait(const TaskWait&) = delete;
    ~TaskWait() {
        if (m_waiting && m_state.m_waitsFor) {
            m_awaited.waiter = nullptr;
            m_state.m_waitsFor = nullptr;
        }
    }

    bool await_ready() { return m_awaited.Status() != TaskStatus::Running; }
    void await_suspend(std::coroutine_handle<>) {
        if (m_state.Stop()) return;
        m_waiting = true;
        m_awaited.waiter = &m_state;
        m_state.m_waitsFor = &m_awaited;
    }

protected:
    void Resume() {
        m_waiting = false;
        m_state.m_waitsFor = nullptr;
        m_state.m_running = true;
    }

    TaskState& m_state;
    TaskPromise<T>& m_awaited;
    bool m_waiting = false;
};

template <class T>
class ResultWait : public TaskWait<T> {
public:
    using TaskWait<T>::TaskWait;
    T await_resume() {
        this->Resume();
        return this->m_awaited.Take();
    }
};

template <class T>
class SettledWait : public TaskWait<T> {
public:
    using TaskWait<T>::TaskWait;
    TaskStatus await_resume() {
        this->Resume();
        return this->m_awaited.Status();
    }
};

template <class T>
struct Settled {
    TaskPromise<T>& awaited;
};

template <class T>
class TaskPromiseBase : public TaskState {
public:
    using Value = std::conditional_t<std::is_void_v<T>, Nothing, T>;

    Task<T> get_return_object();
    std::suspend_never initial_suspend() noexcept { return {}; }
    LastWait final_suspend() noexcept { return {}; }

    template <class U>
    ResultWait<U> await_transform(Task<U>& task);
    template <class U>
    ResultWait<U> await_transform(Task<U>&& task);
    template <class U>
    SettledWait<U> await_transform(Settled<U> settled) {
        return {*this, settled.awaited};
    }
    template <class Awaiter>
    Wait<Awaiter> await_transform(Awaiter&& awaiter) {
        return {*this, std::forward<Awaiter>(awaiter)};
    }

    T Take() {
        if (m_status != TaskStatus::Succeeded) ThrowFailure();
        if constexpr (!std::is_void_v<T>) return std::move(m_result).value();
    }

protected:
    std::optional<Value> m_result;
};

template <class T>
class TaskPromise : public TaskPromiseBase<T> {
public:
    template <class U = T>
    void return_value(U&& value) {
        this->m_result.emplace(std::forward<U>(value));
        this->m_status = TaskStatus::Succeeded;
    }
};

template <>
class TaskPromise<void> : public TaskPromiseBase<void> {
public:
    void return_void() { m_status = TaskStatus::Succeeded; }
};

}

// Asynchronous work, written as a coroutine. It starts immediately and runs to its first wait before the caller
// continues. The Task object owns the work: when it is destroyed, the work ends at its current wait and its locals are
// destroyed. Awaiting a task returns its result, throws its error, or throws `Cancelled`.
template <class T = void>
class [[nodiscard]] Task {
public:
    using promise_type = Detail::TaskPromise<T>;

    Task() = default;
    Task(Task&& other) noexcept : m_promise(std::exchange(other.m_promise, nullptr)) {}
    Task& operator=(Task&& other) noexcept {
        if (this != &other) {
            End();
            m_promise = std::exchange(other.m_promise, nullptr);
        }
        return *this;
    }
    ~Task() { End(); }

    void End() {
        if (auto* promise = std::exchange(m_promise, nullptr)) promise->End();
    }

    bool IsEmpty() const { return m_promise == nullptr; }
    bool IsDone() const { return m_promise && m_promise->Status() != TaskStatus::Running; }
    TaskStatus Status() const { return m_promise->Status(); }

    // Moves the result out of a task that is done. Throws in the same cases as awaiting it.
    T Take() { return m_promise->Take(); }
    std::exception_ptr Error() const { return m_promise->Error(); }

    // Can be awaited. Returns the task's status once it is done, and never throws.
    Detail::Settled<T> Settled() { return {*m_promise}; }

    // Calls `function` when the task is done. If the task is done already, `function` is never called. Use it only if
    // nothing awaits the task.
    void OnDone(void (*function)(void*), void* data) {
        m_promise->onDone = function;
        m_promise->onDoneData = data;
    }

private:
    template <class U>
    friend class Detail::TaskPromiseBase;
    explicit Task(promise_type& promise) : m_promise(&promise) {}
    promise_type* m_promise = nullptr;
};

namespace Detail {

template <class T>
Task<T> TaskPromiseBase<T>::get_return_object() {
    auto& promise = static_cast<TaskPromise<T>&>(*this);
    this->m_self = std::coroutine_handle<TaskPromise<T>>::from_promise(promise);
    return Task<T>(promise);
}

template <class T>
template <class U>
ResultWait<U> TaskPromiseBase<T>::await_transform(Task<U>& task) {
    return {*this, *task.m_promise};
}

template <class T>
template <class U>
ResultWait<U> TaskPromiseBase<T>::await_transform(Task<U>&& task) {
    return {*this, *task.m_promise};
}

}

}
