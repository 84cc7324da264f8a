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
    // After a pause the application gets so much longer.
    double resumeGraceSeconds = 5;
    bool verbose = false;
    bool crashOnAnr = false;
};

// Watches from a thread of its own whether the application still answers: a time in which no frame has begun goes to the
// log, or ends the application where it hangs.
class AnrWatchdog {
public:
    AnrWatchdog(Engine::Frame& frame, Engine::Signal<const Engine::Drawing::WindowEvent&>& windowEvent,
                Logging::ILogger& logger);

    // Starts to watch, or goes on with other settings. False if that cannot be done.
    bool Start(const AnrWatchdogSettings& settings);
    void Stop();

    // Makes the application hang until that has been noticed.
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
