#pragma once

#include "Game/Services/Player/Revive/ReviveOfferType.h"

namespace Game::Services::Configuration {
struct RevivesMovesOfferConfig;
}

// What the configuration makes of the offer.
namespace Game::Services::Revive {

// Moves come in fives.
int32_t CalculateReviveMoves(const Configuration::RevivesMovesOfferConfig& config, int32_t remainingCards);

ReviveOfferType CalculateReviveOfferType(const Configuration::RevivesMovesOfferConfig& config, bool isRewardedAd);

// Whether that product is the one with which coins are sold in place of moves.
bool IsCoinsOffer(const Configuration::RevivesMovesOfferConfig& config, std::string_view productId);

}
