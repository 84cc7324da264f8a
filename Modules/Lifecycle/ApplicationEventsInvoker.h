#pragma once

#include <array>
#include <memory>
#include <string_view>

#include "Engine/Composition/TypeKey.h"
#include "Engine/Drawing/WindowEvent.h"
#include "Engine/Events/Signal.h"
#include "Engine/Tasks/Channel.h"
#include "Engine/Tasks/TaskScope.h"
#include "Modules/Lifecycle/IApplicationEventsListener.h"
#include "Modules/Logging/ILogger.h"

namespace Velmora::Lifecycle {

enum class ListenerPriorityLevel : int32_t { High, Normal, Low };

// Notifies services when the application is paused or resumed, and when it loses or regains the focus. All listeners of
// one priority level finish before the next level begins; listeners of the same level run at the same time.
class ApplicationEventsInvoker {
public:
    ApplicationEventsInvoker(Engine::Signal<const Engine::Drawing::WindowEvent&>& windowEvent, Logging::ILogger& logger,
                             const Engine::ErrorReporter& errors);

    // The listener is called from the next event on, as long as the subscription exists. When the subscription ends, a
    // handler that is still running is cancelled.
    template <class Listener>
    Engine::Subscription AddListener(Listener& listener, ListenerPriorityLevel level) {
        return AddListener(listener, Engine::KeyOf<Listener>()->name, level);
    }

private:
    enum class LifecycleEvent : int32_t { Focus, Pause };
    struct Delivery;

    Engine::Subscription AddListener(IApplicationEventsListener& listener, std::string_view name,
                                     ListenerPriorityLevel level);
    Engine::Task<> Dispatch();
    Engine::Task<> Call(IApplicationEventsListener& listener, std::string_view name, LifecycleEvent event, bool state,
                        Engine::TaskSource<> ended);

    Logging::ILogger& m_logger;
    const Engine::ErrorReporter& m_errors;

    std::array<Engine::Signal<Delivery&>, 3> m_levels;
    int m_eventNumber = 0;
    Engine::Channel<std::pair<LifecycleEvent, bool>> m_pendingEvents;
    Engine::TaskScope m_dispatching;
    Engine::Subscription m_windowEvents;
};

}
