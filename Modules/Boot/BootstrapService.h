#pragma once

#include <vector>

#include "Engine/Frame/Frame.h"
#include "Modules/Boot/BootStep.h"
#include "Modules/Logging/ILogger.h"

namespace Velmora::Boot {

struct BootstrapSettings {
    int32_t maxDelaySeconds = 1;
    int32_t maxRetryCount = 3;
};

class BootstrapService {
public:
    BootstrapService(std::vector<IPreBootStep*> preBootSteps, std::vector<IBootStep*> bootSteps,
                     std::vector<IPostBootStep*> postBootSteps, BootstrapSettings settings, Engine::Frame& frame,
                     Logging::IGlobalLogger& logger);

    // If a boot step returns InternalError and cannot be skipped, the boot steps after it are left out, but the
    // post-boot steps still run. The result is then InternalError.
    Engine::Task<InitializeResult> InitializeAsync(Engine::CancellationToken token);

private:
    class Stopwatch;

    Engine::Task<InitializeResult> StartInitSteps(std::vector<IInitStep*> steps, Engine::CancellationToken token);
    Engine::Task<InitializeResult> StartBoot(Engine::CancellationToken token);
    Engine::Task<InitializeResult> ExecuteStepAsync(IBootStep& step, Engine::CancellationToken token);
    double RetryDelaySeconds(int attempt) const;

    void LogStepStart(std::string_view stepName);
    void LogStepEnd(std::string_view stepName, InitializeResult result, const Stopwatch& time);
    void LogBootResult(std::string_view lastStepName, InitializeResult result, const Stopwatch& time);

    std::vector<IPreBootStep*> m_preBootSteps;
    std::vector<IBootStep*> m_bootSteps;
    std::vector<IPostBootStep*> m_postBootSteps;
    BootstrapSettings m_settings;
    Engine::Frame& m_frame;
    Logging::IGlobalLogger& m_logger;
};

}
