#pragma once

#include "Game/RewardFlights/Bought/RewardsStage.h"

namespace Game::LiveOps::DailyRewards {

struct IDailyRewardsGiftPopupView : RewardFlights::Bought::IRewardsStage {
    Signal<> ScreenTapped;
    // The box pops in and opens.
    virtual Task<> PlayComeAsync() = 0;
    virtual Task<> PlayOpenAsync() = 0;
    // It gives way to what was in it.
    virtual Task<> PlayRewardsAsync() = 0;
    virtual void SetTapHintVisible(bool isVisible) = 0;
};

class DailyRewardsGiftPopupView
    : public RewardFlights::Bought::RewardsStageView<GameAnimatedWindowView, IDailyRewardsGiftPopupView> {
public:
    // The calendar stays to be seen below it.
    DailyRewardsGiftPopupView() { windowType = Velmora::Windows::WindowType::Overlay; }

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

// Celebrates a gift for many days. The player has it already; a tap sends it off.
class DailyRewardsGiftPopupPresenter : public Presenter<IDailyRewardsGiftPopupView, DailyRewardsGiftPopupPayload> {
    using Presenter::Presenter;
    void Initialize() override;
    Task<> ShowAsync();
    Task<> WaitForTapAsync();
};

}
