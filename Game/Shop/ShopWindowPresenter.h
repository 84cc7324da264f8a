#pragma once

#include <map>

#include "Game/Services/Content/Catalogues/IAPStorageDataProvider.h"
#include "Game/Services/Foundation/Configuration/IUiVariantConfig.h"
#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Foundation/Saves/Records/Shop.h"
#include "Game/Services/Foundation/Time/TimerHandler.h"
#include "Game/Services/Trade/Purchases/Contents/IPackContentProvider.h"
#include "Game/Services/Trade/Purchases/IIAPPurchasesNotifier.h"
#include "Game/Services/Trade/Purchases/IPurchaseOrchestrator.h"
#include "Game/Services/Trade/ShopAnalytics/ShopAnalyticsService.h"
#include "Game/Shop/RewardedCoins.h"
#include "Game/Shop/ShopWindow.h"

namespace Game::Services::Configuration {
struct AdsConfigs;
}

namespace Game::Shop {

// The shop. It is a page of the menu, or a window over a level or a popup. It only starts purchases. Their rewards are
// given by the implementations of IPurchaseRewardProcessor.
class ShopWindowPresenter : public Presenter<IShopWindowView, ShopWindowPayload> {
public:
    explicit ShopWindowPresenter(Engine::Container& services);
    void Initialize() override;
    void Release() override;

private:
    void SubscribeToPurchases();
    void SubscribeToOffers();

    void SetupView();
    void ShowSpecialPacks();
    Task<> WaitForPacks();
    Task<> ShowSpecialPack(SpecialPack pack);
    Task<std::optional<OfferPack>> CreatePackAsync(SpecialPack pack, IShopOffer* offer);
    void ShowNoAdsPack();
    void ShowCoinsPacks();
    void SetupRewardedTimer();
    Task<> RefreshContentAsync();
    void RefreshView();
    void ArrangePacks();

    PackPrice PriceOf(std::string_view productId) const;
    IShopOffer* FindOffer(std::string_view packId) const;
    bool AdsRemoved() const { return m_userData.Data<Services::Saves::ShopData>().adsRemoved; }

    void BuySpecialPack(const std::string& productId);
    void BuyCoinsPack(const std::string& packId);
    void Buy(std::string productId, std::string placement);
    void BuyRewardedCoinsPack();
    Task<> OnClosePressed();

    const Services::Configuration::ShopConfig& m_shopConfig = Get();
    const Services::Configuration::AdsConfigs& m_adsConfig = Get();
    Services::Saves::UserDataService& m_userData = Get();
    Services::Purchases::IAPPurchaseService& m_store = Get();
    Services::Purchases::IPurchaseOrchestrator& m_purchases = Get();
    Services::Purchases::IPackContentProvider& m_packs = Get();
    const Services::Catalogues::IAPStorageDataProvider& m_products = Get<Services::Catalogues::IAPStorageDataProvider>();
    Services::ShopAnalytics::IShopAnalyticsService& m_analytics = Get();
    const Services::Localization::ITimerFormatter& m_formatter = Get<Services::Localization::ITimerFormatter>();
    RewardedCoins& m_rewardedCoins = Get();
    const bool m_useNewUi = Get<Services::Configuration::IUiVariantConfig>().UseNewUI();
    const std::vector<IShopOffer*> m_offers;

    std::map<std::string, IShopOffer*> m_shownOffers;  // by product id
    Engine::TaskScope m_packsUnderWay;
    Services::Time::Timer m_rewardedTimer;
};

}
