#pragma once

#include "Engine/Records/Record.h"
#include "Game/Services/Foundation/Rewards/Reward.h"

namespace Game::Services::Revive {

// How a player who has run out of moves pays for the offer. InAppCoins sells coins instead of moves.
enum class ReviveOfferType : int32_t { RewardedVideoMoves, CoinsMoves, InAppMoves, InAppCoins };
ENUM_NAMES(ReviveOfferType, RewardedVideoMoves, CoinsMoves, InAppMoves, InAppCoins)

constexpr bool IsRewardedVideo(ReviveOfferType type) { return type == ReviveOfferType::RewardedVideoMoves; }
constexpr bool IsInApp(ReviveOfferType type) {
    return type == ReviveOfferType::InAppMoves || type == ReviveOfferType::InAppCoins;
}
constexpr bool IsCoinsSpend(ReviveOfferType type) { return type == ReviveOfferType::CoinsMoves; }

enum class ReviveOfferRewardType : int32_t { Moves, Coins };
constexpr ReviveOfferRewardType GetRewardType(ReviveOfferType type) {
    return type == ReviveOfferType::InAppCoins ? ReviveOfferRewardType::Coins : ReviveOfferRewardType::Moves;
}

}
