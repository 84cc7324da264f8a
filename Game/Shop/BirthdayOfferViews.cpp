#include "Game/Shop/BirthdayOfferViews.h"

#include "Game/Services/Foundation/Rewards/RewardType.h"

namespace Game::Shop {

std::vector<GameRewardEntry> GetSecondaryRewards(std::span<const GameRewardEntry> rewards) {
    std::vector<GameRewardEntry> secondary(rewards.begin(), rewards.end());
    std::erase_if(secondary, [](const auto& reward) { return reward.amount < 1 || reward.type == RewardType::Coins; });
    return secondary;
}

bool ShouldUseBigRewardItem(std::span<const GameRewardEntry> rewards) { return GetSecondaryRewards(rewards).size() == 1; }

BirthdayOfferGridRowCountsResult BirthdayOfferRewardGridBuilder::SplitGridRowCounts(int32_t total) {
    const int32_t bottom = total < 3 ? 0 : (total + 1) / 2;
    return {total - bottom, bottom};
}

BirthdayOfferRewardGridResult BirthdayOfferRewardGridBuilder::Populate(std::span<const GameRewardEntry> content,
                                                                       const NextItem& nextItem, Engine::Object& topRow,
                                                                       Engine::Object& bottomRow,
                                                                       std::string_view featureId) const {
    const auto rewards = GetSecondaryRewards(content);
    const auto [topCount, bottomCount] = SplitGridRowCounts(static_cast<int32_t>(rewards.size()));
    bottomRow.SetActive(bottomCount > 0);
    int32_t placed = 0;
    m_items.Build(
        rewards, [&]() -> IShopItemView& { return nextItem(placed++ < topCount ? topRow : bottomRow); }, featureId);

    BirthdayOfferRewardGridResult result;
    for (const GameRewardEntry& reward : content) {
        if (reward.type == RewardType::Coins && reward.amount > 0) result = {true, reward.amount};
    }
    return result;
}

void ShowBirthdayOfferTime(Engine::Label& label, Engine::Ticks timeLeft,
                           const Services::Localization::ITimerFormatter& formatter) {
    if (timeLeft <= std::chrono::seconds(1)) {
        label.SetTextByKey("Widget/Timer/Finished");
    } else {
        label.SetText(formatter.FormatTime(timeLeft));
    }
}

}
