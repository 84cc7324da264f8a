#include "Game/Shop/PackContent.h"

#include "Game/Services/Foundation/Rewards/RewardType.h"

namespace Game::Shop {

std::vector<GameRewardEntry> ToRewards(const PackContents& pack) {
    std::vector<GameRewardEntry> rewards{
        {RewardType::Coins, pack.coins},         {RewardType::Hint, pack.boosterHint},
        {RewardType::Undo, pack.boosterUndo},    {RewardType::Joker, pack.boosterWildJoker},
        {RewardType::Magnet, pack.magnetCard},   {RewardType::Hammer, pack.hammerCard},
        {RewardType::NoAds, pack.noAds ? 1 : 0}, {RewardType::InfiniteLives, pack.infiniteLivesDurationSeconds}};
    std::erase_if(rewards, [](const GameRewardEntry& reward) { return reward.amount <= 0; });
    return rewards;
}

void SpecialPackViewContentBuilder::BuildExcluding(std::span<const GameRewardEntry> content, const NextRow& nextRow,
                                                   RewardType excluded, std::string_view featureId) const {
    constexpr float FirstBounce = 1.8f, BetweenBounces = 0.3f;
    const std::string_view feature = featureId.empty() ? m_defaultFeatureId : featureId;
    for (size_t i = 0; i < content.size(); ++i) {
        const GameRewardEntry& reward = content[i];
        if (reward.amount < 1 || (excluded != RewardType::None && reward.type == excluded)) continue;
        IShopItemView& row = nextRow();
        row.SetText(Services::Catalogues::GetRewardAmountText(reward, m_formatter, m_largeAmounts));
        row.SetIcon(feature.empty() ? m_icons.GetIcon(reward.type)
                                    : m_icons.GetIconForFeatureOrDefault(feature, reward.type));
        row.SetIconScale(m_icons.GetIconScaleForFeatureOrDefault(feature, reward.type));
        row.PlayBounce(FirstBounce + BetweenBounces * static_cast<float>(i));
    }
}

}
