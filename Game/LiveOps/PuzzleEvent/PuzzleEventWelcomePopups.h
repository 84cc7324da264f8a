#pragma once

#include "Game/LiveOps/PuzzleEvent/PuzzleEventSystem.h"
#include "Game/RewardFlights/Bought/PurchaseSuccessRewardsWindow.h"
#include "Game/Services/Interface/Windows/Window.h"

// The small windows of the event.
namespace Game::LiveOps::PuzzleEvent {

// Both welcome the player: with a gift, or with the level at which the event begins for them.
struct IPuzzleEventWelcomePopup : IContract {
    Signal<> ConfirmPressed, ClosePressed;
    virtual void SetData(int32_t minLevel, int32_t gift, int32_t tokens) = 0;
    virtual void UpdateTimer(const std::string& text) = 0;
    // The gift flies to the counter.
    virtual Task<> TakeGiftAsync(int32_t tokens) = 0;
};

class PuzzleEventWelcomePopupView : public GameAnimatedWindowView, public IPuzzleEventWelcomePopup {
private:
    void SetData(int32_t minLevel, int32_t gift, int32_t tokens) override;
    void UpdateTimer(const std::string& text) override { m_time->Write(text); }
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

// The player has the gift before it flies. Whoever only closes the window finds it here again.
class PuzzleEventWelcomePopupGiftPresenter : public PuzzleEventWelcomePopupPresenter {
public:
    using PuzzleEventWelcomePopupPresenter::PuzzleEventWelcomePopupPresenter;

private:
    Task<> ConfirmAsync() override;
};

// Says how the event goes.
struct IPuzzleEventTutorialPopup : IContract {
    Signal<> ClosePressed;
};
class PuzzleEventTutorialPopupView : public GameAnimatedWindowView, public IPuzzleEventTutorialPopup {
public:
    // What it explains stays in sight.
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

// Lies behind the screens of the event, and is all there is between them.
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

// The award of a picture, before the picture itself.
class PuzzleEventPurchaseSuccessRewardsPresenter : public RewardFlights::Bought::PurchaseSuccessRewardsPresenter {
public:
    using PurchaseSuccessRewardsPresenter::PurchaseSuccessRewardsPresenter;
};

}
