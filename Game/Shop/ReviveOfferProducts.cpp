#include "Game/Shop/ReviveOfferProducts.h"

#include "Game/Services/Content/Catalogues/Products.h"
#include "Game/Services/Foundation/Configuration/Sections/Boosters.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"
#include "Game/Services/Player/Revive/ReviveMovesOffer.h"
#include "Game/Services/Trade/Purchases/Orders/ProductIds.h"

namespace Game::Shop {

using Services::Purchases::GetFullProductId;
using Services::Rewards::RewardType;
namespace Constants = Services::Catalogues::IAPProductsConstants;

static bool IsReviveOffer(std::string_view productId) {
    const std::string id = GetFullProductId(productId);
    return id == Constants::ReviveOffer1PackKey || id == Constants::ReviveOffer2PackKey;
}

bool ReviveOfferContentSearcher::IsValidFor(std::string_view packId) const {
    return Services::Revive::IsCoinsOffer(m_config, packId) || IsReviveOffer(packId);
}

std::vector<Services::Rewards::GameRewardEntry> ReviveOfferContentSearcher::GetPackContent(
    std::string_view packId, Services::Purchases::ContentId) const {
    if (Services::Revive::IsCoinsOffer(m_config, packId)) return {{RewardType::Coins, m_config.reviveOfferAmountCoins}};
    return {{RewardType::ReviveMoves, m_offer.CalculateMovesToOffer()}};
}

bool ReviveMovesOfferProcessor::GiveReward(const std::string& productId, const std::string&, bool) {
    if (!IsReviveOffer(productId) || Services::Revive::IsCoinsOffer(m_config, productId)) return false;
    m_userData.Data<Services::Saves::MovesOfferSaveData>().hasPendingPurchase = true;
    m_userData.SavePlayerData();
    return true;
}

}
