#include "Game/Shop/ShopWindowPresenter.h"

#include <set>

#include "Game/Services/Ads/IAdsService.h"
#include "Game/Services/Analytics/LoadingScreenAnalytics.h"
#include "Game/Services/Catalogues/Products.h"
#include "Game/Services/CloudSave/CloudSaveAnalyticsPlacementHolder.h"
#include "Game/Services/InternetReachability/OnlineActionHandler.h"
#include "Game/Services/Inventory/InventoryService.h"
#include "Game/Services/LayerCommunication/Events.h"
#include "Game/Services/Lives/ILivesService.h"
#include "Game/Services/Popups/LoaderWithSpinnerPopupService.h"
#include "Game/Services/Purchases/PurchaseFlow.h"
#include "Game/Services/Rewards/RewardEntries.h"
#include "Game/Services/Texts/IgnoringCase.h"
#include "Game/Services/Time/InactivityService.h"
#include "Game/Services/TopBar/CoinsButtonStateService.h"
#include "Game/Services/TopBar/HoodAccessService.h"
#include "Game/Services/Ui/Paginator/PriorityItemsSorter.h"
#include "Modules/Layers/LayerCommunicatorService.h"
#include "Modules/Segmentation/RemoteSegmentationService.h"

namespace Game::Shop {

using Services::Texts::EqualIgnoringCase;

using namespace Services::LayerCommunication;
using Velmora::Layers::LayerCommunicatorService;
namespace Constants = Services::Catalogues::IAPProductsConstants;

static constexpr std::string_view LogKey = "ShopWindowPresenter";

ShopWindowPresenter::ShopWindowPresenter(Engine::Container& services)
    : Presenter(services), m_offers(services.All<IShopOffer>()), m_builds(Get<Engine::Frame>().Errors()) {}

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

    FollowPurchases();
    FollowOffers();
    RunWhileOpen([this]() -> Task<> {
        auto building = SetupView();
        co_await building.Settled();
        View().PlayShowAnimation();
        if (building.Error()) std::rethrow_exception(building.Error());
    });
}

void ShopWindowPresenter::FollowPurchases() {
    KeepWhileOpen(Get<Services::Inventory::InventoryService>()
                      .Observe(Services::Inventory::InventoryElements::Coins)
                      .Subscribe([this](int32_t) { RefreshView(); }));
    On(m_purchases.OnPurchaseCompleted, [this](const std::string&, bool isBought) {
        if (isBought) RefreshView();
    });
    On(Get<Services::Purchases::IIAPPurchasesNotifier>().FiredStoreInitializationComplete, [this](bool isReady) {
        if (isReady) RunWhileOpen(SetupView());
    });
    On(m_rewardedCoins.Claimed, [this] { SetupRewardedTimer(); });
    using Segmentation = Velmora::Segmentation::RemoteSegmentationService;
    if (auto* configuration = Services().Try<Segmentation>()) {
        On(configuration->ConfigUpdated, [this](Velmora::Segmentation::ConfigUpdateResult result) {
            if (result == Velmora::Segmentation::ConfigUpdateResult::Success) Run(RefreshContentAsync());
        });
    }
}

void ShopWindowPresenter::FollowOffers() {
    for (IShopOffer* offer : m_offers) {
        const auto hide = [this, offer] { View().HidePack(offer->ShopPackId()); };
        On(offer->Notifier().TimerEnd, hide);
        On(offer->Notifier().PurchaseCompleted, hide);
    }
}

Task<> ShopWindowPresenter::SetupView() {
    m_isBuildWanted = true;
    return m_builds.StartOrJoin(0, [this]() -> Task<> {
        while (std::exchange(m_isBuildWanted, false)) co_await SetupViewOnce();
    });
}

Task<> ShopWindowPresenter::SetupViewOnce() {
    Run(m_purchases.SyncNoAdsState());
    co_await ShowSpecialPacks();
    ShowNoAdsPack();
    ShowCoinsPacks();
}

Task<> ShopWindowPresenter::ShowSpecialPacks() {
    auto& logger = Get<Velmora::Logging::IGlobalLogger>();
    const auto packs = Services::Ui::SortByPriority(m_configs.shopConfig.shopBlocks.specialPacks);
    std::vector<std::string> displayed;
    for (const SpecialPack& pack : packs) {
        const auto* replacement = m_configs.shopConfig.GetReplacedPack(pack.replacePackId);
        const bool hasReplacement = replacement && replacement->enable;
        if (!pack.enable && (FindOffer(pack.id) || !hasReplacement)) continue;
        const std::string& id = hasReplacement && (AdsRemoved() || !pack.enable) ? replacement->id : pack.id;
        if (std::ranges::any_of(displayed, [&](const auto& other) { return EqualIgnoringCase(other, id); })) {
            logger.Warning("{0} | special pack '{1}' resolves to an already displayed pack, skipped", LogKey, pack.id);
            continue;
        }
        displayed.push_back(id);
        // An offer that fails does not keep the others away, nor the coins.
        auto showing = ShowSpecialPack(pack);
        co_await showing.Settled();
        if (showing.Error()) logger.Error(showing.Error(), "{0} | special pack '{1}' cannot be shown", LogKey, pack.id);
    }
    View().SetShowPacksOrder();
    View().SetPackPaginator(m_configs.shopConfig.paginator);
}

