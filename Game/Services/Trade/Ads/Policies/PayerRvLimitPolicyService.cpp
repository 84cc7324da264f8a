#include "Game/Services/Trade/Ads/Policies/PayerRvLimitPolicyService.h"

#include "Game/Services/Foundation/Saves/Records/Shop.h"
#include "Game/Services/Foundation/Texts/IgnoringCase.h"

namespace Game::Services::Ads::inline Policies {

static int32_t& CountOf(Saves::PayerRvLimitData& data, PayerRvLimitPlacement placement) {
    switch (placement) {
        case PayerRvLimitPlacement::OutOfMoves:
            return data.outOfMovesWatchedCount;
        case PayerRvLimitPlacement::NoMoves:
            return data.noMovesWatchedCount;
        case PayerRvLimitPlacement::NeedMoreLives:
            return data.needMoreLivesWatchedCount;
        case PayerRvLimitPlacement::Booster:
            return data.boosterWatchedCount;
        case PayerRvLimitPlacement::StarterBooster:
            return data.starterBoosterWatchedCount;
        case PayerRvLimitPlacement::ReviveMovesOffer:
            return data.reviveMovesOfferWatchedCount;
    }
    throw std::out_of_range("unknown placement of a rewarded ad");
}

void PayerRvLimitPolicyService::Initialize() {
    m_limitPerDayByPlacement.clear();
    for (const auto& entry : m_config.placementLimits) {
        if (const auto placement = Texts::ParseIgnoringCase<PayerRvLimitPlacement>(entry.placement)) {
            m_limitPerDayByPlacement[*placement] = entry.limitPerDay;
        } else {
            m_logger.Warning(
                "[PayerRvLimitService] PayerRvLimitPlacementConfig.Placement is not a valid "
                "PayerRvLimitPlacement: '{0}'; skipping this entry.",
                entry.placement);
        }
    }
    WatchedToday({});
}

// If a new day has begun, first resets the counts of all placements.
int32_t& PayerRvLimitPolicyService::WatchedToday(PayerRvLimitPlacement placement) {
    auto& data = m_userData.Data<Saves::PayerRvLimitData>();
    const Engine::UtcTime now = m_serverTime.SyncedUtcTime().value_or(m_clock.UtcNow());
    const auto dayOf = [](Engine::UtcTime time) { return std::chrono::floor<std::chrono::days>(time); };
    if (dayOf(data.resetDate.Utc()) != dayOf(now)) {
        data = {.resetDate = now};
        m_userData.SavePlayerData();
    }
    return CountOf(data, placement);
}

bool PayerRvLimitPolicyService::IsOverrideActive(PayerRvLimitPlacement placement) {
    return m_limitPerDayByPlacement.contains(placement) && m_payers.IsRecentPayer(m_config.payerWindowDays);
}

int32_t PayerRvLimitPolicyService::LimitPerDay(PayerRvLimitPlacement placement) {
    const auto limit = m_limitPerDayByPlacement.find(placement);
    return limit == m_limitPerDayByPlacement.end() ? 0 : limit->second;
}

int32_t PayerRvLimitPolicyService::RemainingToday(PayerRvLimitPlacement placement) {
    return IsOverrideActive(placement) ? LimitPerDay(placement) - WatchedToday(placement) : -1;
}

bool PayerRvLimitPolicyService::CanWatchNow(PayerRvLimitPlacement placement) {
    return LimitPerDay(placement) >= 1 && RemainingToday(placement) > 0;
}

void PayerRvLimitPolicyService::CommitOneWatch(PayerRvLimitPlacement placement) {
    ++WatchedToday(placement);
    m_userData.SavePlayerData();
}

}
