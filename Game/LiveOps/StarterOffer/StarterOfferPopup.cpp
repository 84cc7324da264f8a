#include "Game/LiveOps/StarterOffer/StarterOfferPopup.h"

#include "Engine/Events/DisposableAction.h"
#include "Game/Services/Foundation/Texts/Blank.h"
#include "Game/Services/Trade/Purchases/IPurchaseOrchestrator.h"
#include "Game/Services/Trade/ShopAnalytics/ShopAnalyticsService.h"
#include "Game/Services/Trade/WebShop/AppChargePriceFormatter.h"

namespace Game::LiveOps::StarterOffer {

namespace PaymentProcessorIds = Services::ShopAnalytics::PaymentProcessorIds;
using Services::Purchases::NativeProviderId;

static constexpr const char* LogKey = "StarterOfferPopupPresenter";
static constexpr const char* WebShopProviderId = PaymentProcessorIds::AppCharge;

void StarterOfferPopupView::SetDiscount(int32_t percent) {
    m_discount->SetTextByKey("StarterOffer/Percent", {std::to_string(percent)});
}

void StarterOfferPopupView::BuildPackContent(const Shop::SpecialPackViewContentBuilder& builder,
                                             std::span<const GameRewardEntry> rewards, RewardType excluded) {
    AddRewards(*m_rewards, builder, rewards, excluded, StarterOfferOpsId);
}

void StarterOfferPopupView::ShowMainReward(const std::string& icon, const std::string& amountText) {
    m_mainRewardIcon->SetSprite(icon);
    m_mainRewardText->SetTextOrKey(amountText);
    m_mainReward->SetActive(true);
}

void StarterOfferPopupView::ShowLayout(bool isDual) {
    m_oneButton->SetActive(!isDual);
    m_twoButtons->SetActive(isDual);
}

void StarterOfferPopupView::SetAlternativeButtonLoading() {
    m_alternative->SetLoading();
    m_oldPrice->Owner().SetActive(false);
}

void StarterOfferPopupView::SetAlternativeButtonPrice(const PriceLabel& price, const PriceLabel& oldPrice) {
    m_alternative->SetPrice(price);
    const std::string& old = Shop::GetDisplayPrice(oldPrice, *m_oldPrice);
    m_oldPrice->SetText(old);
    m_oldPrice->Owner().SetActive(!Services::Texts::IsBlank(old));
}

void StarterOfferPopupPresenter::Initialize() {
    Start(m_offer.Notifier(), Services::Analytics::ScreenAnalyticsKeys::StarterOffer);
    On(View().BuyPressed, [this]() -> Task<> { co_await m_purchases.PurchaseItem(Payload().placement, NativeProviderId); });
    On(View().NativeBuyPressed, [this] { return Buy(NativeProviderId); });
    On(View().AlternativeBuyPressed, [this] { return Buy(WebShopProviderId); });
    On(m_offer.Notifier().StoreStatusChanged, [this](bool isReady) { OnStoreStatusChanged(isReady); });

    ShowContent();
    ShowSingleLayout();
    View().SetNativeButtonLoading();
    View().SetAlternativeButtonLoading();
    RunWhileOpen(SetupPaymentLayout());
}

void StarterOfferPopupPresenter::ShowContent() {
    const auto* type = m_rewards.GetOfferTypeConfig(Payload().offerType);
    const auto rewards = m_rewards.GetCurrentOfferRewards();
    const auto mainReward = Get<StarterOfferMainRewardResolver>().Resolve(rewards);
    if (type) View().SetDiscount(type->discountTag);
    if (type) View().BuildPackContent(Get<Shop::SpecialPackViewContentBuilder>(), rewards, mainReward.type);
    if (type && mainReward.HasValue()) {
        View().ShowMainReward(mainReward.icon, mainReward.amountText);
    } else {
        View().HideMainReward();
    }
}

Task<> StarterOfferPopupPresenter::SetupPaymentLayout() {
    if (!co_await IsSoldInWebShop()) co_return;
    m_isDualLayout = true;
    View().ShowDualButtonLayout();
    RefreshNativePrice();
    co_await LoadAlternativePrice();
}

Task<bool> StarterOfferPopupPresenter::IsSoldInWebShop() {
    Services::Purchases::IAlternativePaymentProvider* webShop = nullptr;
    for (auto* provider : Services().All<Services::Purchases::IAlternativePaymentProvider>()) {
        if (provider->ProviderId() == WebShopProviderId) webShop = provider;
    }
    co_return (webShop && co_await webShop->CanHandleAsync(m_offer.GetProductId()));
}

Task<> StarterOfferPopupPresenter::LoadAlternativePrice() {
    const std::string productId = m_offer.GetProductId();
    const std::string offerId = Get<Services::WebShop::IAppChargeOfferProductMapper>().TryResolveOfferId(productId);
    if (offerId.empty()) {
        m_logger.Warning("IAP | {0} | No appChargeOfferId for productId '{1}' in config, button stays loading", LogKey,
                         productId);
        co_return;
    }
    m_alternativeOffer = co_await Get<Services::WebShop::IAppChargeOfferPriceLoader>().LoadAsync(offerId);
    if (m_alternativeOffer) co_return ShowAlternativePrice();
    m_logger.Warning("IAP | {0} | AppCharge price is unavailable, falling back to the native button", LogKey);
    ShowSingleLayout();
}

PriceLabel StarterOfferPopupPresenter::StorePrice() const {
    return {m_purchases.IsStoreInitialized() ? m_purchases.GetLocalizedPrice() : "", m_purchases.GetIsoPrice()};
}

void StarterOfferPopupPresenter::ShowSingleLayout() {
    m_isDualLayout = false;
    View().ShowSingleButtonLayout();
    RefreshSinglePrice();
}

void StarterOfferPopupPresenter::RefreshSinglePrice() {
    m_purchases.IsStoreInitialized() ? View().SetBuyButtonContent(StorePrice()) : View().SetBuyButtonLoaderState();
}

void StarterOfferPopupPresenter::RefreshNativePrice() {
    m_purchases.IsStoreInitialized() ? View().SetNativeButtonPrice(StorePrice()) : View().SetNativeButtonLoading();
}

void StarterOfferPopupPresenter::ShowAlternativePrice() {
    if (!m_alternativeOffer) return;
    const PriceLabel store = StorePrice();
    View().SetAlternativeButtonPrice(
        Services::WebShop::AppChargePriceFormatter::Build(m_alternativeOffer->price, m_alternativeOffer->currencyCode,
                                                          store.localized, store.iso),
        store);
}

void StarterOfferPopupPresenter::OnStoreStatusChanged(bool isReady) {
    if (m_isDualLayout) {
        RefreshNativePrice();
        ShowAlternativePrice();
    } else if (isReady) {
        RefreshSinglePrice();
    } else {
        View().SetBuyButtonLoaderState();
    }
}

Task<> StarterOfferPopupPresenter::Buy(std::string provider) {
    if (m_choiceLocked) co_return;
    m_choiceLocked = true;
    const Engine::DisposableAction unlock([this] { m_choiceLocked = false; });
    TrackAction("buy", provider == NativeProviderId ? PaymentProcessorIds::Native : provider);
    co_await m_purchases.PurchaseItem(Payload().placement, provider);
}

Task<> StarterOfferPopupPresenter::OnClosePressed() {
    if (!m_choiceLocked) co_await OfferPopupPresenter::OnClosePressed();
}

}
