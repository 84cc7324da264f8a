#include "Game/Services/Player/Revive/ReviveMovesOffer.h"

#include <cmath>

#include "Game/Services/Foundation/Configuration/Sections/Boosters.h"
#include "Game/Services/Trade/Purchases/Orders/ProductIds.h"

namespace Game::Services::Revive {

int32_t CalculateReviveMoves(const Configuration::RevivesMovesOfferConfig& config, int32_t remainingCards) {
    constexpr int32_t Step = 5;
    const float steps = config.reviveOfferMovesCoefficient * static_cast<float>(remainingCards) / Step;
    const auto moves = static_cast<int32_t>(std::clamp(std::ceil(steps), 0.0f, 1e6f)) * Step;
    return std::min(moves, config.reviveOfferLimitMoves);
}

ReviveOfferType CalculateReviveOfferType(const Configuration::RevivesMovesOfferConfig& config, bool isRewardedAd) {
    if (isRewardedAd) return ReviveOfferType::RewardedVideoMoves;
    if (config.reviveOfferTypeCoins) return ReviveOfferType::InAppCoins;
    return config.overrideStorePurchase ? ReviveOfferType::InAppMoves : ReviveOfferType::CoinsMoves;
}

bool IsCoinsOffer(const Configuration::RevivesMovesOfferConfig& config, std::string_view productId) {
    const std::string_view sold = Purchases::TrimFullProductId(config.inApStoreKey);
    return config.reviveOfferTypeCoins && !sold.empty() && sold == Purchases::TrimFullProductId(productId);
}

}