Task<> ShopWindowPresenter::ShowSpecialPack(SpecialPack pack) {
    IShopOffer* offer = FindOffer(pack.id);
    auto created = co_await CreatePackAsync(std::move(pack), offer);
    if (!created) co_return;
    View().CreateSpecialPack(*created);
    if (offer) offer->OnPackShown(m_shownOffers.emplace(Common(*created).packId, offer).second);
}

// Nothing if there is nothing to sell.
Task<std::optional<OfferPack>> ShopWindowPresenter::CreatePackAsync(SpecialPack pack, IShopOffer* offer) {
    std::optional<OfferPack> created =
        SpecialPackPayload{.packId = pack.id, .specialPackRewards = m_packs.GetPackContent(pack.id)};
    if (offer) created = co_await offer->GetPackAsync(Payload().placement);
    if (!created) co_return std::nullopt;

    SpecialPackPayload& payload = Common(*created);
    if (const auto* replacement = m_configs.shopConfig.GetReplacedPack(pack.replacePackId)) {
        payload.replacedPack = *replacement;
        payload.replacedPackRewards = m_packs.GetPackContent(replacement->id);
        payload.replacedPrice = PriceOf(replacement->id);
    }
    payload.specialPack = std::move(pack);
    payload.price = PriceOf(payload.packId);
    payload.inAppInitialized = m_store.IsInitialized();
    payload.adsRemoved = AdsRemoved();
    const bool isReplaced = UsesReplacedPack(payload.specialPack, payload.replacedPack, payload.adsRemoved);
    const auto& rewards = isReplaced ? payload.replacedPackRewards : payload.specialPackRewards;
    const bool sellsNothing = payload.adsRemoved && Services::Rewards::HasReward(rewards, RewardType::NoAds);
    if ((rewards.empty() && !offer) || sellsNothing) co_return std::nullopt;
    co_return created;
}

PackPrice ShopWindowPresenter::PriceOf(std::string_view productId) const {
    return {m_store.GetProductPrice(productId), m_store.GetProductPriceWithISO(productId)};
}

// The last one registered counts.
IShopOffer* ShopWindowPresenter::FindOffer(std::string_view packId) const {
    const auto found = std::find_if(m_offers.rbegin(), m_offers.rend(),
                                    [&](const auto* offer) { return EqualIgnoringCase(offer->ShopPackId(), packId); });
    return found == m_offers.rend() ? nullptr : *found;
}

void ShopWindowPresenter::ShowNoAdsPack() {
    const auto& blocks = m_configs.shopConfig.shopBlocks;
    if (AdsRemoved() || !blocks.noAdsEnable) return View().HideNoAdsPack();
    View().SetNoAdsPack(PriceOf(Constants::NoAdsKey), m_store.IsInitialized(), m_useNewUi || blocks.noAdsBottom);
}

void ShopWindowPresenter::ShowCoinsPacks() {
    std::vector<CoinPackPayload> packs;
    for (const auto& pack : m_configs.shopConfig.shopBlocks.coinPacks) {
        CoinPackPayload payload{.coinsPack = pack,
                                .icon = m_products.GetCoinsPackSprite(pack.iconId, m_useNewUi),
                                .isRewarded = pack.IsRewarded()};
        payload.inAppInitialized = payload.isRewarded || m_store.IsInitialized();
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

// What was bought may have removed the advertisements.
void ShopWindowPresenter::RefreshView() {
    if (AdsRemoved()) {
        View().RefreshSpecialPacks();
        View().HideNoAdsPack();
    }
    View().SetShowPacksOrder();
    View().SetPackPaginator(m_configs.shopConfig.paginator);
}

Task<> ShopWindowPresenter::RefreshContentAsync() {
    auto& spinner = Get<Services::Popups::LoaderWithSpinnerPopupService>();
    co_await spinner.ShowAsync();
    Get<Services::Analytics::LoadingScreenAnalytics>().SendLoadingScreenShowEvent(
        Services::Analytics::LoadingScreenPlacementKeys::RefreshShopContent);
    auto building = SetupView();
    co_await building.Settled();
    co_await spinner.CloseAsync();
    if (building.Error()) std::rethrow_exception(building.Error());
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
    Run([](Services::Purchases::PurchaseFlow& purchases, std::string product,
           std::string from) -> Task<> { co_await purchases.BuyAsync(std::move(product), std::move(from)); },
        std::ref(Get<Services::Purchases::PurchaseFlow>()), std::move(productId), std::move(placement));
}

void ShopWindowPresenter::BuyRewardedCoinsPack() {
    Get<Services::InternetReachability::OnlineActionHandler>().TryRunOnlineAction(
        Safe([this] { m_rewardedCoins.Claim(Payload().placement); }),
        std::string(Engine::NameOf(Services::Ads::RewardedPlacement::shop)));
}

Task<> ShopWindowPresenter::OnClosePressed() {
    const bool hasBanner = EqualIgnoringCase(Payload().placement, "in_game") && m_configs.adsConfig.inGameBannerEnabled &&
                           Get<Services::Lives::ILivesService>().IsAdsBannerAllowed();
    if (hasBanner) Get<Services::Ads::IAdsServiceProvider>().ShowBanner();
    Get<Services::Time::InactivityService>().Resume("Pause");
    m_analytics.TrackPopupCloseAction(Payload().placement);
    Get<LayerCommunicatorService>().Send(UpdateHoodStateEvent{Payload().invokeSource});
    co_await CloseAsync();
}

}
