#include "Game/Shop/ShopWindowPresenter.h"

#include <set>

#include "Game/Services/Connections/Analytics/Senders/LoadingScreenAnalytics.h"
#include "Game/Services/Content/Catalogues/Products.h"
#include "Game/Services/Foundation/Configuration/Sections/Ads.h"
#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Foundation/InternetReachability/OnlineActionHandler.h"
#include "Game/Services/Foundation/Rewards/RewardEntries.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/Texts/IgnoringCase.h"
#include "Game/Services/Foundation/Time/InactivityService.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Services/Interface/Popups/LoaderWithSpinnerPopupService.h"
#include "Game/Services/Interface/TopBar/CoinsButtonStateService.h"
#include "Game/Services/Interface/TopBar/HoodAccessService.h"
#include "Game/Services/Interface/Ui/Paginator/PriorityItemsSorter.h"
#include "Game/Services/Player/CloudSave/CloudSaveAnalyticsPlacementHolder.h"
#include "Game/Services/Player/Inventory/InventoryService.h"
#include "Game/Services/Player/Lives/ILivesService.h"
#include "Game/Services/Trade/Ads/IAdsService.h"
#include "Game/Services/Trade/Purchases/PurchaseFlow.h"
#include "Modules/Layers/LayerCommunicatorService.h"
#include "Modules/Segmentation/RemoteSegmentationService.h"

