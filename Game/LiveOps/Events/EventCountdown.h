#pragma once

#include <functional>

#include "Engine/Frame/Frame.h"
#include "Game/LiveOps/Events/WeeklyEvent.h"
#include "Game/Services/Content/Localization/ITimerFormatter.h"

namespace Game::LiveOps::inline Events {

// Calls `show` every second with the remaining time of the event, and with `over` when the time is up. `over` may be
// the key of a text, so `show` should call Label::SetTextOrKey.
inline Task<> CountDownAsync(Engine::Container& services, const WeeklyEvent& event, std::string over,
                             std::function<void(const std::string&)> show) {
    const auto& formatter = services.Get<Services::Localization::ITimerFormatter>();
    while (event.TimeLeft() > Ticks()) {
        show(formatter.FormatTime(std::chrono::ceil<std::chrono::seconds>(event.TimeLeft())));
        co_await services.Get<Engine::Frame>().Seconds(1);
    }
    show(over);
}

}
