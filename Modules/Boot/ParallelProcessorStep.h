#pragma once

#include <vector>

#include "Engine/Composition/Container.h"
#include "Engine/Tasks/TaskScope.h"
#include "Modules/Boot/BootStep.h"
#include "Modules/Logging/ILogger.h"

namespace Velmora::Boot {

// Runs several steps at the same time and ignores their results. If a step throws, InitializeAsync returns
// InternalError at once, and the other steps continue in the background.
class ParallelProcessorStep : public IBootStep, public Engine::Activity {
public:
    ParallelProcessorStep(std::vector<IBootStep*> bootSteps, Logging::ILogger& logger, const Engine::ErrorReporter& errors);

    std::string_view StepName() const override { return "ParallelProcessorStep"; }
    bool IsAvailableRetry() const override { return false; }
    bool IsSkippable() const override { return true; }
    Engine::Task<InitializeResult> InitializeAsync(Engine::CancellationToken token) override;
    void Stop() override { m_running.EndAll(); }

private:
    std::vector<IBootStep*> m_bootSteps;
    Logging::ILogger& m_logger;
    Engine::TaskScope m_running;
};

}
