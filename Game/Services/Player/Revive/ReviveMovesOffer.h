#pragma once

#include "Game/Services/Player/Revive/ReviveOfferType.h"

namespace Game::Services::Configuration {
struct RevivesMovesOfferConfig;
}

// Calculates the offer of extra moves from the configuration.
namespace Game::Services::Revive {

// Rounds up to a multiple of five. The configuration limits the result.
int32_t CalculateReviveMoves(const Configuration::RevivesMovesOfferConfig& config, int32_t remainingCards);

ReviveOfferType CalculateReviveOfferType(const Configuration::RevivesMovesOfferConfig& config, bool isRewardedAd);

// Returns whether the product is the one that contains coins instead of moves.
bool IsCoinsOffer(const Configuration::RevivesMovesOfferConfig& config, std::string_view productId);

}
