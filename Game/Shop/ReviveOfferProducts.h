#pragma once

#include "Game/Services/Player/Revive/IReviveMovesOfferService.h"
#include "Game/Services/Trade/Purchases/Contents/IPackContentProvider.h"
#include "Game/Shop/ShopRewardProcessor.h"

namespace Game::Services::Configuration {
struct RevivesMovesOfferConfig;
}

namespace Game::Shop {

// The contents of the two products that are offered to players who have run out of moves. They contain moves, or coins
// to pay for moves.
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

// Marks in the save that the player has paid for moves. The mark stays until a level has received them.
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
