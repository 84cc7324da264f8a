/*
 * Queues focus and pause events from the window and passes them to the listeners one event at a
 * time. The window handler only writes to the channel, so an event that arrives while listeners
 * are busy waits its turn. Dispatch reads the channel and fires one level after another; each
 * listener adds an entry to the Delivery and starts its own Call, and Dispatch waits for these
 * entries before it goes on.
 */
#include "Modules/Lifecycle/ApplicationEventsInvoker.h"

#include "Engine/Events/DisposableAction.h"

namespace Velmora::Lifecycle {

using Engine::Task;
using Engine::TaskSource;

Task<> IApplicationEventsListener::OnPause(bool) { co_return; }
Task<> IApplicationEventsListener::OnFocus(bool) { co_return; }

struct ApplicationEventsInvoker::Delivery {
    LifecycleEvent event;
    // The new `hasFocus` for a Focus event, `isPaused` for a Pause event.
    bool state;
    int eventNumber;
    // One for each listener, completed when the listener has handled the event.
    std::vector<TaskSource<>> calls;
};

ApplicationEventsInvoker::ApplicationEventsInvoker(Engine::Signal<const Engine::Drawing::WindowEvent&>& windowEvent,
                                                   Logging::ILogger& logger, const Engine::ErrorReporter& errors)
    : m_logger(logger), m_errors(errors), m_dispatching(errors) {
    m_dispatching.Run(Dispatch());
    m_windowEvents = windowEvent.Subscribe([this](const Engine::Drawing::WindowEvent& event) {
        if (const auto* focus = std::get_if<Engine::Drawing::FocusEvent>(&event)) {
            m_pendingEvents.Write({LifecycleEvent::Focus, focus->hasFocus});
        } else if (const auto* pause = std::get_if<Engine::Drawing::PauseEvent>(&event)) {
            m_pendingEvents.Write({LifecycleEvent::Pause, pause->isPaused});
        }
    });
}

Engine::Subscription ApplicationEventsInvoker::AddListener(IApplicationEventsListener& listener, std::string_view name,
                                                           ListenerPriorityLevel level) {
    auto running = std::make_shared<Engine::TaskScope>(m_errors);
    // A listener added while event 5 is being delivered skips that event, even if its level is
    // still to come, and starts with event 6. The handler owns `running`, so the tasks of a
    // listener last no longer than its subscription.
    return m_levels[static_cast<size_t>(level)].Subscribe(
        [this, &listener, name, running, lastMissed = m_eventNumber](Delivery& delivery) {
            if (delivery.eventNumber == lastMissed) return;
            running->Run(Call(listener, name, delivery.event, delivery.state, delivery.calls.emplace_back()));
        });
}

Task<> ApplicationEventsInvoker::Dispatch() {
    while (const auto pending = co_await m_pendingEvents.Read()) {
        ++m_eventNumber;
        for (auto& level : m_levels) {
            Delivery delivery{pending->first, pending->second, m_eventNumber};
            level.Fire(delivery);
            // The handlers have already started, so waiting for them in turn takes only as long as
            // the slowest one.
            for (const auto& call : delivery.calls) co_await call.Wait();
        }
    }
}

Task<> ApplicationEventsInvoker::Call(IApplicationEventsListener& listener, std::string_view name, LifecycleEvent event,
                                      bool state, TaskSource<> ended) {
    // Completes `ended` even if the listener is removed meanwhile.
    const Engine::DisposableAction end([&ended] { ended.SetValue(); });
    const bool isFocus = event == LifecycleEvent::Focus;
    // A listener that throws a std::exception doesn't hold up the others: the error is logged, and
    // `end` still completes the call.
    try {
        co_await (isFocus ? listener.OnFocus(state) : listener.OnPause(state));
    } catch (const std::exception& error) {
        m_logger.Error(error, "Listener {0} failed handling {1} lifecycle event", name, isFocus ? "Focus" : "Pause");
    }
}

}
