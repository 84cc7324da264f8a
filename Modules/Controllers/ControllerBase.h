#pragma once

#include "Engine/Events/DisposableAction.h"
#include "Modules/Controllers/ControllerRunner.h"

namespace Velmora::Controllers {

struct EmptyContext {};
struct ControllerEmptyResult {};

// Runs one part of the application, such as a menu, as a coroutine, which is called its flow. Each run creates a new
// controller.
template <class TContext = EmptyContext, class TResult = ControllerEmptyResult>
class ControllerBase : public RunningController {
public:
    using Context = TContext;
    using Result = TResult;

    // `flowToken` is cancelled when this function has ended, when the caller cancels the run, and when the controller
    // fails because of FailSelfOnException or RunInBackground.
    virtual Engine::Task<TResult> AsyncFlow(TContext context, Engine::CancellationToken flowToken) = 0;

protected:
    // The child continues even if the caller no longer waits. It ends early only if `token` is cancelled or this
    // controller is destroyed. This controller waits for the child before it ends.
    template <class Child>
    Engine::Task<typename Child::Result> StartAndWaitResult(ControllerBlueprint<Child> blueprint,
                                                            Engine::CancellationToken token) {
        return m_beside->Join(RunChild(m_run, std::move(blueprint), std::move(token)));
    }

private:
    template <class Child>
    static Engine::Task<typename Child::Result> RunChild(std::shared_ptr<ControllerRun> run,
                                                         ControllerBlueprint<Child> blueprint,
                                                         Engine::CancellationToken token) {
        ++run->activeChildren;
        const Engine::DisposableAction ended([&run] {
            if (--run->activeChildren == 0) run->childrenDrained.SetValue();
        });
        co_return co_await run->runner.RunAsync(run->scope, std::move(blueprint), run->diagnosticNode, std::move(token));
    }
};

}
