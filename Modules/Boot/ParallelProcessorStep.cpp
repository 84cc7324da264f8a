#include "Modules/Boot/ParallelProcessorStep.h"

#include "Engine/Tasks/TaskSource.h"

namespace Velmora::Boot {

using Engine::CancellationToken;
using Engine::Task;
using Engine::TaskSource;

ParallelProcessorStep::ParallelProcessorStep(std::vector<IBootStep*> bootSteps, Logging::ILogger& logger,
                                             const Engine::ErrorReporter& errors)
    : m_bootSteps(std::move(bootSteps)), m_logger(logger), m_running(errors) {}

Task<InitializeResult> ParallelProcessorStep::InitializeAsync(CancellationToken token) {
    TaskSource<InitializeResult> result;
    const auto unfinished = std::make_shared<size_t>(m_bootSteps.size());
    if (m_bootSteps.empty()) result.SetValue(InitializeResult::Success);
    for (IBootStep* step : m_bootSteps) {
        m_logger.Debug("Start initialize parallel step: {0}", step->StepName());
        m_running.Run([step, token, result, unfinished]() mutable -> Task<> {
            try {
                co_await step->InitializeAsync(token);
            } catch (...) {
                result.SetValue(InitializeResult::InternalError);
                throw;
            }
            if (--*unfinished == 0) result.SetValue(InitializeResult::Success);
        });
    }
    co_return co_await result.Wait();
}

}
