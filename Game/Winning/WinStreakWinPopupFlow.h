#pragma once

#include "Game/Services/Interface/LiveOps/IWinStreakService.h"
#include "Game/Winning/WinScreenFlow.h"

namespace Game::Winning {

struct WinStreakWinPopupFlowCallbacks {
    std::function<void()> continueToNextLevelLegacy;
    std::function<void()> goToWinStreakMainScreen;
    std::function<void()> leaveWinStreakEvent;  // leaves the event only if its time is up
    std::function<void()> tryShowInterstitial;
    std::function<bool()> canPlayWithoutInternet;
    std::function<void()> showNoInternetPopup;
};

// Lets the win streak event show an explanation after a win, before the player can continue.
class IWinStreakPostWinOrchestrator {
public:
    virtual ~IWinStreakPostWinOrchestrator() = default;
    // If the player has not seen the explanation yet, shows it after `showDelay` seconds. Then calls `onContinue` and
    // waits for its end.
    virtual Task<> RunAsync(double showDelay, std::function<Task<>()> onContinue) = 0;
};

class IWinStreakWinPopupFlow : public IWinScreenFlow {
public:
    virtual void Initialize(IWinStreakWinPopup& view, const WinCoinsContext& coins,
                            WinStreakWinPopupFlowCallbacks callbacks) = 0;
};

class WinStreakWinPopupFlowBase : public IWinStreakWinPopupFlow, protected WinScreenFlowBase {
public:
    using WinScreenFlowBase::WinScreenFlowBase;
    void Initialize(IWinStreakWinPopup& view, const WinCoinsContext& coins,
                    WinStreakWinPopupFlowCallbacks callbacks) override;
    void Setup() override;
    Task<> PlayAsync() override;
    void Dispose() override { m_view = nullptr; }

protected:
    virtual Task<> BeforePostWinAsync() { co_return; }
    virtual Task<> OnContinueAsync() = 0;

    void BlockUi();
    void UnblockUi();
    void GoToWinStreakMainScreen();
    Services::LiveOps::IWinStreakService* Streak() const { return Services().Try<Services::LiveOps::IWinStreakService>(); }

    IWinStreakWinPopup& View() const { return *m_view; }
    const WinCoinsContext& Args() const { return m_coins; }
    const WinStreakWinPopupFlowCallbacks& Callbacks() const { return m_callbacks; }

private:
    Task<> PlayAllAsync();

    IWinStreakWinPopup* m_view = nullptr;
    WinCoinsContext m_coins;
    WinStreakWinPopupFlowCallbacks m_callbacks;
};

// For players who continue with the next level: the win screen itself pays coins and keys.
class LegacyWinStreakWinPopupFlow : public WinStreakWinPopupFlowBase {
public:
    using WinStreakWinPopupFlowBase::WinStreakWinPopupFlowBase;
    Task<> OnNextPressedAsync() override;

protected:
    Task<> BeforePostWinAsync() override;
    Task<> OnContinueAsync() override;

private:
    int32_t m_gainedKeys = 0;
};

// For players who return to the main screen, which pays coins and keys.
class MainFlowWinStreakWinPopupFlow : public WinStreakWinPopupFlowBase {
public:
    using WinStreakWinPopupFlowBase::WinStreakWinPopupFlowBase;
    Task<> PlayAsync() override;
    Task<> OnNextPressedAsync() override;

protected:
    Task<> BeforePostWinAsync() override;
    Task<> OnContinueAsync() override;
};

}
