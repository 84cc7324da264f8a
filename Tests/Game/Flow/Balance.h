#pragma once

#include <map>

#include "Game/Services/Foundation/Rewards/IRewardService.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game {

using Balance = std::map<Services::Rewards::RewardType, int32_t>;

// Includes coins that are still flying to the coin counter.
inline Balance CountAll(Phone& phone) {
    using enum Services::Rewards::RewardType;
    Balance all;
    for (const auto type : {Hint, Undo, Joker, Magnet, Hammer, Stars}) {
        all[type] = phone.Get<Services::Rewards::IRewardService>().GetBalance(type).count;
    }
    const auto& save = phone.Get<Services::Saves::UserDataService>().Data();
    all[Coins] = save.userProgress.coinsCount;
    for (const auto& award : save.pendingCoinAwards.awards) all[Coins] += award.amount;
    return all;
}

// Skips infinite lives, because `CountAll` does not count them.
template <class Rewards>
void Add(Balance& all, const Rewards& rewards) {
    for (const auto& reward : rewards) {
        if (reward.type != Services::Rewards::RewardType::InfiniteLives) all[reward.type] += reward.amount;
    }
}

}
