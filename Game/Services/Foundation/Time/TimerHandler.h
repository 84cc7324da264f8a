#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "Engine/Frame/Frame.h"
#include "Game/Services/Foundation/Time/IServerTimeProvider.h"
#include "Modules/Lifecycle/ApplicationEventsInvoker.h"

namespace Game::Services::Time {

// How a timer handles several ticks that were due in the same frame.
enum class PeriodicCatchUpMode : uint8_t {
    None,  // calls the callback once
    Full,  // calls the callback for up to eight of the ticks, and skips the others
};

// Both callbacks are optional.
struct TimerInfo {
    double period = 1;  // seconds between two ticks
    // `late` is how many seconds ago the tick was due.
    std::function<void(double late)> periodicCallback;
    PeriodicCatchUpMode catchUpMode = PeriodicCatchUpMode::None;

    std::optional<double> timeRange;    // seconds until `endCallback` is called
    std::function<void()> endCallback;  // does not stop the periodic ticks
};

// Keep this object as long as the timer should run.
using Timer = std::shared_ptr<void>;

// Timers for countdowns that players see: offers, events, lives. They run in real time, independent of the speed of the
// game. A callback must read the remaining time from the server time, because ticks can be late.
class TimerHandler : public Velmora::Lifecycle::IApplicationEventsListener {
public:
    TimerHandler(Engine::Frame& frame, IServerTimeProvider& serverTime,
                 Velmora::Lifecycle::ApplicationEventsInvoker& events);

    [[nodiscard]] Timer AddTimer(TimerInfo info);

    // Calls the periodic callback of every timer now, to refresh what the player sees.
    void ForceRefreshPeriodicTimers();

    // When the player returns to the game, updates the server time and then calls every periodic callback.
    Engine::Task<> OnFocus(bool hasFocus) override;

private:
    struct Running;

    void Advance();
    template <class Function>
    void ForEach(Function function);

    Engine::Frame& m_frame;
    IServerTimeProvider& m_serverTime;
    std::vector<std::weak_ptr<Running>> m_timers;
    double m_lastTimestamp;
    Engine::Subscription m_eachFrame;
    Engine::Subscription m_applicationEvents;
};

}
