#pragma once

#include "Engine/Interface/Label.h"

namespace Game::LiveOps::CascadeEvents {

// Shows the remaining time as "01d 04h", "04h 12m" or "12m 30s", or that the event is over.
inline void ShowTimeLeft(Engine::Label& label, float time) {
    const auto seconds = time < 1e9f ? static_cast<int64_t>(time) : 0;
    const auto say = [&](const char* format, int64_t large, int64_t small) {
        label.SetTextByKey(format, {std::to_string(large), std::to_string(small)});
    };
    const int64_t minutes = seconds / 60, hours = minutes / 60, days = hours / 24;
    if (seconds <= 0) return label.SetTextByKey("CascadeEvents/General/finished_text");
    if (days > 0) return say("timeFormat/Timer1", days, hours % 24);
    if (hours > 0) return say("timeFormat/Timer2", hours, minutes % 60);
    say("timeFormat/Timer3", minutes, seconds % 60);
}

}
