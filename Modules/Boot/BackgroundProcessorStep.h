#pragma once

#include <functional>
#include <vector>

#include "Engine/Composition/Container.h"
#include "Engine/Frame/Frame.h"
#include "Modules/Boot/BackgroundLoadingProvider.h"
#include "Modules/Boot/BootStep.h"
#include "Modules/Logging/ILogger.h"

namespace Velmora::Boot {

// Runs steps one after another and ignores their results. If a step throws, the steps after it are skipped. The
// application's start waits for the steps at most five seconds, and not at all if `canDoWithout` returns true.
// Unfinished steps continue in the background, so that a slow sign-in, for example, doesn't keep the player from
// playing.
class BackgroundProcessorStep : public IBootStep, public Engine::Activity {
public:
    BackgroundProcessorStep(BackgroundLoadingProvider& backgroundLoading, std::vector<IBootStep*> sequence,
                            Engine::Frame& frame, Logging::ILogger& logger, std::function<bool()> canDoWithout = {});

    std::string_view StepName() const override { return "BackgroundProcessorState"; }
    bool IsAvailableRetry() const override { return false; }
    bool IsSkippable() const override { return true; }
    Engine::Task<InitializeResult> InitializeAsync(Engine::CancellationToken token) override;
    void Stop() override { m_background.EndAll(); }

private:
    static constexpr double SyncWaitingTime = 5;

    Engine::Task<InitializeResult> WaitForSteps(Engine::CancellationToken token);
    Engine::Task<> InitializeSteps(Engine::CancellationToken token);
    Engine::Task<> WaitingTime(Engine::CancellationToken token);

    BackgroundLoadingProvider& m_backgroundLoading;
    std::vector<IBootStep*> m_sequence;
    Engine::Frame& m_frame;
    Logging::ILogger& m_logger;
    const std::function<bool()> m_canDoWithout;
    Engine::TaskScope m_background;
};

}
