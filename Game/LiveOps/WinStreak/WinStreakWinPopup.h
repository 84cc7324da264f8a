#pragma once

#include "Game/LiveOps/Events/EventCountdown.h"
#include "Game/LiveOps/Events/WinStreakInfoBubbleView.h"
#include "Game/LiveOps/WinStreak/WinStreakService.h"
#include "Game/Services/Content/Levels/LevelFlowEvents.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Services/Interface/LiveOps/ChestPictures.h"
#include "Game/Services/Interface/Widgets/MainWidgetsOrchestrator.h"
#include "Game/Winning/WinScreenViews.h"
#include "Game/Winning/WinScreens.h"
#include "Game/Winning/WinStreakWinPopupFlow.h"

namespace Game::LiveOps::WinStreak {

struct IWinStreakWinPopupView : Winning::IWinStreakWinPopup {
    Signal<> ChestClicked;
    Signal<> KeyMoved;  // a key begins to fly into the bar, or arrives there
    // Called when the time of the streak is up: further wins bring no keys.
    virtual void SetOver() = 0;
    virtual void ShowInfoBubble(const StageProgressInfo& stage, const Shop::SpecialPackViewContentBuilder& rewards) = 0;
};

class WinStreakWinPopupView : public Winning::ShopWinScreenOf<IWinStreakWinPopupView> {
public:
    void PreInitialize() override;
    void Setup(const StageProgressInfo& stage, int32_t keys) override;
    void SetTime(const std::string& text) override { m_time->SetTextOrKey(text); }
    void SetOver() override;
    Task<> AnimateProgressBarToANewValue(int32_t newValue, int32_t keys) override;
    void TriggerProgressBarAnimation(int32_t newValue, int32_t keys) override {
        m_keys.celebrating = AnimateProgressBarToANewValue(newValue, keys);
    }
    void ShowInfoBubble(const StageProgressInfo& stage, const Shop::SpecialPackViewContentBuilder& rewards) override;

private:
    CoinsPlace PlaceOfCoins(bool) const override { return {.height = 180}; }
    void ShowProgress(float value);
    void ShowHint();

    Control<Button> m_info{this, "Info", InfoPressed, Velmora::Windows::Blocked::DuringShow};
    Control<Button> m_chest{this, "StreakChest", ChestClicked};
    Control<Image> m_picture{this, "StreakChest"};
    Control<Label> m_time{this, "Time"};
    Control<Engine::Area> m_filled{this, "Filled"};
    Control<Label> m_progress{this, "KeysText"};
    Control<Label> m_hint{this, "StreakHint"};
    Control<Object> m_bubblePlace{this, "BubblePlace"};
    Control<Winning::ShopWinScreenCoinsAnimator> m_keyFlight{this, "KeyFlight"};
    WinStreakInfoBubbleView* m_bubble = nullptr;
    Reward m_keys;
    float m_shown = 0;
    float m_needed = 1;
    float m_keysPerWin = 1;
    bool m_isOver = false;
};

// The win screen while the player takes part in the streak.
class WinStreakWinPopupPresenter : public Winning::CoinsWinScreenPresenterOf<IWinStreakWinPopupView> {
public:
    using CoinsWinScreenPresenterOf::CoinsWinScreenPresenterOf;

private:
    const Velmora::Windows::WindowId& Id() const override { return GameWindowsNames::WinStreakWinPopup; }
    Services::Levels::TriggerSource ContinueTriggerSource() const override {
        return Services::Levels::TriggerSource::WinStreak;
    }
    Winning::IWinScreenFlow& Flow() override { return m_flow; }
    void Prepare(const Session::WinCoinsContext& coins) override;
    int32_t RewardsCount() const override { return CoinsWinScreenPresenterOf::RewardsCount() + (m_keys > 0); }
    void OnNextLevelPressed() override { PayAndContinue(); }
    void ContinueToNextLevel();
    Task<> GoToWinStreakMainScreenAsync();

    WinStreakService& m_streak = Get<WinStreakService>();
    Winning::IWinStreakWinPopupFlow& m_flow = Policy<Winning::IWinStreakWinPopupFlow>();
    const int32_t m_keys = m_streak.GetResourceRewardAmountForWin();
};

}
