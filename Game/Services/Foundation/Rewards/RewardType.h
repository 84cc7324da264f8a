#pragma once

#include "Game/Services/Foundation/Rewards/Reward.h"

namespace Game::Services::Rewards {

enum class RewardType : int32_t {
    None = 0,
    Coins = 1,
    Keys = 2,
    PiggyBankCoins = 3,
    Puzzles = 4,
    DiggingTokens = 5,
    CascadeEventToken = 6,
    Stars = 7,
    Hint = 500,
    Undo = 501,
    Joker = 502,
    Magnet = 503,
    Hammer = 504,
    NoAds = 1000,
    ReviveMoves = 1001,
    InfiniteLives = 1500,  // the amount is in seconds
};
ENUM_NAMES(RewardType, None, Coins, Keys, PiggyBankCoins, Puzzles, DiggingTokens, CascadeEventToken, Stars, Hint, Undo,
           Joker, Magnet, Hammer, NoAds, ReviveMoves, InfiniteLives)

}
