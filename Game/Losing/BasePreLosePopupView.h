#pragma once

#include "Game/Losing/Offers/OfferBannerPresenter.h"
#include "Game/Losing/Offers/ReviveFooterBoxView.h"
#include "Game/Services/Interface/Ui/SmallViews.h"
#include "Game/Services/Interface/Windows/Contracts/CoreWindows.h"

namespace Game::Losing {

// The last window before a level is lost: a way to go on for coins, another one for an advertisement, and giving up.
struct IRewardedLoseView : ILosePopupView, IOfferBannerViewHost {
    Signal<> RewardedPressed, BuyItemPressed;
    virtual void SetLimitRewardedCounterStatus(bool isLimitEnabled) = 0;
    virtual void SetLimitRewardedState(int32_t remainingCount, int32_t limitAmount) = 0;
    virtual void SetRewardedLoading(bool isLoading) = 0;
};

// What all of them show. The panel is as high as what is in it, so that a missing button leaves no gap.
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

    // Where there is nothing but giving up, there are no offers either.
    void ShowFooter(const ReviveFooterBoxContent& content, const OfferBoxTools& tools, bool isAnimated) override {
        const bool hasWayOn = m_buy->Owner().IsActiveSelf() || m_rewarded->Owner().IsActiveSelf();
        if (hasWayOn) m_footer->Show(content, tools, isAnimated);
    }
    void HideFooter() override { m_footer->Hide(); }

protected:
    // Either coins or an advertisement; SetLimitRewardedState adds the second one to the first.
    void OfferCoins(bool isSoftCurrencyActive) {
        m_buy->Owner().SetActive(isSoftCurrencyActive);
        m_rewarded->Owner().SetActive(!isSoftCurrencyActive);
    }

    // A joker that costs nothing is one that the player has.
    void SayJoker(int32_t cost) {
        if (cost > 0) {
            m_buyText->Say("NoMovesPopup/BuyJoker", {std::to_string(cost)});
        } else {
            m_buyText->Say("NoMovesPopup/OwnJoker");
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
    // Both do the same.
    Control<Button> m_giveUp{this, "GiveUp", this->TryAgainPressed, Blocked::DuringShow};
    Control<Button> m_close{this, "Close", this->TryAgainPressed, Blocked::DuringShow};
    ReviveFooterBoxView* m_footer = nullptr;
};

}
