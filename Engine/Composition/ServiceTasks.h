#pragma once

#include "Engine/Composition/Container.h"
#include "Engine/Events/Signal.h"
#include "Engine/Frame/Frame.h"
#include "Engine/Tasks/TaskScope.h"

namespace Engine {

// Ends the work of all services before the first of them goes.
class ServicesEnd : public Activity {
public:
    Signal<> Ending;

    void Stop() override { Ending.Fire(); }
};

// What a service does beside others: a TaskScope for whoever stands on ServiceUser. Its work may use services that were made
// after its owner, so it ends before any of them goes.
class ServiceTasks : public TaskScope {
public:
    explicit ServiceTasks(Container& services) : TaskScope(services.Get<Frame>().Errors()) {
        if (auto* end = services.Try<ServicesEnd>()) m_ending = end->Ending.Subscribe([this] { EndAll(); });
    }

private:
    Subscription m_ending;
};

}
