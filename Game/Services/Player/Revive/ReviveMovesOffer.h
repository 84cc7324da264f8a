#pragma once

#include "Game/Services/Player/Revive/ReviveOfferType.h"

namespace Game::Services::Configuration {
struct RevivesMovesOfferConfig;
}

namespace Game::Services::Revive {

int32_t CalculateReviveMoves(const Configuration::RevivesMovesOfferConfig& config, int32_t remainingCards);
ReviveOfferType CalculateReviveOfferType(const Configuration::RevivesMovesOfferConfig& config, bool isRewardedAd);

// True if the offer sells this product and is configured to contain coins instead of moves.
bool IsCoinsOffer(const Configuration::RevivesMovesOfferConfig& config, std::string_view productId);

}
