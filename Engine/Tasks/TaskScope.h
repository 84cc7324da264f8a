#pragma once

#include <list>

#include "Engine/Tasks/ErrorReporter.h"
#include "Engine/Tasks/Task.h"
#include "Engine/Tasks/TaskSource.h"

namespace Engine {

// Runs background tasks for the object that owns this scope. They end when the scope is destroyed. Their errors are
// reported.
class TaskScope {
public:
    explicit TaskScope(const ErrorReporter& errors) : m_errors(errors) {}
    TaskScope(const TaskScope&) = delete;
    TaskScope& operator=(const TaskScope&) = delete;
    ~TaskScope() { EndAll(); }

    void Run(Task<> task);

    // The function object and the arguments are kept until the task is done, so a lambda may capture what it needs.
    // If `work` destroys this scope, `work` still runs to its next wait.
    template <class Work, class... Arguments>
        requires std::is_invocable_v<Work&, Arguments&...>
    void Run(Work work, Arguments... arguments) {
        std::coroutine_handle<> start;
        Run(Keep(Entered{start}, std::move(work), std::move(arguments)...));
        start.resume();
    }

    // Runs a task and waits for its result. The task belongs to the scope: it goes on if the caller stops waiting, and
    // its error is then reported.
    template <class T>
    Task<T> Join(Task<T> task) {
        if (!task.IsDone()) {
            auto outcome = RunDetached(std::move(task));
            co_return co_await std::move(outcome);
        }
        co_return task.Take();
    }

    void EndAll();
    bool IsIdle() const { return m_running.empty(); }

private:
    struct Entry {
        TaskScope* scope;
        Task<> task;
        std::list<Entry>::iterator self;
    };

    // Suspends a new task until this scope has registered it. Otherwise the task could destroy the scope before that.
    struct Entered {
        std::coroutine_handle<>& start;
        bool await_ready() const { return false; }
        void await_suspend(std::coroutine_handle<> work) const { start = work; }
        void await_resume() const {}
    };

    template <class Work, class... Arguments>
    static Task<> Keep(Entered entered, Work work, Arguments... arguments) {
        co_await entered;
        co_await work(arguments...);
    }
    template <class T>
    auto RunDetached(Task<T> task) {
        TaskSource<T> outcome;
        Run(Pass(std::move(task), outcome));
        return outcome.Wait();
    }
    template <class T>
    static Task<> Pass(Task<T> task, TaskSource<T> outcome) {
        co_await task.Settled();
        if (task.Error() && !outcome.IsAwaited()) std::rethrow_exception(task.Error());
        outcome.SetOutcome(task);
    }
    static void OnDone(void* entry);

    const ErrorReporter& m_errors;
    std::list<Entry> m_running;
};

}
