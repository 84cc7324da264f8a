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

// Tells the application's services that it was paused, lost the focus, or got either back. One event is told completely
// before the next, and one level of listeners is done before the next begins; those of a level run side by side. A listener
// that fails is logged and disturbs nobody else.
class ApplicationEventsInvoker {
public:
    ApplicationEventsInvoker(Engine::Signal<const Engine::Drawing::WindowEvent&>& windowEvent, Logging::ILogger& logger,
                             const Engine::ErrorReporter& errors);

    // The listener is called for as long as the subscription is kept, from the next event on. What it does then ends with
    // the subscription as well.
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
