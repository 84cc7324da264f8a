#pragma once

#include "Game/LiveOps/Offers/OfferWidget.h"
#include "Game/LiveOps/StarterOffer/StarterOfferLifecycleController.h"
#include "Game/Services/Interface/Offers/IStarterOfferService.h"
#include "Game/Services/Trade/Purchases/IAlternativePaymentProvider.h"
#include "Game/Shop/Packs/SpecialPacks.h"

namespace Game::Services::Configuration {
struct StarterOfferConfig;
}

namespace Game::LiveOps::StarterOffer {

using Services::Offers::StarterOfferAnalyticsContext;

class StarterOfferService : public OfferService,
                            public Services::Offers::IStarterOfferService,
                            public Services::Offers::IStarterOfferOnRevive,
                            public Services::Purchases::IAlternativePaymentUiOverride,
                            public Shop::IShopOffer {
public:
    explicit StarterOfferService(Engine::Container& services)
        : OfferService(services, StarterOfferOpsId, services.Get<StarterOfferLifecycleController>()) {}

    bool IsOfferActive() const override { return m_isOfferActive; }
    // Unlike IsOfferActive, this also checks that the offer's time is not up.
    bool IsOfferValidAndActive() const;
    void StartTimer() override { m_offer.StartTimer(); }

    Task<bool> CanShowPopupAsync(bool isWidget) override { return CanOpenPopupAsync(isWidget); }
    Task<> TryShowStarterOfferPopupAsync(std::string placement) override;
    // Opens the popup even if it was shown before. Returns false if there is no offer.
    Task<bool> TryShowOnDemandAsync(std::string placement) { return Show(std::move(placement), true); }
    StarterOfferAnalyticsContext GetAnalyticsContext() const override;

    // IAlternativePaymentUiOverride. If the web shop also sells the pack, the popup has one button for the store and
    // one for the web shop. So the window that usually asks where to buy is not needed.
    bool Handles(const std::string& productId) const override { return m_rewards.IsStarterPack(productId); }
    Task<bool> ShowAsync(std::string, std::string placement) override { return TryShowOnDemandAsync(std::move(placement)); }

    // IStarterOfferOnRevive
    bool HasActiveOfferShow() const override { return m_offer.HasActiveOfferShow(); }
    bool IsAvailableOnRevive(int32_t reviveCoins) const override;
    std::vector<GameRewardEntry> GetCurrentOfferRewards() const override { return m_rewards.GetCurrentOfferRewards(); }
    int32_t GetCurrentDiscountTag() const override { return m_rewards.GetCurrentDiscountTag(); }
    StarterOfferMainReward GetMainReward() const override { return m_mainReward.Resolve(GetCurrentOfferRewards()); }
    std::string GetLocalizedPrice() const override { return m_offer.Purchases().GetLocalizedPrice(); }
    std::string GetIsoPrice() const override { return m_offer.Purchases().GetIsoPrice(); }
    GameplayOfferNotifier& Notifier() override { return m_offer.Notifier(); }

    // IShopOffer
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
    explicit StarterOfferWidget(Engine::Container& services)
        : OfferWidget(services, services.Get<StarterOfferLifecycleController>(), services.Get<StarterOfferService>()) {}

    Task<> HandleTapAsync() override { return Get<StarterOfferService>().TryShowStarterOfferPopupAsync("widget"); }
};

}
