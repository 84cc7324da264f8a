#pragma once

#include "Game/LiveOps/Offers/OfferPopup.h"
#include "Game/LiveOps/StarterOffer/StarterOfferLifecycleController.h"
#include "Game/Services/Trade/Purchases/IAlternativePaymentProvider.h"
#include "Game/Services/Trade/WebShop/AppChargeContracts.h"

namespace Game::LiveOps::StarterOffer {

using Services::Windows::PriceLabel;
using Services::Windows::StarterOfferPopupPayload;

struct IStarterOfferPopupView : IOfferPopupView {
    Signal<> BuyPressed;
    // The two buttons of the dual layout: platform store and web shop.
    Signal<> NativeBuyPressed;
    Signal<> AlternativeBuyPressed;

    virtual void SetDiscount(int32_t percent) = 0;
    virtual void BuildPackContent(const Shop::SpecialPackViewContentBuilder& builder,
                                  std::span<const GameRewardEntry> rewards, RewardType excluded) = 0;
    virtual void ShowMainReward(const std::string& icon, const std::string& amountText) = 0;
    virtual void HideMainReward() = 0;

    virtual void ShowSingleButtonLayout() = 0;
    virtual void ShowDualButtonLayout() = 0;
    virtual void SetBuyButtonLoaderState() = 0;
    virtual void SetBuyButtonContent(const PriceLabel& price) = 0;
    virtual void SetNativeButtonLoading() = 0;
    virtual void SetNativeButtonPrice(const PriceLabel& price) = 0;
    virtual void SetAlternativeButtonLoading() = 0;
    virtual void SetAlternativeButtonPrice(const PriceLabel& price, const PriceLabel& oldPrice) = 0;
};

class StarterOfferPopupView : public OfferPopupView<IStarterOfferPopupView> {
public:
    void SetDiscount(int32_t percent) override;
    void BuildPackContent(const Shop::SpecialPackViewContentBuilder& builder, std::span<const GameRewardEntry> rewards,
                          RewardType excluded) override;
    void ShowMainReward(const std::string& icon, const std::string& amountText) override;
    void HideMainReward() override { m_mainReward->SetActive(false); }
    void ShowSingleButtonLayout() override { ShowLayout(false); }
    void ShowDualButtonLayout() override { ShowLayout(true); }
    void SetBuyButtonLoaderState() override { m_buy->SetLoading(); }
    void SetBuyButtonContent(const PriceLabel& price) override { m_buy->SetPrice(price); }
    void SetNativeButtonLoading() override { m_native->SetLoading(); }
    void SetNativeButtonPrice(const PriceLabel& price) override { m_native->SetPrice(price); }
    void SetAlternativeButtonLoading() override;
    void SetAlternativeButtonPrice(const PriceLabel& price, const PriceLabel& oldPrice) override;

private:
    void ShowLayout(bool isDual);

    Control<Label> m_discount{this, "Discount"};
    Control<Object> m_mainReward{this, "MainReward"};
    Control<Image> m_mainRewardIcon{this, "MainReward/Icon"};
    Control<Label> m_mainRewardText{this, "MainReward/Text"};
    Control<Object> m_rewards{this, "Rewards"};
    Control<Object> m_oneButton{this, "OneButton"};
    Control<Object> m_twoButtons{this, "TwoButtons"};
    Control<PriceButton> m_buy{this, "Buy", BuyPressed, Blocked::DuringShow};
    Control<PriceButton> m_native{this, "Native", NativeBuyPressed, Blocked::DuringShow};
    Control<PriceButton> m_alternative{this, "Alternative", AlternativeBuyPressed, Blocked::DuringShow};
    Control<Label> m_oldPrice{this, "Alternative/OldPrice"};
};

class StarterOfferPopupPresenter : public OfferPopupPresenter<IStarterOfferPopupView, StarterOfferPopupPayload> {
public:
    using OfferPopupPresenter::OfferPopupPresenter;
    void Initialize() override;

private:
    void ShowContent();
    Task<> SetupPaymentLayout();
    Task<bool> IsSoldInWebShop();
    Task<> LoadAlternativePrice();

    PriceLabel StorePrice() const;
    void ShowSingleLayout();
    void RefreshSinglePrice();
    void RefreshNativePrice();
    void ShowAlternativePrice();
    void OnStoreStatusChanged(bool isReady);

    Task<> Buy(std::string provider);
    Task<> OnClosePressed() override;

    StarterOfferLifecycleController& m_offer = Get();
    StarterOfferPurchaseService& m_purchases = m_offer.Purchases();
    const StarterOfferRewardProvider& m_rewards = Get<StarterOfferRewardProvider>();
    Velmora::Logging::IGlobalLogger& m_logger = Get();
    bool m_isDualLayout = false;
    bool m_choiceLocked = false;  // while a purchase from one of the two buttons is running
    std::optional<Services::WebShop::AppChargeOfferPrice> m_alternativeOffer;
};

}
