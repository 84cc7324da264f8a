#include "Modules/Boot/BootstrapService.h"

#include <cmath>

namespace Velmora::Boot {

using Engine::CancellationToken;
using Engine::Task;
using Logging::LogLevel;

static constexpr std::string_view LogTag = "[BootstrapService]";

class BootstrapService::Stopwatch {
public:
    explicit Stopwatch(const Engine::Frame& frame) : m_clock(frame.Clock()) {}
    int64_t Milliseconds() const { return std::llround((m_clock.Seconds() - m_start) * 1000); }

private:
    const Engine::Clock& m_clock;
    double m_start = m_clock.Seconds();
};

BootstrapService::BootstrapService(std::vector<IPreBootStep*> preBootSteps, std::vector<IBootStep*> bootSteps,
                                   std::vector<IPostBootStep*> postBootSteps, BootstrapSettings settings,
                                   Engine::Frame& frame, Logging::IGlobalLogger& logger)
    : m_preBootSteps(std::move(preBootSteps)), m_bootSteps(std::move(bootSteps)), m_postBootSteps(std::move(postBootSteps)),
      m_settings(settings), m_frame(frame), m_logger(logger) {}

static bool EndsTheStart(InitializeResult result) {
    return result == InitializeResult::Canceled || result == InitializeResult::CriticalError;
}

Task<InitializeResult> BootstrapService::InitializeAsync(CancellationToken token) {
    const auto before = co_await StartInitSteps({m_preBootSteps.begin(), m_preBootSteps.end()}, token);
    if (EndsTheStart(before)) co_return before;
    const auto boot = co_await StartBoot(token);
    if (EndsTheStart(boot)) co_return boot;
    const auto after = co_await StartInitSteps({m_postBootSteps.begin(), m_postBootSteps.end()}, token);
    if (EndsTheStart(after)) co_return after;
    co_return boot == InitializeResult::Success ? boot : InitializeResult::InternalError;
}

Task<InitializeResult> BootstrapService::StartInitSteps(std::vector<IInitStep*> steps, CancellationToken token) {
    auto result = InitializeResult::Success;
    for (IInitStep* step : steps) {
        const Stopwatch time(m_frame);
        LogStepStart(step->StepName());
        try {
            token.ThrowIfCancelled();
            result = co_await step->InitializeAsync(token);
        } catch (const Engine::Cancelled&) {
            LogBootResult(step->StepName(), InitializeResult::Canceled, time);
            co_return InitializeResult::Canceled;
        } catch (const std::exception& error) {
            m_logger.Error("{0} Boot step {1} completed with critical error {2}", LogTag, step->StepName(), error.what());
            co_return InitializeResult::CriticalError;
        }
        LogStepEnd(step->StepName(), result, time);
        if (result == InitializeResult::CriticalError) co_return result;
    }
    co_return result;
}

Task<InitializeResult> BootstrapService::StartBoot(CancellationToken token) {
    const Stopwatch bootTime(m_frame);
    std::string_view stepName;
    for (IBootStep* step : m_bootSteps) {
        const Stopwatch stepTime(m_frame);
        stepName = step->StepName();
        if (token.IsCancelled()) {
            LogBootResult(stepName, InitializeResult::Canceled, bootTime);
            co_return InitializeResult::Canceled;
        }
        LogStepStart(stepName);
        const auto result = co_await ExecuteStepAsync(*step, token);
        LogStepEnd(stepName, result, stepTime);
        if (result == InitializeResult::Success) continue;
        if (result == InitializeResult::InternalError && step->IsSkippable()) {
            m_logger.Warning("{0} Boot step {1} completed with internal error. Skipping", LogTag, stepName);
            continue;
        }
        LogBootResult(stepName, result, bootTime);
        co_return result;
    }
    LogBootResult(stepName, InitializeResult::Success, bootTime);
    co_return InitializeResult::Success;
}

// In seconds: 0.001, 0.002, 0.004 and so on. The player is waiting, and a longer delay rarely helps.
double BootstrapService::RetryDelaySeconds(int attempt) const {
    return std::min(std::ldexp(0.001, attempt), static_cast<double>(m_settings.maxDelaySeconds));
}

Task<InitializeResult> BootstrapService::ExecuteStepAsync(IBootStep& step, CancellationToken token) {
    auto result = InitializeResult::None;
    try {
        for (int attempt = 0; attempt < m_settings.maxRetryCount; ++attempt) {
            result = co_await step.InitializeAsync(token);
            if (result != InitializeResult::InternalError) break;
            m_logger.Warning("{0} Boot step {1} completed with internal error", LogTag, step.StepName());
            if (!step.IsAvailableRetry()) {
                m_logger.Warning("{0} Boot step {1} is not available for retry", LogTag, step.StepName());
                break;
            }
            m_logger.Warning("{0} Attempt {1}", LogTag, attempt);
            co_await m_frame.Seconds(RetryDelaySeconds(attempt), token);
        }
        co_return result;
    } catch (const Engine::Cancelled&) {
        m_logger.Warning("{0} Boot step loading was canceled on step {1}", LogTag, step.StepName());
        co_return InitializeResult::Canceled;
    } catch (const std::exception& error) {
        m_logger.Error("{0} Boot step {1} completed with critical error {2}", LogTag, step.StepName(), error.what());
        co_return InitializeResult::CriticalError;
    }
}

void BootstrapService::LogStepStart(std::string_view stepName) {
    m_logger.Information("{0} Boot start initialize step : {1}", LogTag, stepName);
}

void BootstrapService::LogStepEnd(std::string_view stepName, InitializeResult result, const Stopwatch& time) {
    m_logger.Information("{0} Boot complete initialize step : {1}", LogTag, stepName);
    m_logger.Information(" - result {0}", result);
    m_logger.Information(" - time {0}ms", time.Milliseconds());
}

void BootstrapService::LogBootResult(std::string_view lastStepName, InitializeResult result, const Stopwatch& time) {
    if (result == InitializeResult::None) {
        m_logger.Error("{0} Boot initializing ended with step {1}. Not defined result", LogTag, lastStepName);
        return;
    }
    const bool isGood = result == InitializeResult::Success || result == InitializeResult::Canceled;
    const LogLevel level = isGood ? LogLevel::Information : LogLevel::Error;
    m_logger.Log(level, {}, "{0} Boot initializing ended with step {1}", LogTag, lastStepName);
    m_logger.Log(level, {}, " - result {0}", result);
    m_logger.Log(level, {}, " - time {0}ms", time.Milliseconds());
}

}
