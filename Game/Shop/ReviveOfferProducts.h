#pragma once

#include "Game/Services/Player/Revive/IReviveMovesOfferService.h"
#include "Game/Services/Trade/Purchases/Contents/IPackContentProvider.h"
#include "Game/Shop/ShopRewardProcessor.h"

namespace Game::Services::Configuration {
struct RevivesMovesOfferConfig;
}

namespace Game::Shop {

// The two products with which somebody who has run out of moves goes on. They bring moves, or coins to pay for them.
class ReviveOfferContentSearcher : public Services::Purchases::IPackContentSearcher {
public:
    ReviveOfferContentSearcher(const Services::Configuration::RevivesMovesOfferConfig& config,
                               const Services::Revive::IReviveMovesOfferService& offer)
        : m_config(config), m_offer(offer) {}

    bool IsValidFor(std::string_view packId) const override;
    std::vector<Services::Rewards::GameRewardEntry> GetPackContent(
        std::string_view packId, Services::Purchases::ContentId contentId = {}) const override;

private:
    const Services::Configuration::RevivesMovesOfferConfig& m_config;
    const Services::Revive::IReviveMovesOfferService& m_offer;
};

// Notes in the save that moves are paid for. They are there until a level has got them.
class ReviveMovesOfferProcessor : public IPurchaseRewardProcessor {
public:
    ReviveMovesOfferProcessor(const Services::Configuration::RevivesMovesOfferConfig& config,
                              Services::Saves::UserDataService& userData)
        : m_config(config), m_userData(userData) {}

    bool GiveReward(const std::string& productId, const std::string& placement, bool showRewardAnimations) override;

private:
    const Services::Configuration::RevivesMovesOfferConfig& m_config;
    Services::Saves::UserDataService& m_userData;
};

}
