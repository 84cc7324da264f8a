#pragma once

#include <exception>
#include <memory>

#include "Engine/Composition/Container.h"
#include "Engine/Tasks/TaskScope.h"
#include "Engine/Tasks/TaskSource.h"
#include "Modules/Controllers/ControllerDiagnostics.h"

namespace Velmora::Controllers {

class ControllerRunner;

// One run of a controller: what its flow, its children and the runner know of each other.
struct ControllerRun {
    ControllerRunner& runner;
    Engine::Container& scope;
    std::shared_ptr<DiagnosticNode> diagnosticNode;

    // Cancelled when the flow has ended, when a forgotten child has failed, or with the caller's token.
    Engine::CancellationSource flow;
    std::exception_ptr forgottenChildFailure;
    bool hasStopped = false;

    int activeChildren = 0;
    Engine::TaskSource<> childrenDrained;

    void FailSelf(std::exception_ptr exception);
};

// What all controllers have in common, whatever their context and result.
class RunningController {
public:
    virtual ~RunningController() = default;

protected:
    // Called once, after the flow and all children have ended, whatever ended them.
    virtual void OnStop() {}

    // Ends this controller with a failure. The first one counts.
    void FailSelfOnException(std::exception_ptr exception) { m_run->FailSelf(std::move(exception)); }

    // Lets a child, or other work, go on beside the flow. If it fails, so does this controller.
    template <class T>
    void Forget(Engine::Task<T> task) {
        m_beside->Run(FailWith(m_run, std::move(task)));
    }

    std::shared_ptr<ControllerRun> m_run;
    std::optional<Engine::TaskScope> m_beside;

private:
    friend class ControllerRunner;

    template <class T>
    static Engine::Task<> FailWith(std::shared_ptr<ControllerRun> run, Engine::Task<T> task) {
        try {
            co_await task;
        } catch (...) {
            run->FailSelf(std::current_exception());
        }
    }
};

}
