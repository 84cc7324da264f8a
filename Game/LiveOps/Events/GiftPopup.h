#pragma once

#include "Game/RewardFlights/Bought/RewardsStage.h"

namespace Game::LiveOps::inline Events {

// A present that opens over the window of an event. Its template is LiveOps/GiftPopup.
struct IGiftPopupView : RewardFlights::Bought::IRewardsStage {
    Signal<> ScreenTapped;
    virtual Task<> PlayBoxAppearAsync() = 0;
    virtual Task<> PlayOpenAsync() = 0;
    virtual Task<> PlayRewardsAsync() = 0;
    virtual void SetTapHintVisible(bool isVisible) = 0;
};

class GiftPopupView : public RewardFlights::Bought::RewardsStageView<GameAnimatedWindowView, IGiftPopupView> {
public:
    // The window of the event stays visible below it.
    GiftPopupView() { windowType = Velmora::Windows::WindowType::Overlay; }

private:
    void PreInitialize() override { SetTapHintVisible(false); }
    Task<> PlayBoxAppearAsync() override { co_await m_box->PlayToEnd("come"); }
    Task<> PlayOpenAsync() override { co_await m_box->PlayToEnd("open"); }
    Task<> PlayRewardsAsync() override;
    void SetTapHintVisible(bool isVisible) override { m_tapHint->SetActive(isVisible); }

    Control<Button> m_screen{this, "Screen", ScreenTapped};
    Control<Animator> m_box{this, "Box"};
    Control<Object> m_confetti{this, "Confetti"};
    Control<Object> m_tapHint{this, "TapHint"};
};

struct Gift {
    std::vector<Services::Rewards::GameRewardEntry> rewards;
    std::string featureId;             // selects the pictures of the rewards
    std::function<void()> onOpened;    // when the box has opened
    std::function<void()> onTapped;    // after the tap; must give the rewards if the player does not own them yet
    std::function<void()> onResolved;  // when the rewards have flown, or the window has closed
};
// Run this with `RunWhileOpen`, so that it ends with the window.
Task<> ShowGiftAsync(Engine::Container& services, IGiftPopupView& view, Gift gift);

}
