#pragma once

#include <exception>
#include <functional>
#include <memory>
#include <vector>

namespace Engine {

namespace Detail {

// The handlers of a signal, shared with its subscriptions. They stay in memory if the signal is destroyed while it
// fires.
struct SignalHandlers {
    struct Handler {
        virtual ~Handler() = default;
        bool subscribed = true;
    };

    std::vector<std::shared_ptr<Handler>> handlers;
    int firing = 0;
    bool needsSweep = false;

    void Remove(Handler& handler);
    void Sweep();
};

}

// Once this object is destroyed, the handler is never called again, not even by a `Fire` that is still running.
class [[nodiscard]] Subscription {
public:
    Subscription() = default;
    Subscription(std::weak_ptr<Detail::SignalHandlers> handlers, std::weak_ptr<Detail::SignalHandlers::Handler> handler)
        : m_handlers(std::move(handlers)), m_handler(std::move(handler)) {}
    Subscription(Subscription&&) noexcept = default;
    Subscription& operator=(Subscription&& other) noexcept;
    ~Subscription() { End(); }

    void End();

    bool IsActive() const;

private:
    std::weak_ptr<Detail::SignalHandlers> m_handlers;
    std::weak_ptr<Detail::SignalHandlers::Handler> m_handler;
};

// Handlers are called in the order in which they subscribed. A handler that subscribes while the signal fires is first
// called the next time.
template <class... Arguments>
class Signal {
public:
    Signal() = default;
    Signal(const Signal&) = delete;
    Signal& operator=(const Signal&) = delete;

    Subscription Subscribe(std::function<void(Arguments...)> handler) {
        if (!handler) return {};
        auto entry = std::make_shared<Handler>();
        entry->call = std::move(handler);
        m_handlers->handlers.push_back(entry);
        return {m_handlers, entry};
    }

    // If a handler throws, the remaining ones are skipped and the caller gets the exception.
    void Fire(Arguments... arguments) {
        CallEach([&](Handler& handler) { handler.call(arguments...); });
    }

    template <class OnError>
    void FireToAll(OnError onError, Arguments... arguments) {
        CallEach([&](Handler& handler) {
            try {
                handler.call(arguments...);
            } catch (...) {
                onError(std::current_exception());
            }
        });
    }

    bool IsFiring() const { return m_handlers->firing > 0; }

    void Clear() {
        for (auto& handler : m_handlers->handlers) handler->subscribed = false;
        m_handlers->needsSweep = true;
        m_handlers->Sweep();
    }

    // One `Unblock` undoes any number of blocks.
    Signal& Block() {
        m_enabled = false;
        return *this;
    }
    Signal& Unblock() {
        m_enabled = true;
        return *this;
    }

private:
    struct Handler : Detail::SignalHandlers::Handler {
        std::function<void(Arguments...)> call;
    };

    struct Firing {
        explicit Firing(std::shared_ptr<Detail::SignalHandlers> handlers) : shared(std::move(handlers)) { ++shared->firing; }
        ~Firing() {
            --shared->firing;
            shared->Sweep();
        }
        std::shared_ptr<Detail::SignalHandlers> shared;
    };

    template <class Call>
    void CallEach(Call call) {
        if (!m_enabled || m_handlers->handlers.empty()) return;
        Firing firing(m_handlers);
        auto& handlers = firing.shared->handlers;
        for (size_t i = 0, count = handlers.size(); i < count; ++i) {
            auto& handler = static_cast<Handler&>(*handlers[i]);
            if (handler.subscribed) call(handler);
        }
    }

    std::shared_ptr<Detail::SignalHandlers> m_handlers = std::make_shared<Detail::SignalHandlers>();
    bool m_enabled = true;
};

}
