#pragma once

#include <functional>
#include <list>

#include "Engine/Tasks/Task.h"

namespace Engine {

// Where errors go that no caller was there to catch. An application has one.
class ErrorReporter {
public:
    using Handler = std::function<void(std::exception_ptr)>;

    explicit ErrorReporter(Handler handler) : m_handler(std::move(handler)) {}
    void Report(std::exception_ptr error) const { m_handler(std::move(error)); }

private:
    Handler m_handler;
};

// Work that runs beside its owner: nobody awaits it, and it ends with the scope. Errors are reported; a cancellation
// is silent.
class TaskScope {
public:
    explicit TaskScope(const ErrorReporter& errors) : m_errors(errors) {}
    TaskScope(const TaskScope&) = delete;
    TaskScope& operator=(const TaskScope&) = delete;
    ~TaskScope() { EndAll(); }

    void Run(Task<> task);

    // Calls `work` with `arguments` and runs the task that it returns. The function object and the arguments are kept
    // until the work is done, so a lambda may capture what it needs.
    template <class Work, class... Arguments>
        requires std::is_invocable_v<Work&, Arguments&...>
    void Run(Work work, Arguments... arguments) {
        Run(Keep(std::move(work), std::move(arguments)...));
    }

    void EndAll();
    bool IsIdle() const { return m_running.empty(); }

private:
    struct Entry {
        TaskScope* scope;
        Task<> task;
        std::list<Entry>::iterator self;
    };

    template <class Work, class... Arguments>
    static Task<> Keep(Work work, Arguments... arguments) {
        co_await work(arguments...);
    }
    static void OnDone(void* entry);

    const ErrorReporter& m_errors;
    std::list<Entry> m_running;
};

}
