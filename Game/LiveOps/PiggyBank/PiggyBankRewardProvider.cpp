#include "Game/LiveOps/PiggyBank/PiggyBankRewardProvider.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"

#include <algorithm>

namespace Game::LiveOps::PiggyBank {

// A content without rewards is valid, because a bank may contain only coins.
static bool IsValidContent(const Configuration::PackContentItemWithCondition& content) {
    const auto isReward = [](const GameRewardEntry& reward) { return reward.amount > 0 && reward.type != RewardType::None; };
    return content.rewards.empty() || std::ranges::any_of(content.rewards, isReward);
}

bool PiggyBankRewardProvider::IsValid(const PiggyTypeConfig& type) const {
    return type.piggyCoinsPerLevel > 0 && type.minTargetCoins > 0 && type.minTargetCoins < type.maxTargetCoins &&
           std::ranges::any_of(type.contents, IsValidContent);
}

const PiggyTypeConfig* PiggyBankRewardProvider::GetCurrentOfferTypeConfig() const {
    return GetOfferTypeConfig(Data<Saves::PiggyBankData>().offerType);
}

int32_t PiggyBankRewardProvider::GetNextAvailableOfferTypeIndexCycled(int32_t current) const {
    const int32_t next = GetNextAvailableOfferTypeIndex(current);
    return next >= 0 ? next : GetNextAvailableOfferTypeIndex(-1);
}

std::optional<PiggyBankContentInfo> PiggyBankRewardProvider::GetCurrentOfferContent() const {
    const auto* type = GetCurrentOfferTypeConfig();
    if (!type) return std::nullopt;
    return PiggyBankContentInfo{.earnedCoins = EarnedCoins(),
                                .rewards = GetCurrentOfferContentRewards(),
                                .coinsPerLevel = type->piggyCoinsPerLevel,
                                .coinsMinTarget = type->minTargetCoins,
                                .coinsMaxTarget = type->maxTargetCoins,
                                .isRoyal = type->isRoyal};
}

std::vector<GameRewardEntry> PiggyBankRewardProvider::GetCurrentOfferContentRewards() const {
    const auto* type = GetCurrentOfferTypeConfig();
    const auto* content = type ? FindContent(type->contents, Data<Saves::PiggyBankData>().contentId.value_or("")) : nullptr;
    return content ? content->rewards : std::vector<GameRewardEntry>();
}

std::vector<GameRewardEntry> PiggyBankRewardProvider::GetAllRewards(int32_t coins) const {
    auto rewards = GetCurrentOfferContentRewards();
    if (coins > 0) rewards.push_back({RewardType::Coins, coins});
    return rewards;
}

std::vector<GameRewardEntry> PiggyBankRewardProvider::GetPackContent(std::string_view,
                                                                     Services::Purchases::ContentId contentId) const {
    if (contentId && contentId->empty()) return {};
    // A late order may arrive after a new, empty bank has begun. The buyer still gets at least `minTargetCoins`,
    // because a bank with fewer coins cannot be bought.
    const auto* type = GetOfferTypeConfig(GetNextAvailableOfferTypeIndexCycled(Data<Saves::PiggyBankData>().offerType - 1));
    return GetAllRewards(std::max(EarnedCoins(), type ? type->minTargetCoins : 0));
}

}
