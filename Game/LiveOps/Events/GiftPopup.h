#pragma once

#include "Game/RewardFlights/Bought/RewardsStage.h"

namespace Game::LiveOps::inline Events {

// A present that opens over the window of an event. Its template is LiveOps/GiftPopup.
struct IGiftPopupView : RewardFlights::Bought::IRewardsStage {
    Signal<> ScreenTapped;
    // The box pops in and opens.
    virtual Task<> PlayComeAsync() = 0;
    virtual Task<> PlayOpenAsync() = 0;
    // It gives way to what was in it.
    virtual Task<> PlayRewardsAsync() = 0;
    virtual void SetTapHintVisible(bool isVisible) = 0;
};

class GiftPopupView : public RewardFlights::Bought::RewardsStageView<GameAnimatedWindowView, IGiftPopupView> {
public:
    // The window of the event stays to be seen below it.
    GiftPopupView() { windowType = Velmora::Windows::WindowType::Overlay; }

private:
    void PreInitialize() override { SetTapHintVisible(false); }
    Task<> PlayComeAsync() override { co_await m_box->PlayToEnd("come"); }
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
    std::string featureId;             // whose pictures they have
    std::function<void()> onOpened;    // the box has
    std::function<void()> onTapped;    // before they fly: the last moment to give them
    std::function<void()> onResolved;  // they have flown, or never will
};
// Has the present open, and sends what is in it off at a tap. For `RunWhileOpen`.
Task<> ShowGiftAsync(Engine::Container& services, IGiftPopupView& view, Gift gift);

}
