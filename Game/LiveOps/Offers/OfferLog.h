#pragma once

#include <string>

#include "Engine/Frame/Clock.h"

namespace Game::LiveOps::inline Offers {

// "18.06.2026 09:30:00"
std::string ToLogText(Engine::UtcTime time);

// "1d 2h 3m 4s", without leading zero units. "expired" if no time is left.
std::string ToRemainingString(Engine::Ticks timeLeft);

// "start: 18.06.2026 09:30:00, remaining: 2h 0m 0s". Before the start, "remaining" counts down to the start, and
// afterwards to the end.
std::string DescribeShow(Engine::UtcTime start, Engine::UtcTime end, Engine::UtcTime now);

}
