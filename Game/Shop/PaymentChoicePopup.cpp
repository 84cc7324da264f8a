#include "Game/Shop/PaymentChoicePopup.h"

#include "Game/Services/Connections/Analytics/Vocabulary.h"
#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Foundation/Texts/GroupedNumber.h"
#include "Game/Services/Trade/WebShop/AppChargePriceFormatter.h"
#include "Modules/Input/BlockableInput.h"

namespace Game::Shop {

using namespace Services;
using Configuration::AppChargeBonusType;
using Configuration::AppChargePriceMode;
namespace PaymentProcessorIds = ShopAnalytics::PaymentProcessorIds;
namespace ScreenKeys = Analytics::ScreenAnalyticsKeys;

void PaymentChoicePopupView::HideAlternativeButton() {
    m_alternative->Owner().SetActive(false);
    HideBonusRibbon();
}

void PaymentChoicePopupView::SetBonusRibbon(int32_t percent) {
    m_ribbon->SetActive(true);
    m_coins->SetActive(false);
    m_percent->SetActive(true);
    m_percent->Get<Label>()->SetTextByKey("Percent/Bonus", {std::to_string(percent)});
}

void PaymentChoicePopupView::SetCoinsRibbon() {
    m_ribbon->SetActive(true);
    m_coins->SetActive(true);
    m_percent->SetActive(false);
}

void PaymentChoicePopupView::SetBonusBadge(int32_t coins) {
    m_badge->SetActive(true);
    m_amount->SetText("+" + Texts::ToGroupedString(coins));
}

void PaymentChoicePopupPresenter::Initialize() {
    On(View().ClosePressed, [this] { RunWhileOpen(Choose(&PaymentChoicePopupPresenter::Cancel)); });
    On(View().BuyOnWebPressed, [this] { RunWhileOpen(Choose(&PaymentChoicePopupPresenter::BuyOnWeb)); });
    On(View().BuyInAppPressed, [this] { RunWhileOpen(Choose(&PaymentChoicePopupPresenter::BuyInApp)); });
    On(Get<Purchases::IIAPPurchasesNotifier>().FiredStoreInitializationComplete, [this](bool isReady) {
        if (!isReady) return;
        ShowStorePrice();
        ShowWebPrice();  // the web price is formatted like the store price
    });
    Get<Analytics::GameplayScreenAnalytics>().SendPopupShowEvent(
        {.placement = Payload().placement, .screenName = ScreenKeys::PaymentChoice});
    ShowStorePrice();
    ShowBonus();
    StartLoadingWebPrice();
}

void PaymentChoicePopupPresenter::ShowStorePrice() {
    const std::string& id = Payload().productId;
    if (m_store.IsInitialized()) {
        View().SetNativeButtonPrice({m_store.GetProductPrice(id), m_store.GetProductPriceWithISO(id)});
    } else {
        View().SetNativeButtonLoading();
    }
}

void PaymentChoicePopupPresenter::ShowBonus() {
    auto& logger = Get<Velmora::Logging::IGlobalLogger>();
    const auto* product = Get<WebShop::IAppChargeOfferProductMapper>().TryGetProduct(Payload().productId);
    if (!product || product->Mode(logger) != AppChargePriceMode::Bonus || product->bonusValue < 1) {
        View().HideBonusRibbon();
    } else if (product->BonusType(logger) == AppChargeBonusType::Percent) {
        View().SetBonusRibbon(product->bonusValue);
    } else {
        View().SetCoinsRibbon();
    }
    const int32_t coins = Get<WebShop::IAppChargeBonusProvider>().CalculateBonusAmount(Payload().productId);
    if (coins > 0) {
        View().SetBonusBadge(coins);
    } else {
        View().HideBonusBadge();
    }
}

void PaymentChoicePopupPresenter::StartLoadingWebPrice() {
    View().SetAlternativeButtonLoading();
    if (m_webShop.IsInitialized()) {
        RunWhileOpen(LoadWebPrice());
    } else {
        On(m_webShop.Initialized, [this] { RunWhileOpen(LoadWebPrice()); });
    }
}

Task<> PaymentChoicePopupPresenter::LoadWebPrice() {
    m_webPrice = co_await Get<WebShop::IAppChargeOfferPriceLoader>().LoadAsync(Payload().offerId);
    if (m_webPrice) {
        ShowWebPrice();
    } else {
        View().HideAlternativeButton();
    }
}

void PaymentChoicePopupPresenter::ShowWebPrice() {
    if (!m_webPrice) return;
    const std::string& id = Payload().productId;
    const bool isReady = m_store.IsInitialized();
    View().SetAlternativeButtonPrice(WebShop::AppChargePriceFormatter::Build(
        m_webPrice->price, m_webPrice->currencyCode, isReady ? m_store.GetProductPrice(id) : std::string(),
        isReady ? m_store.GetProductPriceWithISO(id) : std::string()));
}

Task<> PaymentChoicePopupPresenter::Choose(Choice choice) {
    if (std::exchange(m_isChoiceLocked, true)) co_return;
    try {
        if (co_await (this->*choice)()) co_return;
    } catch (const std::exception&) {
        Get<Engine::Frame>().Errors().Report(std::current_exception());
    }
    m_isChoiceLocked = false;
    ShowWebPrice();
}

Task<bool> PaymentChoicePopupPresenter::BuyOnWeb() {
    TrackClick(ScreenKeys::Buy, PaymentProcessorIds::AppCharge);
    if (!co_await IsOnline()) co_return false;
    View().SetAlternativeButtonLoading();
    auto& input = Get<Velmora::Input::BlockableInput>();
    auto& checkout = Get<WebShop::IAppChargeCheckout>();
    if (!co_await input.WithBlockUI(checkout.PurchaseAsync(Payload().offerId, Payload().placement))) co_return false;
    // AppChargePaymentProvider closes this window when the browser covers it.
    Payload().awaiter.SetValue(PaymentChoiceResult::BuyOnWeb);
    co_return true;
}

Task<bool> PaymentChoicePopupPresenter::BuyInApp() {
    TrackClick(ScreenKeys::Buy, PaymentProcessorIds::Native);
    if (!co_await IsOnline()) co_return false;
    Run(CloseWith(PaymentChoiceResult::BuyInApp));
    co_return true;
}

Task<bool> PaymentChoicePopupPresenter::Cancel() {
    TrackClick(ScreenKeys::Close, "");
    Run(CloseWith(PaymentChoiceResult::Cancelled));
    co_return true;
}

Task<> PaymentChoicePopupPresenter::CloseWith(PaymentChoiceResult result) {
    co_await CloseAsync();
    Payload().awaiter.SetValue(result);
}

Task<bool> PaymentChoicePopupPresenter::IsOnline() {
    return Get<InternetReachability::OnlineActionHandler>().TryRunOnlineAndServerActionAsync({}, Payload().placement);
}

void PaymentChoicePopupPresenter::TrackClick(const char* action, const char* paymentProcessor) {
    const auto& [awaiter, productId, offerId, placement] = Payload();
    if (action == std::string_view(ScreenKeys::Buy)) {
        Get<ShopAnalytics::IShopAnalyticsService>().TrackIapClick(productId, placement, paymentProcessor);
    }
    Get<Analytics::GameplayScreenAnalytics>().SendPopupActionEvent({.placement = placement,
                                                                    .screenName = ScreenKeys::PaymentChoice,
                                                                    .action = action,
                                                                    .paymentProcessor = paymentProcessor});
}

}
