#pragma once

#include "Game/RewardFlights/Bought/RewardsStage.h"

namespace Game::RewardFlights::Bought {

struct IPurchaseSuccessRewardsView : IRewardsStage {
    Signal<> TapPressed;  // blocked until somebody waits for it
    // Whether all but the rewards lies in the dark.
    virtual void SetDim(bool isDim) = 0;
    // Without one the template says something.
    virtual void SetTitle(const std::string& title) = 0;
    virtual void SetTapHintVisible(bool isVisible) = 0;
};

class PurchaseSuccessRewardsWindowView : public RewardsStageView<GameAnimatedWindowView, IPurchaseSuccessRewardsView> {
public:
    // A page of the menu that opens meanwhile would hide a popup.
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

// Shows what was bought: everything pops in together, and then one after another flies to where it is kept. The opener hears
// true when all have landed, and false if the screen went before. Events that give rewards have a screen like this one, too.
class PurchaseSuccessRewardsPresenter : public Presenter<IPurchaseSuccessRewardsView, PurchaseSuccessRewardsPayload> {
public:
    using Presenter::Presenter;
    void Initialize() override;

protected:
    // The last step when all have landed.
    virtual Task<> CloseInternal();

private:
    Task<> ShowAsync();
    // False if there is nothing to show.
    Task<bool> PlayAsync();
    Task<> WaitForTapOrDelayAsync();
    Task<> CloseWithoutFlightAsync();
};

}
