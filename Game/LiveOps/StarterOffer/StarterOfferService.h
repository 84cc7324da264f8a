#pragma once

#include "Game/LiveOps/Offers/OfferWidget.h"
#include "Game/LiveOps/StarterOffer/StarterOfferPurchaseService.h"
#include "Game/Services/Interface/Offers/IStarterOfferService.h"
#include "Game/Services/Trade/Purchases/IAlternativePaymentProvider.h"
#include "Game/Shop/Packs/SpecialPacks.h"

namespace Game::Services::Configuration {
struct StarterOfferConfig;
}

namespace Game::LiveOps::StarterOffer {

using Services::Offers::StarterOfferAnalyticsContext;

class StarterOfferPopupController : public FeaturePopupController {
public:
    explicit StarterOfferPopupController(Engine::Container& services) : FeaturePopupController(services, "Starter offer") {}
};

// The pack for new players, as the rest of the game knows it. Its popup comes by itself once for each pack and start of the
// game, and in place of the question who shall sell it, because it has a button for each.
class StarterOfferService : public OfferService,
                            public Services::Offers::IStarterOfferService,
                            public Services::Offers::IStarterOfferOnRevive,
                            public Services::Purchases::IAlternativePaymentUiOverride,
                            public Shop::IShopOffer {
public:
    explicit StarterOfferService(Engine::Container& services);

    bool IsOfferActive() const override { return m_isOfferActive; }
    // It was activated, and its time is not up.
    bool IsOfferValidAndActive() const;
    void StartTimer() override;

    Task<bool> CanShowPopupAsync(bool isWidget) override;
    Task<> TryShowStarterOfferPopupAsync(std::string placement) override;
    // The same, also if it was shown already. Says whether it was shown now.
    Task<bool> TryShowOnDemandAsync(std::string placement) { return Show(std::move(placement), true); }
    StarterOfferAnalyticsContext GetAnalyticsContext() const override;

    // Who sells it.
    bool Handles(const std::string& productId) const override { return m_rewards.IsStarterPack(productId); }
    Task<bool> ShowAsync(std::string, std::string placement) override { return TryShowOnDemandAsync(std::move(placement)); }

    // Below a lost level.
    bool HasActiveOfferShow() const override { return Parts().lifecycle.HasActiveOfferShow(); }
    bool IsAvailableOnRevive(int32_t reviveCoins) const override;
    std::vector<GameRewardEntry> GetCurrentOfferRewards() const override { return m_rewards.GetCurrentOfferRewards(); }
    int32_t GetCurrentDiscountTag() const override { return m_rewards.GetCurrentDiscountTag(); }
    StarterOfferMainReward GetMainReward() const override { return m_mainReward.Resolve(GetCurrentOfferRewards()); }
    std::string GetLocalizedPrice() const override { return Parts().purchases.GetLocalizedPrice(); }
    std::string GetIsoPrice() const override { return Parts().purchases.GetIsoPrice(); }
    GameplayOfferNotifier& Notifier() override { return Parts().notifier; }

    // In the shop.
    std::string_view ShopPackId() const override { return ShopSlotId; }
    Task<std::optional<Shop::OfferPack>> GetPackAsync(std::string placement) override;
    void OnPackShown(bool) override { StartTimer(); }

private:
    Task<bool> Show(std::string placement, bool evenIfShown);

    const Configuration::StarterOfferConfig& m_config = Get();
    const StarterOfferRewardProvider& m_rewards = Get<StarterOfferRewardProvider>();
    const StarterOfferMainRewardResolver& m_mainReward = Get<StarterOfferMainRewardResolver>();
};

class StarterOfferWidget : public OfferWidget {
public:
    explicit StarterOfferWidget(Engine::Container& services) : OfferWidget(services, services.Get<StarterOfferService>()) {}

    Task<> HandleTapAsync() override { return Get<StarterOfferService>().TryShowStarterOfferPopupAsync("widget"); }
};

}
