#pragma once

#include <map>

#include "Engine/Tasks/TaskScope.h"
#include "Engine/Tasks/TaskSource.h"

namespace Engine {

// Operations of which at most one runs for a key: whoever asks meanwhile shares its outcome. The work belongs to this
// object; a caller who leaves does not stop it, and one who still waits when this object goes is cancelled.
template <class Key, class T = void>
class SharedTasks {
public:
    explicit SharedTasks(const ErrorReporter& errors) : m_scope(errors) {}

    bool IsRunning(const Key& key) const { return m_running.contains(key); }

    // Joins the operation that runs for `key`, or calls `start` for a new one, and gives its result. `token` ends this
    // caller's wait only.
    template <class Start>
    Task<T> StartOrJoin(Key key, Start start, CancellationToken token = {}) {
        token.ThrowIfCancelled();
        auto outcome = Outcome(std::move(key), std::move(start), std::move(token));
        co_return co_await std::move(outcome);
    }

private:
    // The callers hold no source themselves, or they would keep it from ending.
    template <class Start>
    auto Outcome(Key key, Start start, CancellationToken token) {
        if (const auto found = m_running.find(key); found != m_running.end()) return found->second.Wait(std::move(token));
        const TaskSource<T> source;
        m_running.emplace(key, source);
        m_scope.Run(Operate(std::move(key), source, std::move(start)));
        return source.Wait(std::move(token));
    }

    template <class Start>
    Task<> Operate(Key key, TaskSource<T> source, Start start) {
        Task<T> task = start();
        co_await task.Settled();
        // Forgotten before anybody hears of the outcome: whoever asks from then on starts anew.
        m_running.erase(key);
        source.SetOutcome(task);
    }

    std::map<Key, TaskSource<T>> m_running;
    TaskScope m_scope;
};

}
