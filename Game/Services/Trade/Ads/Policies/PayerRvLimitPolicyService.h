#pragma once

#include <map>

#include "Game/Services/Foundation/Configuration/FeatureFlagService.h"
#include "Game/Services/Trade/Ads/Policies/PayerRvLimits.h"
#include "Game/Services/Trade/Ads/Policies/RecentPayerDetector.h"

namespace Game::Services::Ads::inline Policies {

// Counts the ads watched today for each placement. A day ends at midnight UTC.
class PayerRvLimitPolicyService : public IPayerRvLimitPolicyService {
public:
    PayerRvLimitPolicyService(Saves::UserDataService& userData, const Configuration::PayerRvLimitConfig& config,
                              RecentPayerDetector& payers, const Time::IServerTimeProvider& serverTime,
                              const Engine::Clock& clock, Velmora::Logging::ILogger& logger)
        : m_userData(userData), m_config(config), m_payers(payers), m_serverTime(serverTime), m_clock(clock),
          m_logger(logger) {}

    // Call it when the save is loaded. Reads the limits from the configuration: later changes of the limits have no
    // effect until the next start.
    void Initialize();

    bool IsOverrideActive(PayerRvLimitPlacement placement) override;
    int32_t LimitPerDay(PayerRvLimitPlacement placement) override;
    // Returns -1 while IsOverrideActive is false, because the usual limit then applies. The result can also be negative
    // if the limit has been lowered since the ads were watched.
    int32_t RemainingToday(PayerRvLimitPlacement placement) override;
    bool CanWatchNow(PayerRvLimitPlacement placement) override;
    void CommitOneWatch(PayerRvLimitPlacement placement) override;

private:
    int32_t& WatchedToday(PayerRvLimitPlacement placement);

    Saves::UserDataService& m_userData;
    const Configuration::PayerRvLimitConfig& m_config;
    RecentPayerDetector& m_payers;
    const Time::IServerTimeProvider& m_serverTime;
    const Engine::Clock& m_clock;
    Velmora::Logging::ILogger& m_logger;
    std::map<PayerRvLimitPlacement, int32_t> m_limitPerDayByPlacement;
};

class PayerRvLimitPolicyServiceGate : public IPayerRvLimitPolicyService {
public:
    PayerRvLimitPolicyServiceGate(const Configuration::FeatureFlagService& flags, Configuration::FeatureFlagKey key,
                                  IPayerRvLimitPolicyService& whenOn, IPayerRvLimitPolicyService& whenOff)
        : m_flags(flags), m_key(key), m_whenOn(whenOn), m_whenOff(whenOff) {}

    bool IsOverrideActive(PayerRvLimitPlacement placement) override { return Chosen().IsOverrideActive(placement); }
    int32_t LimitPerDay(PayerRvLimitPlacement placement) override { return Chosen().LimitPerDay(placement); }
    int32_t RemainingToday(PayerRvLimitPlacement placement) override { return Chosen().RemainingToday(placement); }
    bool CanWatchNow(PayerRvLimitPlacement placement) override { return Chosen().CanWatchNow(placement); }
    void CommitOneWatch(PayerRvLimitPlacement placement) override { Chosen().CommitOneWatch(placement); }

private:
    IPayerRvLimitPolicyService& Chosen() const { return m_flags.IsEnabled(m_key) ? m_whenOn : m_whenOff; }

    const Configuration::FeatureFlagService& m_flags;
    const Configuration::FeatureFlagKey m_key;
    IPayerRvLimitPolicyService& m_whenOn;
    IPayerRvLimitPolicyService& m_whenOff;
};

}
