#pragma once

#include "Game/Losing/Offers/OfferBannerPresenter.h"
#include "Game/Losing/Offers/ReviveFooterBoxView.h"
#include "Game/Services/Interface/Ui/SmallViews.h"
#include "Game/Services/Interface/Windows/Contracts/CoreWindows.h"

namespace Game::Losing {

// A window that opens before a level is lost. The player can continue for coins or for an ad, or give up.
struct IRewardedLoseView : ILosePopupView, IOfferBannerViewHost {
    Signal<> RewardedPressed, BuyItemPressed;
    virtual void SetLimitRewardedCounterStatus(bool isLimitEnabled) = 0;
    virtual void SetLimitRewardedState(int32_t remainingCount, int32_t limitAmount) = 0;
    virtual void SetRewardedLoading(bool isLoading) = 0;
};

template <class TContract>
class BasePreLosePopupView : public AnimatedWindowView, public TContract {
public:
    void PreInitialize() override { m_footer = &Add<ReviveFooterBoxView>(*m_panel, "Losing/Footer"); }
    void Activate() override {
        AnimatedWindowView::Activate();
        this->Activated.Fire();
    }

    void SetLimitRewardedCounterStatus(bool isLimitEnabled) override { m_limit->SetVisible(isLimitEnabled); }
    void SetLimitRewardedState(int32_t remainingCount, int32_t limitAmount) override {
        m_limit->Setup(remainingCount, limitAmount);
        m_rewarded->Owner().SetActive(true);
    }
    void SetRewardedLoading(bool isLoading) override {
        m_rewardedRow->SetActive(!isLoading);
        m_loading->SetActive(isLoading);
        m_rewarded->SetInteractable(!isLoading);
    }

    void ShowFooter(const ReviveFooterBoxContent& content, const OfferBoxTools& tools, bool isAnimated) override {
        const bool hasWayOn = m_buy->Owner().IsActiveSelf() || m_rewarded->Owner().IsActiveSelf();
        if (hasWayOn) m_footer->Show(content, tools, isAnimated);
    }
    void HideFooter() override { m_footer->Hide(); }

protected:
    // Shows either the button for coins or the button for an ad. SetLimitRewardedState can show the ad button in
    // addition.
    void OfferCoins(bool isSoftCurrencyActive) {
        m_buy->Owner().SetActive(isSoftCurrencyActive);
        m_rewarded->Owner().SetActive(!isSoftCurrencyActive);
    }

    // The price is 0 for a joker that the player owns.
    void ShowJokerPrice(int32_t cost) {
        if (cost > 0) {
            m_buyText->SetTextByKey("NoMovesPopup/BuyJoker", {std::to_string(cost)});
        } else {
            m_buyText->SetTextByKey("NoMovesPopup/OwnJoker");
        }
    }

    Control<Object> m_panel{this, "Panel"};
    Control<Button> m_buy{this, "Buy", this->BuyItemPressed, Blocked::DuringShow};
    Control<Label> m_buyText{this, "Buy"};
    Control<Button> m_rewarded{this, "Rewarded", this->RewardedPressed, Blocked::DuringShow};
    Control<Label> m_rewardedText{this, "Rewarded/Row/Text"};

private:
    Control<Object> m_rewardedRow{this, "Rewarded/Row"};
    Control<Object> m_loading{this, "Rewarded/Loading"};
    Control<Services::Ui::RewardedButtonLimitationView> m_limit{this, "Rewarded"};
    // Both buttons give up the level.
    Control<Button> m_giveUp{this, "GiveUp", this->TryAgainPressed, Blocked::DuringShow};
    Control<Button> m_close{this, "Close", this->TryAgainPressed, Blocked::DuringShow};
    ReviveFooterBoxView* m_footer = nullptr;
};

}
