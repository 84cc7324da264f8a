#pragma once

#include "Game/Services/Interface/LiveOps/IWinStreakService.h"
#include "Game/Winning/WinScreenFlow.h"

namespace Game::Winning {

// Where the screen of the streak leads.
struct WinStreakWinPopupFlowCallbacks {
    std::function<void()> continueToNextLevelLegacy;
    std::function<void()> goToWinStreakMainScreen;
    std::function<void()> leaveWinStreakEvent;
    std::function<void()> tryShowInterstitial;
    std::function<bool()> canPlayWithoutInternet;
    std::function<void()> showNoInternetPopup;
};

// What the event does between a win and the next step of the player: it may have something to explain.
class IWinStreakPostWinOrchestrator {
public:
    virtual ~IWinStreakPostWinOrchestrator() = default;
    // Ends when `onContinue` has.
    virtual Task<> RunAsync(double showDelay, std::function<Task<>()> onContinue) = 0;
};

// Coins and keys of the screen that follows a win while the event for levels won in a row runs.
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

    // Nothing on the screen answers meanwhile.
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

// For players who go on to the next level: coins and keys arrive while the screen plays.
class LegacyWinStreakWinPopupFlow : public WinStreakWinPopupFlowBase {
public:
    using WinStreakWinPopupFlowBase::WinStreakWinPopupFlowBase;
    Task<> OnNextPressedAsync() override;

protected:
    Task<> BeforePostWinAsync() override;
    Task<> OnContinueAsync() override;

private:
    int32_t m_gainedRewardAmount = 0;  // keys
};

// For those who come home: they see them arrive there.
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
