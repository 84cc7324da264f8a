#pragma once

#include "Game/Services/Player/Revive/ReviveOfferType.h"

namespace Game::Services::Configuration {
struct RevivesMovesOfferConfig;
}

// Calculates the offer of extra moves from the configuration.
namespace Game::Services::Revive {

// The number of moves to offer. It is proportional to the number of remaining cards, rounded up to a multiple of five,
// and at most `reviveOfferLimitMoves`.
int32_t CalculateReviveMoves(const Configuration::RevivesMovesOfferConfig& config, int32_t remainingCards);

ReviveOfferType CalculateReviveOfferType(const Configuration::RevivesMovesOfferConfig& config, bool isRewardedAd);

// Returns whether the offer currently sells this product, and the product contains coins instead of moves.
bool IsCoinsOffer(const Configuration::RevivesMovesOfferConfig& config, std::string_view productId);

}
