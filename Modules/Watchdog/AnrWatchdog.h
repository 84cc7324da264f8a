#pragma once

#include <atomic>
#include <condition_variable>
#include <mutex>
#include <thread>

#include "Engine/Drawing/WindowEvent.h"
#include "Engine/Frame/Frame.h"
#include "Modules/Logging/ILogger.h"

namespace Velmora::Watchdog {

struct AnrWatchdogSettings {
    double timeoutSeconds = 5;
    // The first check after a pause waits this much longer, because the application may need time to resume.
    double resumeGraceSeconds = 5;
    bool verbose = false;
    bool crashOnAnr = false;
};

// Notices when the application does not respond (ANR). It logs an error if no new frame has begun between two checks.
class AnrWatchdog {
public:
    AnrWatchdog(Engine::Frame& frame, Engine::Signal<const Engine::Drawing::WindowEvent&>& windowEvent,
                Logging::ILogger& logger);

    // Starts the checks, or restarts them with other settings. Returns false if that fails.
    bool Start(const AnrWatchdogSettings& settings);
    void Stop();

    // Simulates a hang. Call it on the main thread, which is then blocked until the watchdog has noticed the hang.
    void TriggerAnrTest();

private:
    void Watch(const std::stop_token& stop, AnrWatchdogSettings settings);

    Logging::ILogger& m_logger;
    std::atomic<int64_t> m_frames = 0;
    std::atomic<bool> m_isPaused = false;
    std::atomic<int> m_hangs = 0;
    Engine::Subscription m_eachFrame;
    Engine::Subscription m_windowEvents;

    std::mutex m_mutex;
    std::condition_variable_any m_stopped;
    std::jthread m_watching;
};

}
