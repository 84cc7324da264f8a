/*
 * Runs a controller from its creation to its stop. RunAsync creates the controller in its own
 * scope or in the given one, lets Begin attach the run state, waits for the flow, and passes the
 * flow's error to End. Diagnostics are optional and only observe the run.
 */
#pragma once

#include "Engine/Events/DisposableAction.h"
#include "Engine/Frame/Frame.h"
#include "Modules/Controllers/ControllerBlueprint.h"
#include "Modules/Controllers/ControllerRun.h"

namespace Velmora::Controllers {

class ControllerRunner {
public:
    explicit ControllerRunner(Engine::Frame& frame) : m_frame(frame) {}

    // If the run is cancelled, the result can be a default value, so callers should check their token.
    template <class Controller>
    Engine::Task<typename Controller::Result> RunAsync(Engine::Container& scope, ControllerBlueprint<Controller> blueprint,
                                                       Engine::CancellationToken token) {
        // The null node makes this run a root in the diagnostics tree.
        return RunAsync(scope, std::move(blueprint), nullptr, std::move(token));
    }

    template <class Controller>
    Engine::Task<typename Controller::Result> RunAsync(Engine::Container& scope, ControllerBlueprint<Controller> blueprint,
                                                       std::shared_ptr<DiagnosticNode> parentNode,
                                                       Engine::CancellationToken token) {
        // Declared before the controller, so that it is destroyed after it: the controller may
        // still use services from this scope while it is destroyed.
        std::optional<Engine::Container> ownScope;
        if (blueprint.m_install) blueprint.m_install(ownScope.emplace(&scope));

        const std::shared_ptr<Controller> controller = (ownScope ? *ownScope : scope).template Make<Controller>();
        const auto run = Begin(*controller, ownScope ? *ownScope : scope, Engine::KeyOf<Controller>(), blueprint.m_installer,
                               parentNode, token);
        // Runs however this coroutine ends, also when it is destroyed while it waits for the flow
        // or for End. It has to come after `controller`, which must still exist when StopNow is
        // called.
        const Engine::DisposableAction cutOff([this, &controller] { StopNow(*controller); });
        std::optional<typename Controller::Result> result;
        std::exception_ptr failure;
        try {
            result = co_await controller->AsyncFlow(std::move(blueprint.m_context), run->flow.Token());
        } catch (const Engine::Cancelled&) {
            // Cancelled is swallowed only if this run's own flow was cancelled. From a still
            // active flow, it is an error that the caller has to see.
            if (!run->flow.IsCancelled()) failure = std::current_exception();
        } catch (...) {
            failure = std::current_exception();
        }
        // Throws if the run has failed, so the next line is reached only after success or
        // cancellation. In the second case `result` is empty and a default value is returned.
        co_await End(*controller, failure);
        co_return result ? std::move(*result) : typename Controller::Result();
    }

    // The pointer is not owned. A run that started while it was null has no node, and its later
    // status reports are ignored.
    void SetDiagnostics(ControllerDiagnostics* diagnostics) { m_diagnostics = diagnostics; }

private:
    std::shared_ptr<ControllerRun> Begin(RunningController& controller, Engine::Container& scope, Engine::TypeKey type,
                                         Engine::TypeKey installer, const std::shared_ptr<DiagnosticNode>& parentNode,
                                         const Engine::CancellationToken& token);
    Engine::Task<> End(RunningController& controller, std::exception_ptr flowFailure);
    void StopNow(RunningController& controller);
    void ReportStatus(const ControllerRun& run, ControllerStatus status);

    Engine::Frame& m_frame;
    ControllerDiagnostics* m_diagnostics = nullptr;
};

}
