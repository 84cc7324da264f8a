/*
 * Gives the player lives for coins or for watched ads, and counts both per UTC day. A timer set to
 * the next midnight clears the counts, and SyncState does the same for a midnight that passed
 * unnoticed. Ads follow one of two sets of rules: while the payer override is active, its service
 * keeps the limit and the count, otherwise the ads policy sets the limit and the save holds the
 * count. The coin price grows with the day's purchases, so the reset also lowers it.
 */
#include "Game/Services/Player/Lives/LifePurchaser.h"

#include "Game/Services/Foundation/Rewards/RewardType.h"

#include <cmath>

namespace Game::Services::Lives {

using Ads::PayerRvLimitPlacement;

static constexpr int64_t Day = 24 * 60 * 60;

int32_t GetLifePurchaseCost(int32_t currencyCost, int32_t purchasesInDay, int32_t floorValueOfPurchasesInDay,
                            float currencyCostCoefficient) {
    // The cap stops the growth. With a cost of 100, a coefficient of 1.5 and a cap of 2, the
    // prices are 100, 150, 220 and then 220 again.
    const float exponent = static_cast<float>(std::min(purchasesInDay, floorValueOfPurchasesInDay));
    const float exact = std::pow(currencyCostCoefficient, exponent) * static_cast<float>(currencyCost);
    // Clamped while still a double, because converting a value outside the range of int32_t is
    // undefined.
    const auto cost = static_cast<int32_t>(std::clamp(std::nearbyint(static_cast<double>(exact)), 0.0, 1e9));
    // Rounds down to a multiple of 10, so 225 becomes 220. Prices below 10 are kept, as they would
    // otherwise drop to 0.
    return cost >= 10 ? cost / 10 * 10 : cost;
}

LifePurchaser::LifePurchaser(Engine::Container& services)
    : ServiceUser(services), m_nextDay(Get<Time::TimerHandler>(), m_clock,
                                       {.onFinished =
                                            [this] {
                                                // Sets the timer to the following midnight before
                                                // ResetLimits runs the listeners of OnLimitsReset.
                                                WaitForNextDay();
                                                ResetLimits();
                                            }}),
      m_watching(Services()) {}

void LifePurchaser::Initialize() {
    SyncState();
    // A reset time of 0 means that none was ever set. SyncState does not treat that as a new day,
    // so the first one is set here.
    if (Data().limitsResetTime == 0) Data().limitsResetTime = NextMidnight();
}

bool LifePurchaser::SyncState() {
    const int64_t end = Data().limitsResetTime;
    // A reset time more than a day ahead was saved while the clock was wrong.
    const bool isNewDay = end != 0 && (end <= m_clock.Now() || end > m_clock.Now() + Day);
    if (isNewDay) ResetLimits();
    RefreshAdsLimit();
    // Restarts the timer even if it is running. It may still be set to the midnight that has just passed, and would
    // then reset the limits again.
    WaitForNextDay();
    return isNewDay;
}

// The result is later than now and at most one day ahead, which is the range that SyncState
// accepts. At 100000 it gives 172800. At exactly 86400 it also gives 172800, so the timer never
// gets a midnight that is already here.
int64_t LifePurchaser::NextMidnight() const { return (m_clock.Now() / Day + 1) * Day; }

void LifePurchaser::WaitForNextDay() { m_nextDay.StartUntil(NextMidnight()); }

void LifePurchaser::ResetLimits() {
    Data().purchasesByAdsInDay = 0;
    Data().purchasesByCurrencyInDay = 0;
    Data().limitsResetTime = NextMidnight();
    m_userData.SavePlayerData();
    OnLimitsReset.Fire();
}

bool LifePurchaser::IsPayerLimitActive() const {
    return m_payerLimits.IsOverrideActive(PayerRvLimitPlacement::NeedMoreLives);
}

// Looks like a query but can change state: if the limit differs from the saved one, the day's ad
// count starts again at 0 and OnLimitsReset fires. The new limit is stored before the signal, so a
// listener that asks for the limit again finds it unchanged and causes no second reset.
Ads::RvLimitPolicy LifePurchaser::RefreshAdsLimit() {
    const auto limit = m_adsPolicy->ResolveRvLimitPolicy(Ads::RewardedType::Life);
    auto& data = Data();
    if (m_adsPolicy->ShouldRecomputeRvLimitOnLevelChange() &&
        limit != Ads::RvLimitPolicy{data.adsLimitBucketEnabled, data.adsLimitBucketPerDay}) {
        data.purchasesByAdsInDay = 0;
        data.adsLimitBucketEnabled = limit.enabled;
        data.adsLimitBucketPerDay = limit.limitPerDay;
        m_userData.SavePlayerData();
        OnLimitsReset.Fire();
    }
    return limit;
}

bool LifePurchaser::LifeRestoreByCurrencyEnable() const {
    // Recent payers who have reached their limit of ads can always pay with coins.
    return m_config.canRestoreLivesByCurrency ||
           (IsPayerLimitActive() && !m_payerLimits.CanWatchNow(PayerRvLimitPlacement::NeedMoreLives));
}

int32_t LifePurchaser::GetPurchaseByCurrencyPrice() const {
    if (!LifeRestoreByCurrencyEnable()) return 0;
    return GetLifePurchaseCost(m_config.currencyCost, Data().purchasesByCurrencyInDay,
                               m_config.maxCurrencyCostMultiplyAmount, m_config.currencyCostCoefficient);
}

bool LifePurchaser::TryPurchaseLife(bool inGame) {
    if (m_lives.AreLivesFull() || !LifeRestoreByCurrencyEnable()) return false;
    // The price is read before the purchase is counted, so the first life of the day costs the
    // base price. A failed payment leaves the count and the price as they were.
    if (!m_rewards.TrySpend({Rewards::RewardType::Coins, GetPurchaseByCurrencyPrice()},
                            {.reason = "add_life", .placement = inGame ? "in_game" : "main"})) {
        return false;
    }
    ++Data().purchasesByCurrencyInDay;
    m_lives.AddLives(m_config.restoreAmountByCurrency);
    return true;
}

int32_t LifePurchaser::MaxAdsPurchasingLimit() {
    return IsPayerLimitActive() ? m_payerLimits.LimitPerDay(PayerRvLimitPlacement::NeedMoreLives)
                                : RefreshAdsLimit().limitPerDay;
}

int32_t LifePurchaser::CurrentAdsUsedInDayAmount() {
    if (IsPayerLimitActive()) {
        // The payer service tells only what remains, so the used number is derived: a limit of 5
        // with 2 remaining means 3 used.
        return MaxAdsPurchasingLimit() - m_payerLimits.RemainingToday(PayerRvLimitPlacement::NeedMoreLives);
    }
    // Must come before the count is read, since it may set that count to 0.
    RefreshAdsLimit();
    return Data().purchasesByAdsInDay;
}

bool LifePurchaser::CanTakeLifeByAds() {
    if (!m_config.canRestoreLivesByAds) return false;
    if (IsPayerLimitActive()) return m_payerLimits.CanWatchNow(PayerRvLimitPlacement::NeedMoreLives);
    const auto limit = RefreshAdsLimit();
    // A limit that is not enabled means any number of ads, whatever limitPerDay says.
    return !limit.enabled || Data().purchasesByAdsInDay < limit.limitPerDay;
}

Engine::Task<bool> LifePurchaser::TakeLife() {
    if (m_lives.AreLivesFull() || !CanTakeLifeByAds() || !m_ads.RewardedReady()) co_return false;
    if (!co_await m_ads.ShowRewardedVideoAsync(m_adsFlow.GetAdsShowPayload("add_life"))) co_return false;
    // Asked again after the ad, because the override may have changed while it was playing. The
    // watch is counted under the rules that apply now, and an ad that was not completed is not
    // counted at all.
    if (IsPayerLimitActive()) {
        m_payerLimits.CommitOneWatch(PayerRvLimitPlacement::NeedMoreLives);
    } else {
        ++Data().purchasesByAdsInDay;
    }
    m_lives.AddLives(m_config.restoreAmountByAds);
    co_return true;
}

}
