/*
 * Gives a controller event handlers that live as long as its flow. Bind turns each event into an
 * action and passes it to Post, which runs the actions in order. The first handler that throws
 * ends this: the queue takes no more actions, and the controller fails through
 * FailSelfOnException.
 */
#pragma once

#include <deque>

#include "Engine/Events/EventBinder.h"
#include "Modules/Controllers/ControllerBase.h"

namespace Velmora::Controllers {

// Handlers run immediately, but one at a time: an event that fires inside a handler is queued until the handler has
// returned.
class ControllerEventsBinder {
public:
    explicit ControllerEventsBinder(std::function<void(std::exception_ptr)> onFailure)
        : m_queue(std::make_shared<Queue>(std::move(onFailure))) {}

    template <class... Arguments, class Handler>
    void Bind(Engine::Signal<Arguments...>& signal, Handler handler) {
        m_binder.Bind(signal, [queue = m_queue.get(), handler](const std::decay_t<Arguments>&... arguments) {
            // The shared pointer keeps the queue alive if a handler destroys the controller. The
            // arguments are copied, because a queued action can run after the signal's caller has
            // returned.
            Post(queue->shared_from_this(), [handler, arguments...]() mutable { handler(arguments...); });
        });
    }

    void Dispose() { m_binder.Dispose(); }

private:
    struct Queue : std::enable_shared_from_this<Queue> {
        explicit Queue(std::function<void(std::exception_ptr)> failed) : onFailure(std::move(failed)) {}
        std::function<void(std::exception_ptr)> onFailure;
        std::deque<std::function<void()>> actions;
        bool isRunning = false;
        bool hasFailed = false;
    };
    static void Post(std::shared_ptr<Queue> queue, std::function<void()> action);

    std::shared_ptr<Queue> m_queue;
    // Declared after m_queue and so destroyed before it, because the bound handlers hold a plain
    // pointer to the queue.
    Engine::EventBinder m_binder;
};

template <class TContext = EmptyContext, class TResult = ControllerEmptyResult>
class GameControllerBase : public ControllerBase<TContext, TResult> {
public:
    Engine::Task<TResult> AsyncFlow(TContext context, Engine::CancellationToken flowToken) final {
        // Unbinds on return, on an exception and when the coroutine is destroyed, so handlers are
        // no longer bound when a normally ended run reaches OnStop.
        const Engine::DisposableAction unbind([this] { EventsBinder.Dispose(); });
        co_return co_await GameAsyncFlow(std::move(context), std::move(flowToken));
    }

protected:
    // Must end when `flowToken` is cancelled.
    virtual Engine::Task<TResult> GameAsyncFlow(TContext context, Engine::CancellationToken flowToken) = 0;

    ControllerEventsBinder EventsBinder{[this](std::exception_ptr error) { this->FailSelfOnException(std::move(error)); }};
};

}
