#pragma once

#include "Engine/Composition/Container.h"
#include "Engine/Events/Signal.h"
#include "Engine/Frame/Frame.h"
#include "Engine/Tasks/TaskScope.h"

namespace Engine {

class ServiceShutdown : public Activity {
public:
    Signal<> Stopping;

    void Stop() override { Stopping.Fire(); }
};

// The background tasks of a service. A task may also use other services, and the container may destroy those first. So
// the tasks of all services end before any service is destroyed.
class ServiceTasks : public TaskScope {
public:
    explicit ServiceTasks(Container& services) : TaskScope(services.Get<Frame>().Errors()) {
        if (auto* end = services.Try<ServiceShutdown>()) m_shutdown = end->Stopping.Subscribe([this] { EndAll(); });
    }

private:
    Subscription m_shutdown;
};

}
