#pragma once

#include "Game/LiveOps/BirthdayOffer/BirthdayOfferLifecycleController.h"
#include "Game/LiveOps/BirthdayOffer/BirthdayOfferService.h"
#include "Game/Services/Interface/Offers/OffersOnRevive.h"
#include "Game/Shop/Packs/SpecialPacks.h"

namespace Game::LiveOps::BirthdayOffer {

class BirthdayOfferPacks : public Shop::IShopOffer, public Services::Offers::IBirthdayOfferOnRevive, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    GameplayOfferNotifier& Notifier() override { return m_lifecycle.Notifier(); }

    std::string_view ShopPackId() const override { return "bd_offer"; }
    Task<std::optional<Shop::OfferPack>> GetPackAsync(std::string placement) override;
    void OnPackShown(bool isFirstTime) override;
    std::string OnBuyPressed(std::string placement) override;

    bool IsOfferActive() const override;
    Task<std::optional<Services::Offers::BirthdayOfferOnRevive>> GetActiveOfferAsync(std::string placement) override;

private:
    // Empty if there is nothing to sell to the player.
    std::optional<OfferPopupContentModel> GetContent(std::string placement) const;

    BirthdayOfferLifecycleController& m_lifecycle = Get();
    const BirthdayOfferRewardProvider& m_rewards = Get<BirthdayOfferRewardProvider>();
    const BirthdayOfferPopupContentBuilder& m_contents = Get<BirthdayOfferPopupContentBuilder>();
    const BirthdayOfferPrefabProvider& m_prefabs = Get<BirthdayOfferPrefabProvider>();
    BirthdayOfferPurchaseService& m_purchases = m_lifecycle.Purchases();
    BirthdayOfferAnalytics& m_analytics = Get();
};

}
