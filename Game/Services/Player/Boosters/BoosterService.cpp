#include "Game/Services/Player/Boosters/BoosterService.h"

#include "Game/Services/Foundation/Configuration/Sections/Gameplay.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Foundation/Saves/Records/Shop.h"

#include <algorithm>

namespace Game::Services::Boosters {

using Configuration::BoosterConfig;
using Economy::CoinsPurchaseType;
using Rewards::RewardType;

namespace {

struct BoosterInfo {
    BoosterType booster;
    const char* nameForAnalytics;
    CoinsPurchaseType price;
    int32_t Saves::UserProgressData::* count;
    int32_t BoosterConfig::* amounts[3];  // indexed by BoosterSourceType
};

constexpr BoosterInfo Boosters[] = {
    {BoosterType::Hint,
     "booster_hint",
     CoinsPurchaseType::Hint,
     &Saves::UserProgressData::boosterHintCount,
     {&BoosterConfig::hintsFromInstall, &BoosterConfig::hintsPerRewarded, &BoosterConfig::hintsPerCoins}},
    {BoosterType::Undo,
     "booster_undo",
     CoinsPurchaseType::Undo,
     &Saves::UserProgressData::boosterUndoCount,
     {&BoosterConfig::undoFromInstall, &BoosterConfig::undoPerRewarded, &BoosterConfig::undoPerCoins}},
    {BoosterType::WildJoker,
     "booster_joker",
     CoinsPurchaseType::JokerBooster,
     &Saves::UserProgressData::boosterWildJokerCount,
     {&BoosterConfig::wildJokerFromInstall, &BoosterConfig::wildJokerPerRewarded, &BoosterConfig::wildJokerPerCoins}},
};

const BoosterInfo& InfoOf(BoosterType booster) {
    const auto* info = std::ranges::find(Boosters, booster, &BoosterInfo::booster);
    if (info == std::end(Boosters)) throw std::out_of_range("booster");
    return *info;
}

}

int32_t& BoosterService::Count(BoosterType booster) const {
    return m_userData.Data<Saves::UserProgressData>().*InfoOf(booster).count;
}

int32_t BoosterService::GetConfigBoosterAmount(BoosterType booster, BoosterSourceType source) const {
    const int32_t amount = m_market.amounts.*InfoOf(booster).amounts[static_cast<size_t>(source)];
    // Until the player has received the first boosters, the count is -1, so one more is added.
    return source == BoosterSourceType::Initialization ? amount + 1 : amount;
}

int32_t BoosterService::PriceOf(BoosterType booster) const {
    return m_market.prices.GetItemCostByType(InfoOf(booster).price);
}

void BoosterService::AddBoosters(BoosterType booster, int32_t amount) {
    if (amount <= 0) return;
    int32_t& count = Count(booster);
    count = static_cast<int32_t>(std::min<int64_t>(int64_t{count} + amount, INT32_MAX));
    m_userData.SavePlayerData();
}

BoosterState BoosterService::GetBoosterState(BoosterType booster) {
    for (const BoosterInfo& info : Boosters) {
        if (Count(info.booster) < 0) AddBooster(info.booster, BoosterSourceType::Initialization);
    }
    if (Count(booster) > 0) return BoosterState::Available;
    if (!m_market.coins.IsAvailable()) return BoosterState::Rewarded;

    const int32_t balance = m_rewards.GetBalance(RewardType::Coins).count;
    if (balance < 0 || balance >= PriceOf(booster)) return BoosterState::Coins;
    const bool isRecentPayer = m_market.payerAdLimits.IsOverrideActive(Ads::PayerRvLimitPlacement::Booster);
    if (m_userData.Data<Saves::ShopData>().purchasedMade && !isRecentPayer) return BoosterState::Coins;
    const auto limit = Ads::ResolveEffectiveRvLimit(m_market.adLimits, m_market.payerAdLimits, Ads::RewardedType::Booster,
                                                    Ads::PayerRvLimitPlacement::Booster);
    return limit.canWatchNow ? BoosterState::Rewarded : BoosterState::Coins;
}

bool BoosterService::TryToUseBooster(BoosterType booster, bool& triedToPurchase) {
    const BoosterState state = GetBoosterState(booster);
    triedToPurchase = state == BoosterState::Coins;
    if (triedToPurchase) {
        const bool isPaid = m_rewards.TrySpend({RewardType::Coins, PriceOf(booster)},
                                               {.reason = InfoOf(booster).nameForAnalytics, .placement = "in_game"});
        if (!isPaid) return false;
        AddBooster(booster, BoosterSourceType::Coins);
    } else if (state != BoosterState::Available) {
        return false;
    }
    if (booster != BoosterType::WildJoker) SpendBooster(booster);
    return true;
}

void BoosterService::SpendBooster(BoosterType booster) {
    int32_t& count = Count(booster);
    if (count > 0) --count;
    m_userData.SavePlayerData();
}

void BoosterService::AddBooster(BoosterType booster, BoosterSourceType source) {
    AddBoosters(booster, GetConfigBoosterAmount(booster, source));
}

void BoosterService::AddBoosters(const AddBoosterData& data) {
    if (data.amount < 1) return;
    AddBoosters(data.booster, data.amount);
    m_analytics.TrackItemCollected(
        {.source = data.source,
         .itemName = InfoOf(data.booster).nameForAnalytics,
         .placement = data.placement,
         .contentId = data.contentId,
         .itemsLeft = Count(data.booster),
         .itemsCollected = data.amount,
         .levelId = std::to_string(m_userData.Data<Saves::UserProgressData>().lastOpenedLevelId)});
}

}
