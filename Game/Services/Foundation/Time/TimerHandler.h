#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "Engine/Frame/Frame.h"
#include "Game/Services/Foundation/Time/IServerTimeProvider.h"
#include "Modules/Lifecycle/ApplicationEventsInvoker.h"

namespace Game::Services::Time {

// What becomes of the ticks that a long frame has swallowed.
enum class PeriodicCatchUpMode : uint8_t {
    None,  // one tick stands for all of them
    Full,  // each comes late, at most eight in a frame
};

// What a timer does: it ticks, it ends, or both.
struct TimerInfo {
    double period = 1;  // seconds from tick to tick
    // Told how many seconds ago the tick was due.
    std::function<void(double late)> periodicCallback;
    PeriodicCatchUpMode catchUpMode = PeriodicCatchUpMode::None;

    std::optional<double> timeRange;    // seconds until it ends
    std::function<void()> endCallback;  // the ticks go on afterwards, as long as the timer is kept
};

// A timer runs for as long as this is kept, and calls nobody afterwards.
using Timer = std::shared_ptr<void>;

// Timers for what players watch running down: offers, events, lives. They run in real time, whatever the speed of the
// game. They say when to look again, and not what time it is: a callback reads the time left from the server time.
class TimerHandler : public Velmora::Lifecycle::IApplicationEventsListener {
public:
    TimerHandler(Engine::Frame& frame, IServerTimeProvider& serverTime,
                 Velmora::Lifecycle::ApplicationEventsInvoker& events);

    [[nodiscard]] Timer AddTimer(TimerInfo info);

    // Lets every timer tick, so that what it shows is right.
    void ForceRefreshPeriodicTimers();

    // The player is back, maybe after days: the server is asked for the time, and then every timer ticks.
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
