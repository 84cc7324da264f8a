#pragma once

#include <algorithm>
#include <list>
#include <string>

#include "Engine/Composition/TypeKey.h"
#include "Engine/Events/Signal.h"
#include "Engine/Tasks/TaskScope.h"

namespace Engine {

// Holds subscriptions and other objects that are released together.
class EventBinder {
public:
    EventBinder() = default;
    EventBinder(const EventBinder&) = delete;
    EventBinder& operator=(const EventBinder&) = delete;
    ~EventBinder() { Dispose(); }

    // Binding the same lambda with the same captures to the same signal again changes nothing, if it captures only
    // pointers and integers.
    template <class... Arguments, class Handler>
    void Bind(Signal<Arguments...>& signal, Handler handler) {
        const std::string key = KeyFor(&signal, handler);
        if (!IsBound(key)) Keep(key, signal.Subscribe(std::move(handler)));
    }

    // The signal does not start the handler again while its task is running. The task goes on after `Dispose`, but ends
    // when this binder is destroyed.
    template <class... Arguments, class Handler>
        requires std::is_same_v<std::invoke_result_t<Handler&, std::decay_t<Arguments>&...>, Task<>>
    void Bind(Signal<Arguments...>& signal, Handler handler, const ErrorReporter& errors) {
        const std::string key = KeyFor(&signal, handler);
        if (IsBound(key)) return;
        auto& run = m_runs.emplace_back(errors);
        Keep(key, signal.Subscribe([&run, handler = std::move(handler)](const std::decay_t<Arguments>&... arguments) {
            if (run.IsIdle()) run.Run(handler, arguments...);
        }));
    }

    template <class T>
    void Bind(T disposable) {
        Keep({}, std::move(disposable));
    }

    bool IsIdle() const { return std::ranges::all_of(m_runs, &TaskScope::IsIdle); }
    // Ends the tasks of all handlers.
    void EndTasks() {
        for (TaskScope& run : m_runs) run.EndAll();
    }

    // Releases everything in the order in which it was bound. More can be bound afterwards.
    void Dispose();

private:
    struct Binding {
        std::string key;
        std::shared_ptr<void> held;
        const Subscription* subscription = nullptr;
    };

    // Captures can only be compared if they consist of pointers and integers. Any other handler has an empty key and
    // always counts as new.
    template <class Handler>
    static std::string KeyFor(const void* signal, const Handler& handler) {
        if constexpr (std::is_empty_v<Handler> || std::has_unique_object_representations_v<Handler>) {
            const void* identity[] = {signal, KeyOf<Handler>()};
            std::string key(reinterpret_cast<const char*>(identity), sizeof identity);
            if constexpr (!std::is_empty_v<Handler>) key.append(reinterpret_cast<const char*>(&handler), sizeof handler);
            return key;
        }
        return {};
    }

    // Whether a handler with this key is bound to a signal that still exists. The key contains the signal's address,
    // which a new signal may reuse.
    bool IsBound(const std::string& key) const;

    template <class T>
    void Keep(std::string key, T toHold) {
        const auto held = std::make_shared<T>(std::move(toHold));
        Binding& binding = m_bindings.emplace_back(std::move(key), held);
        if constexpr (std::is_same_v<T, Subscription>) binding.subscription = held.get();
    }

    std::vector<Binding> m_bindings;
    std::list<TaskScope> m_runs;
};

}
