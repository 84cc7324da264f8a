#include "Modules/Watchdog/AnrWatchdog.h"

#include <cstdlib>
#include <system_error>

namespace Velmora::Watchdog {

using Seconds = std::chrono::duration<double>;

AnrWatchdog::AnrWatchdog(Engine::Frame& frame, Engine::Signal<const Engine::Drawing::WindowEvent&>& windowEvent,
                         Logging::ILogger& logger)
    : m_logger(logger), m_eachFrame(frame.OnPhase(Engine::FramePhase::EarlyUpdate, [this] { ++m_frames; })),
      m_windowEvents(windowEvent.Subscribe([this](const Engine::Drawing::WindowEvent& event) {
          if (const auto* pause = std::get_if<Engine::Drawing::PauseEvent>(&event)) m_isPaused = pause->isPaused;
      })) {}

bool AnrWatchdog::Start(const AnrWatchdogSettings& settings) {
    Stop();
    if (!(settings.timeoutSeconds > 0)) {
        m_logger.Error("Failed to start with lifecycle");
        return false;
    }
    try {
        m_watching = std::jthread([this, settings](const std::stop_token& stop) { Watch(stop, settings); });
    } catch (const std::system_error& error) {
        m_logger.Error(error, "Failed to start with lifecycle");
        return false;
    }
    return true;
}

void AnrWatchdog::Stop() { m_watching = {}; }

void AnrWatchdog::TriggerAnrTest() {
    if (!m_watching.joinable()) {
        m_logger.Error("AnrWatchdog is not started.");
        return;
    }
    const int hangsBefore = m_hangs;
    ++m_frames;
    while (m_hangs == hangsBefore && !m_isPaused) std::this_thread::sleep_for(std::chrono::milliseconds(1));
}

void AnrWatchdog::Watch(const std::stop_token& stop, AnrWatchdogSettings settings) {
    std::unique_lock lock(m_mutex);
    int64_t framesBefore = m_frames;
    bool wasPaused = false;
    bool isHanging = false;
    while (true) {
        const Seconds interval(settings.timeoutSeconds + (wasPaused ? settings.resumeGraceSeconds : 0));
        m_stopped.wait_for(lock, stop, interval, [] { return false; });
        if (stop.stop_requested()) return;

        const int64_t frames = m_frames;
        if (settings.verbose) m_logger.Information("{0} frames since the last check", frames - framesBefore);
        wasPaused = m_isPaused;
        const bool wasHanging = std::exchange(isHanging, frames == framesBefore && !wasPaused);
        framesBefore = frames;
        if (!isHanging || wasHanging) continue;
        m_logger.Error("The application has not responded for {0} seconds", interval.count());
        if (settings.crashOnAnr) std::abort();
        ++m_hangs;
    }
}

}
