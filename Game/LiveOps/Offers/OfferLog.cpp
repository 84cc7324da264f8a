#include "Game/LiveOps/Offers/OfferLog.h"

#include <ctime>

#include "Game/Services/Foundation/Time/Calendar.h"

namespace Game::LiveOps::inline Offers {

using Engine::Ticks;
using Engine::UtcTime;

std::string ToLogText(UtcTime time) {
    const std::time_t unixTime = Services::Time::ToUnixSeconds(time);
    std::tm reading{};
    gmtime_r(&unixTime, &reading);
    char text[32];
    return std::string(text, std::strftime(text, sizeof(text), "%d.%m.%Y %H:%M:%S", &reading));
}

std::string ToRemainingString(Ticks timeLeft) {
    if (timeLeft <= Ticks()) return "expired";
    const auto seconds = std::chrono::duration_cast<std::chrono::seconds>(timeLeft).count();
    std::string text = std::to_string(seconds % 60) + "s";
    if (seconds >= 60) text = std::to_string(seconds / 60 % 60) + "m " + text;
    if (seconds >= 3600) text = std::to_string(seconds / 3600 % 24) + "h " + text;
    if (seconds >= 86400) text = std::to_string(seconds / 86400) + "d " + text;
    return text;
}

std::string DescribeShow(UtcTime start, UtcTime end, UtcTime now) {
    return "start: " + ToLogText(start) + ", remaining: " + ToRemainingString((start > now ? start : end) - now);
}

}
