#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "Engine/Frame/Frame.h"

namespace Velmora::Ads::Floor {

// Seconds to wait before the retry of that number, from 0.
using DynamicRetry = std::function<int32_t(int32_t retryNumber)>;

// 1, 2, 4 and so on, at most a minute.
DynamicRetry DynamicExponentialRetry();
// As listed, and then always the last; 2 s if there is no list.
DynamicRetry DynamicListRetry(std::vector<int32_t> seconds);

// Holds back the next attempt. Only one wait runs at a time, and ends with this.
class DynamicRetryService {
public:
    DynamicRetryService(Engine::Frame& frame, DynamicRetry retry) : m_frame(frame), m_retry(std::move(retry)) {}

    // False at once if somebody waits already: then he will go on.
    Engine::Task<bool> TryStartRetry() { return Wait(m_retry(m_retryCount)); }
    // The same, always with the first delay.
    Engine::Task<bool> TryStartFliRetry() { return Wait(m_retry(0)); }
    void ResetRetryCount() { m_retryCount = 0; }

private:
    Engine::Task<bool> Wait(int32_t seconds);

    Engine::Frame& m_frame;
    const DynamicRetry m_retry;
    int32_t m_retryCount = 0;
    // Whoever leaves the wait makes room for the next.
    std::shared_ptr<bool> m_isWorking = std::make_shared<bool>(false);
};

// Seconds before the next attempt of that number, from 0; none if there is to be no other.
using DelayPolicy = std::function<std::optional<double>(int32_t delayNumber)>;

DelayPolicy FiniteExponentialDelayPolicy(int32_t base, int32_t maximumCount);
DelayPolicy FiniteListDelayPolicy(std::vector<int32_t> seconds);
DelayPolicy InfiniteExponentialDelayPolicy(int32_t base, int32_t maximumDelay);
DelayPolicy InfiniteListDelayPolicy(std::vector<int32_t> seconds, int32_t defaultDelay);

// Paces the attempts of one call.
class DelayService {
public:
    DelayService(Engine::Frame& frame, DelayPolicy policy) : m_frame(frame), m_policy(std::move(policy)) {}

    std::optional<double> GetNextDelaySeconds() const { return m_policy(m_delayNumber); }
    // False at once if there is to be no other attempt.
    Engine::Task<bool> Wait();
    void Reset() { m_delayNumber = 0; }
    int32_t DelayNumber() const { return m_delayNumber; }

private:
    Engine::Frame& m_frame;
    const DelayPolicy m_policy;
    int32_t m_delayNumber = 0;
};

}
