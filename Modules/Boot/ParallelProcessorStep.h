#pragma once

#include <vector>

#include "Engine/Composition/Container.h"
#include "Engine/Tasks/TaskScope.h"
#include "Modules/Boot/BootStep.h"
#include "Modules/Logging/ILogger.h"

namespace Velmora::Boot {

// Several steps at the same time, as one. Their results do not count; the first error ends the wait for all, and the
// others go on.
class ParallelProcessorStep : public IBootStep, public Engine::Activity {
public:
    ParallelProcessorStep(std::vector<IBootStep*> bootSteps, Logging::ILogger& logger, const Engine::ErrorReporter& errors);

    std::string_view StepName() const override { return "ParallelProcessorStep"; }
    bool IsAvailableRetry() const override { return false; }
    bool IsSkippable() const override { return true; }
    Engine::Task<InitializeResult> InitializeAsync(Engine::CancellationToken token) override;
    // Steps use services that are made after this one.
    void Stop() override { m_running.EndAll(); }

private:
    std::vector<IBootStep*> m_bootSteps;
    Logging::ILogger& m_logger;
    Engine::TaskScope m_running;
};

}
