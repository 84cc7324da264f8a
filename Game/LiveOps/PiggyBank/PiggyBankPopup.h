#pragma once

#include "Game/LiveOps/Offers/OfferPopup.h"
#include "Game/LiveOps/PiggyBank/PiggyBankService.h"

namespace Game::LiveOps::PiggyBank {

struct IPiggyBankPopupView : IOfferPopupView {
    Signal<> BuyPressed, GoPressed, InfoPressed;
    // The player can buy the bank when it holds at least `min` coins. The bar is half full at `min` and full at `max`.
    virtual void SetCoinsCount(int32_t value, int32_t min, int32_t max) = 0;
    // Rewards besides the coins.
    virtual void SetContent(std::span<const GameRewardEntry> rewards,
                            const Shop::SpecialPackViewContentBuilder& builder) = 0;
    virtual void SetRoyalBonusVisible(bool isVisible) = 0;
    virtual void SetButtonsContent(bool isPurchaseEnabled, const Shop::PackPrice& price) = 0;
    virtual void SetBuyButtonLoaderState() = 0;
    virtual void SetPopupIcon(const std::string& icon, bool isRoyal, bool isFull) = 0;
    // Changes the title for players whose bank is not a pig.
    virtual void ShowCoinBankTitle() = 0;
};

class PiggyBankPopupView : public OfferPopupView<IPiggyBankPopupView> {
public:
    void Initialize() override { ShowCoins(0); }
    void AfterShow() override;

    void SetCoinsCount(int32_t value, int32_t min, int32_t max) override;
    void SetContent(std::span<const GameRewardEntry> rewards, const Shop::SpecialPackViewContentBuilder& builder) override;
    void SetRoyalBonusVisible(bool isVisible) override { m_royalBonus->SetActive(isVisible); }
    void SetButtonsContent(bool isPurchaseEnabled, const Shop::PackPrice& price) override;
    void SetBuyButtonLoaderState() override { m_buy->SetLoading(); }
    void SetPopupIcon(const std::string& icon, bool isRoyal, bool isFull) override;
    void ShowCoinBankTitle() override { m_title->SetTextByKey("PiggyBank/CoinBank"); }

private:
    Task<> CountCoinsAsync();
    void ShowCoins(int32_t value);

    Control<Label> m_title{this, "Ribbon"};
    Control<Button> m_info{this, "Info", InfoPressed, Blocked::DuringShow};
    Control<PriceButton> m_buy{this, "Buy", BuyPressed, Blocked::DuringShow};
    Control<Button> m_go{this, "Go", GoPressed, Blocked::DuringShow};
    Control<Label> m_description{this, "Description"};
    Control<Object> m_icon{this, "Pig"};
    Control<Label> m_coins{this, "Coins"};
    Control<Engine::Area> m_fill{this, "Fill"};
    Control<Label> m_coinsMin{this, "Min"};
    Control<Label> m_coinsMax{this, "Max"};
    Control<Object> m_isBuyable{this, "Reached"};
    Control<Object> m_content{this, "Content"};
    Control<Object> m_rewards{this, "Rewards"};
    Control<Object> m_royalBonus{this, "Royal"};

    int32_t m_value = 0;
    int32_t m_min = 0;
    int32_t m_max = 0;
    bool m_isFull = false;
    Task<> m_counting;
};

class PiggyBankPopupPresenter : public OfferPopupPresenter<IPiggyBankPopupView, PiggyBankPopupPayload> {
public:
    using OfferPopupPresenter::OfferPopupPresenter;

private:
    void Initialize() override;
    void ShowBank(const PiggyBankContentInfo& bank);
    void ShowButtons();
    Task<> OnClosePressed() override;
    Task<> OnInfoPressed();

    PiggyBankService& m_bank = Get<PiggyBankService>();
    PiggyBankPurchaseService& m_purchases = Get<PiggyBankLifecycleController>().Purchases();
};

}
