#pragma once

#include <string>

#include "Game/Services/Content/Localization/ITimerFormatter.h"
#include "Game/Services/Foundation/Rewards/Reward.h"

namespace Game::Services::Catalogues {

// The caption below the picture of a reward: "x5", "x20 000", "30m", or the key of a text.
enum class LargeAmounts { Plain, Grouped };
std::string GetRewardAmountText(const Rewards::GameRewardEntry& reward, const Localization::ITimerFormatter& formatter,
                                LargeAmounts largeAmounts = LargeAmounts::Grouped);

}
