#pragma once

#include "Game/RewardFlights/Bought/RewardsStage.h"

namespace Game::RewardFlights::Bought {

struct IPurchaseSuccessRewardsView : IRewardsStage {
    Signal<> TapPressed;  // taps are ignored until the presenter waits for one
    virtual void SetDim(bool isDim) = 0;
    // An empty title keeps the text from the window's template.
    virtual void SetTitle(const std::string& title) = 0;
    virtual void SetTapHintVisible(bool isVisible) = 0;
};

class PurchaseSuccessRewardsWindowView : public RewardsStageView<GameAnimatedWindowView, IPurchaseSuccessRewardsView> {
public:
    // An overlay stays visible when a page of the menu opens. A popup would be hidden.
    PurchaseSuccessRewardsWindowView() { windowType = Velmora::Windows::WindowType::Overlay; }
    void PreInitialize() override;

private:
    void SetDim(bool isDim) override { m_dim->SetActive(isDim); }
    void SetTitle(const std::string& title) override;
    void SetTapHintVisible(bool isVisible) override { m_tapHint->SetActive(isVisible); }

    Control<Button> m_tapCatcher{this, "TapCatcher", TapPressed};
    Control<Object> m_dim{this, "Dim"};
    Control<Object> m_tapHint{this, "TapHint"};
    Control<Label> m_title{this, "Title"};
};

// Shows the rewards of a purchase. When the window has closed, the payload's `awaiter` gets true if all rewards have
// landed, otherwise false. Events show their rewards with the same presenter or a subclass of it.
class PurchaseSuccessRewardsPresenter : public Presenter<IPurchaseSuccessRewardsView, PurchaseSuccessRewardsPayload> {
public:
    using Presenter::Presenter;
    void Initialize() override;

protected:
    // Called after all rewards have landed. Closes the window, and then completes `awaiter` with true.
    virtual Task<> CloseInternal();

private:
    Task<> ShowAsync();
    // Returns false if there is nothing to show.
    Task<bool> PlayAsync();
    Task<> WaitForTapOrDelayAsync();
    Task<> CloseWithoutFlightAsync();
};

}
