#pragma once

#include <array>
#include <vector>

#include "Engine/Tasks/Task.h"

namespace Engine {

// Waits until every task is done, even if some fail.
template <class T>
Task<std::vector<T>> AllOf(std::vector<Task<T>> tasks) {
    for (auto& task : tasks) co_await task.Settled();
    for (auto& task : tasks) {
        if (const auto error = task.Error()) std::rethrow_exception(error);
    }
    std::vector<T> results;
    results.reserve(tasks.size());
    for (auto& task : tasks) results.push_back(task.Take());
    co_return results;
}

Task<> AllOf(std::vector<Task<>> tasks);

template <class... Tasks>
    requires(std::is_same_v<Tasks, Task<>> && ...)
Task<> AllOf(Tasks... tasks) {
    std::vector<Task<>> all;
    (all.push_back(std::move(tasks)), ...);
    return AllOf(std::move(all));
}

namespace Detail {

template <class... Ts>
class FirstWait {
public:
    explicit FirstWait(Task<Ts>&... tasks) : m_tasks(tasks...) {}
    FirstWait(FirstWait&& other) noexcept : m_tasks(other.m_tasks) {}
    ~FirstWait() {
        if (m_waiter) Forget();
    }

    bool await_ready() { return FirstDone() < sizeof...(Ts); }
    void await_suspend(std::coroutine_handle<> waiter) {
        m_waiter = waiter;
        std::apply([this](auto&... task) { (task.OnDone(&FirstWait::OnDone, this), ...); }, m_tasks);
    }
    size_t await_resume() { return FirstDone(); }

private:
    static void OnDone(void* data) {
        auto& wait = *static_cast<FirstWait*>(data);
        wait.Forget();
        std::exchange(wait.m_waiter, nullptr).resume();
    }

    void Forget() {
        std::apply([](auto&... task) { ((task.IsEmpty() ? void() : task.OnDone(nullptr, nullptr)), ...); }, m_tasks);
    }

    size_t FirstDone() const {
        return std::apply(
            [](auto&... task) {
                size_t index = 0;
                (void)((task.IsDone() || (++index, false)) || ...);
                return index;
            },
            m_tasks);
    }

    std::tuple<Task<Ts>&...> m_tasks;
    std::coroutine_handle<> m_waiter;
};

}

// Waits until one of these tasks is done, and returns its index. If several are done already, returns the lowest index.
// The caller still owns the tasks, and the others go on.
template <class... Ts>
auto FirstOf(Task<Ts>&... tasks) {
    return Detail::FirstWait<Ts...>(tasks...);
}

}
