#pragma once

#include "Game/Services/Foundation/InternetReachability/INoInternetGameChecker.h"
#include "Game/Services/Interface/Offers/IPiggyBankService.h"
#include "Game/Services/Interface/Ui/SmallViews.h"
#include "Game/Winning/ShopWinFlow.h"
#include "Game/Winning/WinScreenPresenterBase.h"

namespace Game::Winning {

// The simple win screen, for level 1 and for later levels that are won before the player can use coins.
class WinScreenPresenter : public WinScreenPresenterBase<IAdvancedWinScreen> {
    using WinScreenPresenterBase::WinScreenPresenterBase;

    const WindowId& Id() const override { return WindowsNames::WinWindow; }
    void OnNextLevelPressed() override {
        Policy<IWinScreenNextPressedHandler>().Handle([this] { WinScreenPresenterBase::OnNextLevelPressed(); });
    }
};

template <class TContract>
class CoinsWinScreenPresenterOf : public WinScreenPresenterBase<TContract> {
public:
    using WinScreenPresenterBase<TContract>::WinScreenPresenterBase;
    void Release() override { Flow().Dispose(); }

protected:
    virtual IWinScreenFlow& Flow() = 0;
    // Initializes the flow with `coins`, and shows the rewards that only some win screens have, such as the coins of
    // the piggy bank.
    virtual void Prepare(const WinCoinsContext& coins) = 0;

    Task<> SetupExtraData() override {
        using namespace Services::LayerCommunication;
        this->m_layers.Send(UpdateHoodStateEvent{InvokeSource::WinScreen});
        WinCoinsContext coins;
        Services::Economy::RewardMultiplierResult multiplied;
        try {
            coins = this->template Get<Session::WinCoinsContextProvider>().Get();
            multiplied = this->template Get<Services::Economy::LevelRewardMultiplierProvider>().GetRewardMultiplierResult(
                Services::Economy::MultipliedLevel::JustPlayed);
        } catch (const std::exception&) {
            // The screen shows wrong numbers, but the player gets all coins. They are already among the pending
            // rewards.
            this->LogError(std::current_exception(), "WinCoinsContext");
        }
        if (multiplied.hasMultiplier) coins.coinsForLevelToDisplay = multiplied.totalRewardCount;
        Prepare(coins);
        Flow().Setup();
        m_counting = this->View().CountCoinsAsync(
            {.collected = coins.coinsForLevelCollected,
             .toDisplay = coins.coinsForLevelToDisplay,
             .multiplier = multiplied.hasMultiplier ? Services::Ui::WithOneDigit(multiplied.multiplier) : std::string(),
             .difficultyKey = DifficultyKey()});
        co_return;
    }

    Task<> PlayCoinsAsync() override {
        co_await m_counting.Settled();
        if (!this->IsMainFlow()) this->View().TriggerPuzzleEventRewardAnimation();
        this->View().TriggerCascadeEventRewardAnimation();
        co_await Flow().PlayAsync();
    }

    void PayAndContinue() { this->Run(Flow().OnNextPressedAsync()); }

    int32_t RewardsCount() const override {
        return WinScreenPresenterBase<TContract>::RewardsCount() + m_isPiggyRewardEnabled;
    }
    void ShowPiggyBankReward(const WinCoinsContext& coins) {
        m_isPiggyRewardEnabled = coins.isPiggyBankAvailable;
        const auto* bank = this->Services().template Try<Services::Offers::IPiggyBankService>();
        if (const std::string icon = bank ? bank->WinCurrencyIcon() : ""; !icon.empty()) this->View().SetPiggyBankIcon(icon);
        this->View().SetPiggyBankCoinsText(coins.piggyBankCoinsCollected);
        this->View().SetupPiggyBankReward(m_isPiggyRewardEnabled);
    }

    bool CanPlayWithoutInternet() const {
        return this->template Get<Services::InternetReachability::INoInternetGameChecker>().CanPlayWithoutInternet();
    }
    void ShowNoInternet() const { this->template Get<LegacyWinScreenNextPressedHandler>().ShowNoInternet(); }

private:
    std::string_view DifficultyKey() const {
        using enum Core::Levels::LevelDifficulty;
        const auto difficulty = this->template Get<Services::Levels::ILevelProvider>().LevelDifficulty();
        return difficulty == SuperHard ? "WinScreen/SuperHard" : difficulty >= Hard1 ? "WinScreen/Hard" : "WinScreen/Medium";
    }

    bool m_isPiggyRewardEnabled = false;
    Task<> m_counting;
};

class CoinsWinScreenPresenter : public CoinsWinScreenPresenterOf<IShopWinScreen> {
public:
    using CoinsWinScreenPresenterOf::CoinsWinScreenPresenterOf;

protected:
    // Called after the player has pressed "Next": when the coins have been paid, or at once if the main screen pays
    // them.
    virtual void ContinueAfterRewardsFlow() { WinScreenPresenterBase::ContinueAfterWinScreen(); }

    IWinScreenFlow& Flow() override { return m_flow; }
    void Prepare(const WinCoinsContext& coins) override {
        m_flow.Initialize(View(), coins,
                          {.canPlayWithoutInternet = [this] { return CanPlayWithoutInternet(); },
                           .showNoInternetPopup = [this] { ShowNoInternet(); },
                           .continueFromWinScreen = Safe([this] { ContinueAfterRewardsFlow(); })});
    }

private:
    IShopWinFlow& m_flow = Policy<IShopWinFlow>();
};

// Offers boosters for the next level before the coins fly.
class ShopWinScreenPresenter : public CoinsWinScreenPresenter {
    using CoinsWinScreenPresenter::CoinsWinScreenPresenter;

    const WindowId& Id() const override { return GameWindowsNames::ShopWinScreen; }
    void OnNextLevelPressed() override {
        if (!TryShowStarterBoosterSelectionPopup()) PayAndContinue();
    }
    void ContinueAfterWinScreen() override { PayAndContinue(); }
};

// Like ShopWinScreenPresenter, but with a piggy bank, and the coins fly before boosters are offered.
class RewardedWinScreenPresenter : public CoinsWinScreenPresenter {
    using CoinsWinScreenPresenter::CoinsWinScreenPresenter;

    const WindowId& Id() const override { return GameWindowsNames::RewardedWinScreen; }
    void Prepare(const WinCoinsContext& coins) override {
        CoinsWinScreenPresenter::Prepare(coins);
        ShowPiggyBankReward(coins);
    }
    void OnNextLevelPressed() override {
        if (m_isPaid) {
            ContinueAfterRewardsFlow();
        } else {
            PayAndContinue();
        }
    }
    // `m_isPaid` prevents a second payment. The player can close the popup for boosters and press "Next" again.
    void ContinueAfterRewardsFlow() override {
        m_isPaid = true;
        if (!TryShowStarterBoosterSelectionPopup()) ContinueAfterWinScreen();
    }

    bool m_isPaid = false;
};

}
