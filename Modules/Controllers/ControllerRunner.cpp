/*
 * Holds the parts of a controller run that do not depend on the controller's type. Begin creates
 * the shared run state, End waits for the children and settles the outcome, and StopNow is the
 * short way out when End could not finish. FailSelf can be called in between and makes the flow
 * end early. The flag hasStopped joins these paths, so that OnStop runs only once.
 */
#include "Modules/Controllers/ControllerRunner.h"

namespace Velmora::Controllers {

void ControllerRun::FailSelf(std::exception_ptr exception) {
    if (hasStopped) return;
    try {
        std::rethrow_exception(exception);
    } catch (const Engine::Cancelled&) {
        // After the flow's token is cancelled, a Cancelled error is only the expected result of
        // that. Before, it counts as a failure like any other error.
        if (flow.IsCancelled()) return;
    } catch (...) {
    }
    if (!forgottenChildFailure) forgottenChildFailure = std::move(exception);
    flow.Cancel();
}

std::shared_ptr<ControllerRun> ControllerRunner::Begin(RunningController& controller, Engine::Container& scope,
                                                       Engine::TypeKey type, Engine::TypeKey installer,
                                                       const std::shared_ptr<DiagnosticNode>& parentNode,
                                                       const Engine::CancellationToken& token) {
    const auto scopeName = installer ? installer->name : std::string_view();
    auto node = m_diagnostics ? m_diagnostics->ReportStarted(type->name, scopeName, parentNode) : nullptr;
    auto run = std::make_shared<ControllerRun>(*this, scope, std::move(node), Engine::CancellationSource::Linked({token}));
    controller.m_run = run;
    controller.m_beside.emplace(m_frame.Errors());
    return run;
}

Engine::Task<> ControllerRunner::End(RunningController& controller, std::exception_ptr flowFailure) {
    ControllerRun& run = *controller.m_run;
    // Also needed after a normal end: children that were started with the flow's token would
    // otherwise keep the loop below waiting.
    run.flow.Cancel();
    ReportStatus(run, ControllerStatus::Exiting);
    while (run.activeChildren > 0) {
        // The old source may already hold a value from an earlier moment without children. A new
        // one waits for the next time the count falls to 0.
        run.childrenDrained = Engine::TaskSource<>();
        co_await run.childrenDrained.Wait();
        // One more frame lets RunInBackground receive the error of the last child. Otherwise, that error would be lost.
        co_await m_frame.Next();
    }

    std::exception_ptr stopFailure;
    // Set before OnStop, so that a FailSelf call from there is ignored and StopNow does not call
    // OnStop again.
    run.hasStopped = true;
    try {
        controller.OnStop();
    } catch (...) {
        stopFailure = std::current_exception();
    }

    std::exception_ptr failure;
    // The order decides which error the caller gets. If both the flow and OnStop throw, the flow's
    // error is rethrown and the one from OnStop is only reported.
    for (const auto& candidate : {flowFailure, run.forgottenChildFailure, stopFailure}) {
        if (!failure) {
            failure = candidate;
        } else if (candidate) {
            m_frame.Errors().Report(candidate);
        }
    }
    ReportStatus(run, failure ? ControllerStatus::Failed : ControllerStatus::Stopped);
    if (failure) std::rethrow_exception(failure);
}

// Stops a run that is destroyed before it has ended, for example together with the application state that started it.
void ControllerRunner::StopNow(RunningController& controller) {
    ControllerRun& run = *controller.m_run;
    // RunAsync also gets here after a normal end, where there is nothing left to do.
    if (std::exchange(run.hasStopped, true)) return;
    controller.m_beside->EndAll();
    m_frame.Errors().Guard([&] { controller.OnStop(); });
    ReportStatus(run, ControllerStatus::Stopped);
}

void ControllerRunner::ReportStatus(const ControllerRun& run, ControllerStatus status) {
    if (m_diagnostics) m_diagnostics->ReportStatus(run.diagnosticNode, status);
}

}