namespace Game::Shop {

using Services::Texts::EqualIgnoringCase;

using namespace Services::LayerCommunication;
using Velmora::Layers::LayerCommunicatorService;
namespace Constants = Services::Catalogues::IAPProductsConstants;

static constexpr std::string_view LogKey = "ShopWindowPresenter";

ShopWindowPresenter::ShopWindowPresenter(Engine::Container& services)
    : Presenter(services), m_offers(services.All<IShopOffer>()), m_packsUnderWay(Get<Engine::Frame>().Errors()) {}

void ShopWindowPresenter::Initialize() {
    m_analytics.TrackPopupOpenAction(Payload().placement);
    KeepWhileOpen(Services::CloudSave::EnterOverlay(Get<Services::CloudSave::ICloudSaveAnalyticsPlacementHolder>(),
                                                    Services::CloudSave::CloudSaveAnalyticsPlacement::Shop));
    Get<LayerCommunicatorService>().Send(UpdateHoodStateEvent{InvokeSource::MainScreen});
    KeepWhileOpen(Get<Services::TopBar::CoinsButtonStateService>().PushSuppression());
    auto topBar = Get<Services::TopBar::HoodAccessService>().AccessFrom(GameWindowsNames::ShopView);
    if (!Payload().isSection) topBar.HideCounter(Services::TopBar::HoodCounterId::Lives);
    KeepUntilGone(std::move(topBar));

    View().Initialize({m_formatter, Get<SpecialPackViewContentBuilder>()}, m_useNewUi);
    View().SetCloseAvailable(!Payload().isSection);
    On(View().ClosePressed, [this] { return OnClosePressed(); });
    On(View().BuySpecialPackPressed, [this](const std::string& productId) { BuySpecialPack(productId); });
    On(View().BuyCoinsPackPressed, [this](const std::string& packId) { BuyCoinsPack(packId); });
    On(View().BuyNoAdsPackPressed, [this] { Buy(Constants::NoAdsKey, Payload().placement); });

    SubscribeToPurchases();
    SubscribeToOffers();
    SetupView();
    RunWhileOpen([this]() -> Task<> {
        co_await WaitForPacks();
        View().PlayShowAnimation();
    });
}

void ShopWindowPresenter::Release() { m_packsUnderWay.EndAll(); }

void ShopWindowPresenter::SubscribeToPurchases() {
    KeepWhileOpen(Get<Services::Inventory::InventoryService>()
                      .Observe(Services::Inventory::InventoryElements::Coins)
                      .Subscribe([this](int32_t) { RefreshView(); }));
    On(m_purchases.OnPurchaseCompleted, [this](const std::string&, bool isBought) {
        if (isBought) RefreshView();
    });
    On(Get<Services::Purchases::IIAPPurchasesNotifier>().FiredStoreInitializationComplete, [this](bool isReady) {
        if (isReady) SetupView();
    });
    On(m_rewardedCoins.Claimed, [this] { SetupRewardedTimer(); });
    using Segmentation = Velmora::Segmentation::RemoteSegmentationService;
    if (auto* configuration = Services().Try<Segmentation>()) {
        On(configuration->ConfigUpdated, [this](Velmora::Segmentation::ConfigUpdateResult result) {
            if (result == Velmora::Segmentation::ConfigUpdateResult::Success) RunWhileOpen(RefreshContentAsync());
        });
    }
}

void ShopWindowPresenter::SubscribeToOffers() {
    for (IShopOffer* offer : m_offers) {
        const auto hide = [this, offer] { View().HidePack(offer->ShopPackId()); };
        On(offer->Notifier().TimerEnd, hide);
        On(offer->Notifier().PurchaseCompleted, hide);
    }
}

void ShopWindowPresenter::SetupView() {
    Run(m_purchases.SyncNoAdsState());
    ShowNoAdsPack();
    ShowCoinsPacks();
    ShowSpecialPacks();
}

// Waits for the packs, so that the shop does not open empty.
Task<> ShopWindowPresenter::WaitForPacks() {
    constexpr double Patience = 0.3;
    auto& frame = Get<Engine::Frame>();
    const double end = frame.Time() + Patience;
    co_await frame.Until([&] { return m_packsUnderWay.IsIdle() || frame.Time() >= end; });
}

void ShopWindowPresenter::ShowSpecialPacks() {
    // Packs that are still loading from an earlier call would show outdated data.
    m_packsUnderWay.EndAll();
    auto& logger = Get<Velmora::Logging::IGlobalLogger>();
    const auto packs = Services::Ui::SortByPriority(m_shopConfig.shopBlocks.specialPacks);
    std::vector<std::string> displayed;
    for (const SpecialPack& pack : packs) {
        const auto* replacement = m_shopConfig.GetReplacedPack(pack.replacePackId);
        const bool hasReplacement = replacement && replacement->enable;
        if (!pack.enable && (FindOffer(pack.id) || !hasReplacement)) continue;
        const std::string& id = hasReplacement && (AdsRemoved() || !pack.enable) ? replacement->id : pack.id;
        if (std::ranges::any_of(displayed, [&](const auto& other) { return EqualIgnoringCase(other, id); })) {
            logger.Warning("{0} | special pack '{1}' resolves to an already displayed pack, skipped", LogKey, pack.id);
            continue;
        }
        displayed.push_back(id);
        // Each pack has its own task, so that a slow or failing offer does not delay the others.
        m_packsUnderWay.Run(ShowSpecialPack(pack));
    }
}

Task<> ShopWindowPresenter::ShowSpecialPack(SpecialPack pack) {
    IShopOffer* offer = FindOffer(pack.id);
    auto created = co_await CreatePackAsync(std::move(pack), offer);
    if (!created) co_return;
    View().CreateSpecialPack(*created);
    ArrangePacks();
    if (offer) offer->OnPackShown(m_shownOffers.emplace(Common(*created).packId, offer).second);
}

// Returns nullopt if the pack has nothing to sell.
Task<std::optional<OfferPack>> ShopWindowPresenter::CreatePackAsync(SpecialPack pack, IShopOffer* offer) {
    std::optional<OfferPack> created =
        SpecialPackPayload{.packId = pack.id, .specialPackRewards = m_packs.GetPackContent(pack.id)};
    if (offer) created = co_await offer->GetPackAsync(Payload().placement);
    if (!created) co_return std::nullopt;

    SpecialPackPayload& payload = Common(*created);
    if (const auto* replacement = m_shopConfig.GetReplacedPack(pack.replacePackId)) {
        payload.replacedPack = *replacement;
        payload.replacedPackRewards = m_packs.GetPackContent(replacement->id);
        payload.replacedPrice = PriceOf(replacement->id);
    }
    payload.specialPack = std::move(pack);
    payload.price = PriceOf(payload.packId);
    payload.adsRemoved = AdsRemoved();
    const bool isReplaced = UsesReplacedPack(payload.specialPack, payload.replacedPack, payload.adsRemoved);
    const auto& rewards = isReplaced ? payload.replacedPackRewards : payload.specialPackRewards;
    const bool sellsNothing = payload.adsRemoved && Services::Rewards::HasReward(rewards, RewardType::NoAds);
    if ((rewards.empty() && !offer) || sellsNothing) co_return std::nullopt;
    co_return created;
}

PackPrice ShopWindowPresenter::PriceOf(std::string_view productId) const {
    if (!m_store.IsInitialized()) return {};
    return {m_store.GetProductPrice(productId), m_store.GetProductPriceWithISO(productId)};
}

// If several offers have the same pack id, the one registered last applies.
IShopOffer* ShopWindowPresenter::FindOffer(std::string_view packId) const {
    const auto found = std::find_if(m_offers.rbegin(), m_offers.rend(),
                                    [&](const auto* offer) { return EqualIgnoringCase(offer->ShopPackId(), packId); });
    return found == m_offers.rend() ? nullptr : *found;
}

void ShopWindowPresenter::ShowNoAdsPack() {
    const auto& blocks = m_shopConfig.shopBlocks;
    if (AdsRemoved() || !blocks.noAdsEnable) return View().HideNoAdsPack();
    View().SetNoAdsPack(PriceOf(Constants::NoAdsKey), m_useNewUi || blocks.noAdsBottom);
}

void ShopWindowPresenter::ShowCoinsPacks() {
    std::vector<CoinPackPayload> packs;
    for (const auto& pack : m_shopConfig.shopBlocks.coinPacks) {
        CoinPackPayload payload{.coinsPack = pack,
                                .icon = m_products.GetCoinsPackSprite(pack.iconId, m_useNewUi),
                                .isRewarded = pack.IsRewarded()};
        payload.isTimer = payload.isRewarded && m_rewardedCoins.IsRecharging();
        if (!payload.isRewarded) payload.price = PriceOf(m_products.GetIdByConfigId(pack.id));
        packs.push_back(std::move(payload));
    }
    View().CreateCoinsPacks(packs);
    SetupRewardedTimer();
}

void ShopWindowPresenter::SetupRewardedTimer() {
    m_rewardedTimer = nullptr;
    const auto show = [this] {
        if (!m_rewardedCoins.IsRecharging()) return View().ShowRewardedCoinsRewardButton();
        View().ShowRewardedCoinsTimer(m_formatter.FormatTime(m_rewardedCoins.TimeLeft()));
    };
    show();
    if (!m_rewardedCoins.IsRecharging()) return;
    m_rewardedTimer =
        Get<Services::Time::TimerHandler>().AddTimer({.period = 1, .periodicCallback = Safe([show](double) { show(); })});
}

void ShopWindowPresenter::RefreshView() {
    if (AdsRemoved()) {
        View().RefreshSpecialPacks();
        View().HideNoAdsPack();
    }
    ArrangePacks();
}

void ShopWindowPresenter::ArrangePacks() {
    View().SetShowPacksOrder();
    View().SetPackPaginator(m_shopConfig.paginator);
}

Task<> ShopWindowPresenter::RefreshContentAsync() {
    {
        auto& spinner = Get<Services::Popups::LoaderWithSpinnerPopupService>();
        const Engine::DisposableAction over([this, &spinner] { Run(spinner.CloseAsync()); });
        co_await spinner.ShowAsync();
        Get<Services::Analytics::LoadingScreenAnalytics>().SendLoadingScreenShowEvent(
            Services::Analytics::LoadingScreenPlacementKeys::RefreshShopContent);
        SetupView();
        co_await WaitForPacks();
    }
    View().PlayShowAnimation();
}

void ShopWindowPresenter::BuySpecialPack(const std::string& productId) {
    const auto offer = m_shownOffers.find(productId);
    const std::string& placement = Payload().placement;
    Buy(productId, offer == m_shownOffers.end() ? placement : offer->second->OnBuyPressed(placement));
}

void ShopWindowPresenter::BuyCoinsPack(const std::string& packId) {
    const auto* rewarded = m_rewardedCoins.Pack();
    if (rewarded && rewarded->id == packId) return BuyRewardedCoinsPack();
    Buy(m_products.GetIdByConfigId(packId), Payload().placement);
}

void ShopWindowPresenter::Buy(std::string productId, std::string placement) {
    Get<Services::Purchases::PurchaseFlow>().Start(std::move(productId), std::move(placement), {}, {.placement = "shop"});
}

void ShopWindowPresenter::BuyRewardedCoinsPack() {
    Get<Services::InternetReachability::OnlineActionHandler>().TryRunOnlineAction(
        Safe([this] { m_rewardedCoins.Claim(Payload().placement); }),
        std::string(Engine::NameOf(Services::Ads::RewardedPlacement::shop)));
}

Task<> ShopWindowPresenter::OnClosePressed() {
    const bool hasBanner = EqualIgnoringCase(Payload().placement, "in_game") && m_adsConfig.inGameBannerEnabled &&
                           Get<Services::Lives::ILivesService>().IsAdsBannerAllowed();
    if (hasBanner) Get<Services::Ads::IAdsServiceProvider>().ShowBanner();
    Get<Services::Time::InactivityService>().Resume("Pause");
    m_analytics.TrackPopupCloseAction(Payload().placement);
    Get<LayerCommunicatorService>().Send(UpdateHoodStateEvent{Payload().invokeSource});
    co_await CloseAsync();
}

}
