#pragma once

#include "Game/Services/Connections/Analytics/Senders/GameplayScreenAnalytics.h"
#include "Game/Services/Foundation/InternetReachability/OnlineActionHandler.h"
#include "Game/Services/Trade/Purchases/IIAPPurchasesNotifier.h"
#include "Game/Services/Trade/ShopAnalytics/ShopAnalyticsService.h"
#include "Game/Services/Trade/WebShop/AppChargeContracts.h"
#include "Game/Shop/PriceButton.h"

namespace Game::Shop {

using Services::Windows::PriceLabel;

struct IPaymentChoicePopupView : IContract {
    Signal<> ClosePressed, BuyOnWebPressed, BuyInAppPressed;
    virtual void SetNativeButtonLoading() = 0;
    virtual void SetNativeButtonPrice(const PriceLabel& price) = 0;
    virtual void SetAlternativeButtonLoading() = 0;
    virtual void SetAlternativeButtonPrice(const PriceLabel& price) = 0;
    virtual void HideAlternativeButton() = 0;
    // The ribbon and the badge show the bonus for buying in the web shop.
    virtual void SetBonusRibbon(int32_t percent) = 0;
    virtual void SetCoinsRibbon() = 0;
    virtual void HideBonusRibbon() = 0;
    virtual void SetBonusBadge(int32_t coins) = 0;
    virtual void HideBonusBadge() = 0;
};

class PaymentChoicePopupView : public GameAnimatedWindowView, public IPaymentChoicePopupView {
    void SetNativeButtonLoading() override { m_native->SetLoading(); }
    void SetNativeButtonPrice(const PriceLabel& price) override { m_native->SetPrice(price); }
    void SetAlternativeButtonLoading() override { m_alternative->SetLoading(); }
    void SetAlternativeButtonPrice(const PriceLabel& price) override { m_alternative->SetPrice(price); }
    void HideAlternativeButton() override;
    void SetBonusRibbon(int32_t percent) override;
    void SetCoinsRibbon() override;
    void HideBonusRibbon() override { m_ribbon->SetActive(false); }
    void SetBonusBadge(int32_t coins) override;
    void HideBonusBadge() override { m_badge->SetActive(false); }

    Control<Button> m_close{this, "Close", ClosePressed, Blocked::DuringShow};
    Control<PriceButton> m_native{this, "Native", BuyInAppPressed, Blocked::DuringShow};
    Control<PriceButton> m_alternative{this, "Alternative", BuyOnWebPressed, Blocked::DuringShow};
    Control<Object> m_ribbon{this, "Bonus"};
    Control<Object> m_percent{this, "Percent"};
    Control<Object> m_coins{this, "Coins"};
    Control<Object> m_badge{this, "Badge"};
    Control<Label> m_amount{this, "Amount"};
};

class PaymentChoicePopupPresenter : public Presenter<IPaymentChoicePopupView, PaymentChoicePopupPayload> {
    using Presenter::Presenter;
    void Initialize() override;

    void ShowStorePrice();
    void ShowBonus();
    void StartLoadingWebPrice();
    Task<> LoadWebPrice();
    void ShowWebPrice();

    using Choice = Task<bool> (PaymentChoicePopupPresenter::*)();
    Task<> Choose(Choice choice);
    // These functions return true if the choice is final. Otherwise the player can choose again.
    Task<bool> BuyOnWeb();
    Task<bool> BuyInApp();
    Task<bool> Cancel();
    Task<> CloseWith(PaymentChoiceResult result);
    Task<bool> IsOnline();
    void TrackClick(const char* action, const char* paymentProcessor);

    Services::Purchases::IAPPurchaseService& m_store = Get();
    Services::WebShop::IAppChargeInitializationService& m_webShop = Get();
    std::optional<Services::WebShop::AppChargeOfferPrice> m_webPrice;
    bool m_isChoiceLocked = false;
};

}
