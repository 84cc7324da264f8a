/*
 * Computes the delays between attempts and waits for them. The factory functions return closures
 * that map a number, counted from 0, to seconds; each service holds such a closure and a counter,
 * asks for the delay, waits on the frame and then advances the counter. The finite policies end
 * the attempts by returning nullopt, while the infinite ones and the DynamicRetry functions always
 * give a delay.
 */
#include "Modules/Ads/Floor/FloorRetries.h"

#include <algorithm>
#include <cmath>

#include "Engine/Events/DisposableAction.h"

namespace Velmora::Ads::Floor {

// The check for an empty list must come first, as clamp needs an upper bound that is not below 0.
// With {2, 5}, number 1 gives 5, and so does number 7.
static int32_t EntryOrLast(const std::vector<int32_t>& seconds, int32_t number, int32_t ifEmpty) {
    if (seconds.empty()) return ifEmpty;
    return seconds[static_cast<size_t>(std::clamp<int64_t>(number, 0, std::ssize(seconds) - 1))];
}

static double Power(int32_t base, int32_t exponent, double atMost = INFINITY) {
    return std::min(std::pow(static_cast<double>(base), exponent), atMost);
}

DynamicRetry DynamicExponentialRetry() {
    constexpr double MaxDelaySec = 60;
    // Gives 1, 2, 4, 8, 16, 32 and then 60, as 64 is over the limit. The limit applies before the
    // cast, since large powers do not fit into int32_t.
    return [](int32_t number) { return static_cast<int32_t>(Power(2, number, MaxDelaySec)); };
}

DynamicRetry DynamicListRetry(std::vector<int32_t> seconds) {
    constexpr int32_t DefaultRetrySeconds = 2;
    return [seconds = std::move(seconds)](int32_t number) { return EntryOrLast(seconds, number, DefaultRetrySeconds); };
}

Engine::Task<bool> DynamicRetryService::Wait(int32_t seconds) {
    if (*m_isWaiting) co_return false;
    *m_isWaiting = true;
    // Clears the flag on every way out, a cancelled wait included. Otherwise each later call would
    // return false.
    const Engine::DisposableAction over([isWaiting = m_isWaiting] { *isWaiting = false; });
    co_await m_frame.Seconds(seconds);
    ++m_retryCount;
    co_return true;
}

DelayPolicy FiniteExponentialDelayPolicy(int32_t base, int32_t maximumCount) {
    // Base 2 and count 3 give the delays 1, 2 and 4, then nullopt, which allows four attempts.
    return [=](int32_t number) { return number < maximumCount ? std::optional(Power(base, number)) : std::nullopt; };
}

DelayPolicy FiniteListDelayPolicy(std::vector<int32_t> seconds) {
    return [seconds = std::move(seconds)](int32_t number) -> std::optional<double> {
        // An empty list ends here at number 0, so there is no retry at all.
        if (number >= std::ssize(seconds)) return std::nullopt;
        return EntryOrLast(seconds, number, 0);
    };
}

DelayPolicy InfiniteExponentialDelayPolicy(int32_t base, int32_t maximumDelay) {
    return [=](int32_t number) { return std::optional(Power(base, number, maximumDelay)); };
}

DelayPolicy InfiniteListDelayPolicy(std::vector<int32_t> seconds, int32_t defaultDelay) {
    return [seconds = std::move(seconds), defaultDelay](int32_t number) {
        return std::optional<double>(EntryOrLast(seconds, number, defaultDelay));
    };
}

Engine::Task<bool> DelayService::Wait() {
    const auto delay = GetNextDelaySeconds();
    if (!delay) co_return false;
    co_await m_frame.Seconds(*delay);
    // Counted after the delay, so DelayNumber() does not include a wait that is still running.
    ++m_delayNumber;
    co_return true;
}

}
