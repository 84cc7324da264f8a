#pragma once

#include <string>

#include "Game/Services/Content/Localization/ITimerFormatter.h"
#include "Game/Services/Foundation/Rewards/Reward.h"

namespace Game::Services::Catalogues {

// Whether the digits of large amounts are grouped: "x20000" or "x20 000".
enum class LargeAmounts { Plain, Grouped };

// Returns the caption below the picture of a reward, such as "x5" or "30m". For RewardType::NoAds, it is the key of a
// text, so show the caption with SetTextOrKey.
std::string GetRewardAmountText(const Rewards::GameRewardEntry& reward, const Localization::ITimerFormatter& formatter,
                                LargeAmounts largeAmounts = LargeAmounts::Grouped);

}
