#include "Game/Services/Content/Catalogues/RewardAmountText.h"

#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/Texts/GroupedNumber.h"

namespace Game::Services::Catalogues {

std::string GetRewardAmountText(const Rewards::GameRewardEntry& reward, const Localization::ITimerFormatter& formatter,
                                LargeAmounts largeAmounts) {
    using Rewards::RewardType;
    if (reward.type == RewardType::InfiniteLives) return formatter.FormatTime(static_cast<float>(reward.amount), true);
    if (reward.type == RewardType::NoAds) return "Rewards/NoAds";
    return "x" +
           (largeAmounts == LargeAmounts::Grouped ? Texts::ToGroupedString(reward.amount) : std::to_string(reward.amount));
}

}
