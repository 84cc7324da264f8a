#include "Modules/Boot/BackgroundProcessorStep.h"

#include "Engine/Tasks/Together.h"

namespace Velmora::Boot {

using Engine::CancellationToken;
using Engine::Task;

BackgroundProcessorStep::BackgroundProcessorStep(BackgroundLoadingProvider& backgroundLoading,
                                                 std::vector<IBootStep*> sequence, Engine::Frame& frame,
                                                 Logging::ILogger& logger, std::function<bool()> canDoWithout)
    : m_backgroundLoading(backgroundLoading), m_sequence(std::move(sequence)), m_frame(frame), m_logger(logger),
      m_canDoWithout(std::move(canDoWithout)), m_background(frame.Errors()) {}

Task<InitializeResult> BackgroundProcessorStep::InitializeAsync(CancellationToken token) {
    if (!m_canDoWithout || !m_canDoWithout()) co_return co_await WaitForSteps(std::move(token));
    m_backgroundLoading.SwitchStateToBackground();
    m_background.Run([this, token]() -> Task<> { co_await WaitForSteps(token); });
    co_return InitializeResult::Success;
}

Task<InitializeResult> BackgroundProcessorStep::WaitForSteps(CancellationToken token) {
    auto sequence = InitializeSteps(token);
    auto waitingTime = WaitingTime(token);
    const bool isOutOfTime = co_await Engine::FirstOf(sequence, waitingTime) == 1;
    m_backgroundLoading.SetDone(m_frame.Errors());
    if ((isOutOfTime ? waitingTime : sequence).Status() != Engine::TaskStatus::Succeeded) {
        if (const auto error = sequence.Error()) m_frame.Errors().Report(error);
        co_return InitializeResult::InternalError;
    }
    if (isOutOfTime) {
        m_logger.Debug("Waiting time for background steps finished. Some steps are still running in the background.");
        m_background.Run(std::move(sequence));
        m_backgroundLoading.SwitchStateToBackground();
    } else {
        m_logger.Debug("All background steps completed before waiting time.");
    }
    co_return InitializeResult::Success;
}

Task<> BackgroundProcessorStep::InitializeSteps(CancellationToken token) {
    for (IBootStep* step : m_sequence) {
        m_logger.Debug("Initialize background step: {0}", step->StepName());
        co_await step->InitializeAsync(token);
        m_logger.Debug("Background step initialized: {0}", step->StepName());
    }
}

Task<> BackgroundProcessorStep::WaitingTime(CancellationToken token) { co_await m_frame.Seconds(SyncWaitingTime, token); }

}
