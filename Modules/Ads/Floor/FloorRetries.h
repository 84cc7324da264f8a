#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "Engine/Frame/Frame.h"

namespace Velmora::Ads::Floor {

// Returns the seconds before a retry. The first retry has the number 0.
using DynamicRetry = std::function<int32_t(int32_t retryNumber)>;

DynamicRetry DynamicExponentialRetry();
// The entry at index `retryNumber`, or the last one if the list is too short.
DynamicRetry DynamicListRetry(std::vector<int32_t> seconds);

class DynamicRetryService {
public:
    DynamicRetryService(Engine::Frame& frame, DynamicRetry retry) : m_frame(frame), m_retry(std::move(retry)) {}

    // Returns false at once if another wait is running. The caller must then not start an attempt.
    Engine::Task<bool> TryStartRetry() { return Wait(m_retry(m_retryCount)); }
    // Like TryStartRetry, but always with the delay of the first retry. Used until this device has loaded its first ad.
    Engine::Task<bool> TryStartFliRetry() { return Wait(m_retry(0)); }
    void ResetRetryCount() { m_retryCount = 0; }

private:
    Engine::Task<bool> Wait(int32_t seconds);

    Engine::Frame& m_frame;
    const DynamicRetry m_retry;
    int32_t m_retryCount = 0;
    // Shared, because a cancelled wait may end after this object has gone.
    std::shared_ptr<bool> m_isWaiting = std::make_shared<bool>(false);
};

// Returns the seconds before the next attempt, or nullopt if there are no more attempts. `delayNumber` counts from 0.
using DelayPolicy = std::function<std::optional<double>(int32_t delayNumber)>;

DelayPolicy FiniteExponentialDelayPolicy(int32_t base, int32_t maximumCount);
DelayPolicy FiniteListDelayPolicy(std::vector<int32_t> seconds);
DelayPolicy InfiniteExponentialDelayPolicy(int32_t base, int32_t maximumDelay);
DelayPolicy InfiniteListDelayPolicy(std::vector<int32_t> seconds, int32_t defaultDelay);

// Waits between the attempts of one request.
class DelayService {
public:
    DelayService(Engine::Frame& frame, DelayPolicy policy) : m_frame(frame), m_policy(std::move(policy)) {}

    std::optional<double> GetNextDelaySeconds() const { return m_policy(m_delayNumber); }
    // Returns false at once if there are no more attempts.
    Engine::Task<bool> Wait();
    void Reset() { m_delayNumber = 0; }
    int32_t DelayNumber() const { return m_delayNumber; }

private:
    Engine::Frame& m_frame;
    const DelayPolicy m_policy;
    int32_t m_delayNumber = 0;
};

}
