#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Frame/Frame.h"
#include "Engine/Tasks/TaskScope.h"
#include "Modules/Logging/ILogger.h"

namespace Game::MainScreen {

// Runs the steps of a flow that must reach its end. An error goes to the log, and the flow continues with the next
// step.
class FlowSteps : Engine::ServiceUser {
public:
    explicit FlowSteps(Engine::Container& services) : ServiceUser(services), m_work(Get<Engine::Frame>().Errors()) {}

    template <class Step>
    Engine::Task<> RunAsync(std::string_view name, Step step) {
        try {
            co_await step();
        } catch (const std::exception& error) {
            Log(name, error);
        }
    }

    // For steps with windows and payments: the step continues even if the returned task is cancelled.
    template <class Step>
    Engine::Task<> RunToEndAsync(std::string_view name, Step step) {
        return m_work.Join(RunAsync(name, std::move(step)));
    }

    template <class Step>
    void Do(std::string_view name, Step step) {
        try {
            step();
        } catch (const std::exception& error) {
            Log(name, error);
        }
    }

private:
    void Log(std::string_view name, const std::exception& error) {
        Get<Velmora::Logging::IGlobalLogger>().Error("Main flow step failed: {0} - {1} exception", name, error.what());
    }

    Engine::TaskScope m_work;
};

}
