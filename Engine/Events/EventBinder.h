#pragma once

#include <algorithm>
#include <list>
#include <string>

#include "Engine/Composition/TypeKey.h"
#include "Engine/Events/Signal.h"
#include "Engine/Tasks/TaskScope.h"

namespace Engine {

// What an owner has to let go of in one call: its subscriptions, and whatever else it keeps until then. A window has one
// for as long as it is shown and one for as long as it exists.
class EventBinder {
public:
    EventBinder() = default;
    EventBinder(const EventBinder&) = delete;
    EventBinder& operator=(const EventBinder&) = delete;
    ~EventBinder() { Dispose(); }

    // Calls `handler` whenever `signal` fires. Binding the same handler to the same signal once more changes nothing.
    template <class... Arguments, class Handler>
    void Bind(Signal<Arguments...>& signal, Handler handler) {
        const std::string key = KeyFor(&signal, handler);
        if (!IsBound(key)) Keep(key, signal.Subscribe(std::move(handler)));
    }

    // The same for work that waits. While it is under way the signal starts no second run. A run goes on when the binding
    // ends, but not beyond the binder; its errors go to `errors`.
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

    // Keeps anything that is let go by destroying it.
    template <class T>
    void Bind(T disposable) {
        Keep({}, std::move(disposable));
    }

    // Whether no handler that waits is under way.
    bool IsIdle() const { return std::ranges::all_of(m_runs, &TaskScope::IsIdle); }

    // Lets go of everything, in the order in which it was bound. More can be bound afterwards.
    void Dispose();

private:
    struct Binding {
        std::string key;
        std::shared_ptr<void> held;
        // What is held, if that is a handler's place in a signal.
        const Subscription* subscription = nullptr;
    };

    // Handlers are the same when they run the same code with the same captures. That is known of those which capture
    // nothing but pointers and numbers; any other is taken for a new one, and has no key.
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

    // A signal that is gone or was cleared counts no more: another one may stand at its address.
    bool IsBound(const std::string& key) const;

    template <class T>
    void Keep(std::string key, T toHold) {
        const auto held = std::make_shared<T>(std::move(toHold));
        Binding& binding = m_bindings.emplace_back(std::move(key), held);
        if constexpr (std::is_same_v<T, Subscription>) binding.subscription = held.get();
    }

    std::vector<Binding> m_bindings;
    // One for each handler that waits.
    std::list<TaskScope> m_runs;
};

}
