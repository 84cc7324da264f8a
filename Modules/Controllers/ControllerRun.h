#pragma once

#include <exception>
#include <memory>

#include "Engine/Composition/Container.h"
#include "Engine/Tasks/TaskScope.h"
#include "Engine/Tasks/TaskSource.h"
#include "Modules/Controllers/ControllerDiagnostics.h"

namespace Velmora::Controllers {

class ControllerRunner;

struct ControllerRun {
    ControllerRunner& runner;
    Engine::Container& scope;
    std::shared_ptr<DiagnosticNode> diagnosticNode;

    Engine::CancellationSource flow;
    std::exception_ptr forgottenChildFailure;  // the first error that was passed to FailSelf
    bool hasStopped = false;

    int activeChildren = 0;
    Engine::TaskSource<> childrenDrained;

    void FailSelf(std::exception_ptr exception);
};

class RunningController {
public:
    virtual ~RunningController() = default;

protected:
    // Called once, after the flow and all children have ended, also after errors and cancellation.
    virtual void OnStop() {}

    // Cancels the flow's token. When the flow and all children have ended, the run fails with this error.
    void FailSelfOnException(std::exception_ptr exception) { m_run->FailSelf(std::move(exception)); }

    // Runs a child or another task beside the flow. If the task fails, this controller fails, too. The controller waits
    // for its children before it ends. Other tasks are stopped when the controller ends.
    template <class T>
    void RunInBackground(Engine::Task<T> task) {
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
