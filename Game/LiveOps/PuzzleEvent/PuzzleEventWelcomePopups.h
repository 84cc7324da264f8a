#pragma once

#include "Game/LiveOps/PuzzleEvent/PuzzleEventSystem.h"
#include "Game/RewardFlights/Bought/PurchaseSuccessRewardsWindow.h"
#include "Game/Services/Interface/Windows/Window.h"

namespace Game::LiveOps::PuzzleEvent {

// The contract of two popups: one offers the gift, the other one tells at which level the event begins for the player.
struct IPuzzleEventWelcomePopup : IContract {
    Signal<> ConfirmPressed, ClosePressed;
    virtual void SetData(int32_t minLevel, int32_t gift, int32_t tokens) = 0;
    virtual void UpdateTimer(const std::string& text) = 0;
    // The gift flies to the token counter, which then shows the new total `tokens`.
    virtual Task<> TakeGiftAsync(int32_t tokens) = 0;
};

class PuzzleEventWelcomePopupView : public GameAnimatedWindowView, public IPuzzleEventWelcomePopup {
private:
    void SetData(int32_t minLevel, int32_t gift, int32_t tokens) override;
    void UpdateTimer(const std::string& text) override { m_time->SetTextOrKey(text); }
    Task<> TakeGiftAsync(int32_t tokens) override;

    Control<Button> m_close{this, "Close", ClosePressed, Blocked::DuringShow};
    Control<Button> m_confirm{this, "Confirm", ConfirmPressed, Blocked::DuringShow};
    Control<Animator> m_gift{this, "Gift"};
    Control<Label> m_time{this, "Time"};
    Control<Label> m_amount{this, "Amount"};
    Control<Label> m_condition{this, "Condition"};
    Control<Label> m_tokens{this, "TokensCount"};
};

class PuzzleEventWelcomePopupPresenter : public Presenter<IPuzzleEventWelcomePopup, PuzzleEventWelcomePopupPayload> {
public:
    using Presenter::Presenter;

protected:
    void Initialize() override;
    virtual Task<> ConfirmAsync() { return LeaveAsync(); }
    Task<> LeaveAsync();

    PuzzleEventSystem& m_puzzle = Get<PuzzleEventSystem>();
};

class PuzzleEventWelcomePopupUnderLevelPresenter : public PuzzleEventWelcomePopupPresenter {
public:
    using PuzzleEventWelcomePopupPresenter::PuzzleEventWelcomePopupPresenter;
};

class PuzzleEventWelcomePopupGiftPresenter : public PuzzleEventWelcomePopupPresenter {
public:
    using PuzzleEventWelcomePopupPresenter::PuzzleEventWelcomePopupPresenter;

private:
    Task<> ConfirmAsync() override;
};

struct IPuzzleEventTutorialPopup : IContract {
    Signal<> ClosePressed;
};
class PuzzleEventTutorialPopupView : public GameAnimatedWindowView, public IPuzzleEventTutorialPopup {
public:
    // An overlay leaves the explained screen visible.
    PuzzleEventTutorialPopupView() { windowType = Velmora::Windows::WindowType::Overlay; }

private:
    Control<Button> m_close{this, "Close", ClosePressed, Blocked::DuringShow};
    Control<Button> m_confirm{this, "Confirm", ClosePressed, Blocked::DuringShow};
};
class PuzzleEventTutorialPopupPresenter : public Presenter<IPuzzleEventTutorialPopup, PuzzleEventWelcomePopupPayload> {
public:
    using Presenter::Presenter;

private:
    void Initialize() override;
};

// The background behind the screens of the event. It stays visible while one screen replaces another.
class PuzzleEventBackgroundView : public WindowView, public IContract {
public:
    PuzzleEventBackgroundView() {
        windowType = Velmora::Windows::WindowType::Fullscreen;
        ignoreBackButton = true;
    }
};
class PuzzleEventBackgroundPresenter : public Presenter<> {
public:
    using Presenter::Presenter;

private:
    void Initialize() override;
};

// The popup with the reward for a completed picture.
class PuzzleEventPurchaseSuccessRewardsPresenter : public RewardFlights::Bought::PurchaseSuccessRewardsPresenter {
public:
    using PurchaseSuccessRewardsPresenter::PurchaseSuccessRewardsPresenter;
};

}
