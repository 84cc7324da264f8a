#pragma once

#include <map>

#include "Engine/Tasks/TaskScope.h"
#include "Engine/Tasks/TaskSource.h"

namespace Engine {

// Runs at most one operation for each key at a time. Callers that ask for a key while its operation runs share the
// outcome. The operation goes on if a caller stops waiting. Destroying this object ends all operations and cancels the
// callers that wait for them.
template <class Key, class T = void>
class SharedTasks {
public:
    explicit SharedTasks(const ErrorReporter& errors) : m_scope(errors) {}

    bool IsRunning(const Key& key) const { return m_running.contains(key); }

    template <class Start>
    Task<T> StartOrJoin(Key key, Start start, CancellationToken token = {}) {
        token.ThrowIfCancelled();
        auto outcome = Outcome(std::move(key), std::move(start), std::move(token));
        co_return co_await std::move(outcome);
    }

private:
    // Separate from `StartOrJoin`, which must not hold a copy of the source while it waits. Destroying the last copy
    // cancels the wait. With its own copy, `StartOrJoin` would wait forever after this object was destroyed.
    template <class Start>
    auto Outcome(Key key, Start start, CancellationToken token) {
        if (const auto found = m_running.find(key); found != m_running.end()) return found->second.Wait(std::move(token));
        const TaskSource<T> source;
        m_running.emplace(key, source);
        m_scope.Run(RunOperation(std::move(key), source, std::move(start)));
        return source.Wait(std::move(token));
    }

    template <class Start>
    Task<> RunOperation(Key key, TaskSource<T> source, Start start) {
        Task<T> task = start();
        co_await task.Settled();
        // Removed before the outcome is set, because a caller that resumes may start a new operation for the same key.
        m_running.erase(key);
        source.SetOutcome(task);
    }

    std::map<Key, TaskSource<T>> m_running;
    TaskScope m_scope;
};

}
