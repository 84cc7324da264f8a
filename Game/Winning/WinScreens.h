#pragma once

#include "Game/Services/InternetReachability/INoInternetGameChecker.h"
#include "Game/Services/Offers/IPiggyBankService.h"
#include "Game/Services/Ui/SmallViews.h"
#include "Game/Winning/ShopWinFlow.h"
#include "Game/Winning/WinScreenPresenterBase.h"

namespace Game::Winning {

// After the first level, and as long as there are no coins.
class WinScreenPresenter : public WinScreenPresenterBase<IAdvancedWinScreen> {
    using WinScreenPresenterBase::WinScreenPresenterBase;

    const WindowId& Id() const override { return WindowsNames::WinWindow; }
    void OnNextLevelPressed() override {
        Policy<IWinScreenNextPressedHandler>().Handle([this] { WinScreenPresenterBase::OnNextLevelPressed(); });
    }
};

// The coins of the level count up. What becomes of them then is up to the flow.
class CoinsWinScreenPresenter : public WinScreenPresenterBase<IShopWinScreen> {
public:
    using WinScreenPresenterBase::WinScreenPresenterBase;
    void Release() override { m_flow.Dispose(); }

protected:
    virtual void SetupPiggyBank(const WinCoinsContext&) {}
    // The coins are where they belong.
    virtual void ContinueAfterRewardsFlow() { WinScreenPresenterBase::ContinueAfterWinScreen(); }

    Task<> SetupExtraData() override {
        m_layers.Send(
            Services::LayerCommunication::UpdateHoodStateEvent{Services::LayerCommunication::InvokeSource::WinScreen});
        WinCoinsContext coins;
        Services::Economy::RewardMultiplierResult multiplied;
        try {
            coins = Get<Session::WinCoinsContextProvider>().Get();
            multiplied = Get<Services::Economy::LevelRewardMultiplierProvider>().GetRewardMultiplierResult(
                Services::Economy::MultipliedLevel::JustPlayed);
        } catch (const std::exception&) {
            // What there is to show is missing. What there is to pay lies with the pending rewards.
            LogError(std::current_exception(), "WinCoinsContext");
        }
        if (multiplied.hasMultiplier) coins.coinsForLevelToDisplay = multiplied.totalRewardCount;
        m_flow.Initialize(
            View(), coins,
            {.canPlayWithoutInternet =
                 [this] { return Get<Services::InternetReachability::INoInternetGameChecker>().CanPlayWithoutInternet(); },
             .showNoInternetPopup = [this] { Get<LegacyWinScreenNextPressedHandler>().ShowNoInternet(); },
             .continueFromWinScreen = Safe([this] { ContinueAfterRewardsFlow(); })});
        SetupPiggyBank(coins);
        m_flow.Setup();
        m_counting = View().CountCoinsAsync(
            {.collected = coins.coinsForLevelCollected,
             .toDisplay = coins.coinsForLevelToDisplay,
             .multiplier = multiplied.hasMultiplier ? Services::Ui::WithOneDigit(multiplied.multiplier) : std::string(),
             .difficultyKey = DifficultyKey()});
        co_return;
    }

    Task<> PlayCoinsAsync() override {
        co_await m_counting.Settled();
        if (!IsMainFlow()) View().TriggerPuzzleEventRewardAnimation();
        View().TriggerCascadeEventRewardAnimation();
        co_await m_flow.PlayAsync();
    }

    void PayAndContinue() { Run(m_flow.OnNextPressedAsync()); }

private:
    std::string_view DifficultyKey() const {
        using enum Core::Levels::LevelDifficulty;
        const auto difficulty = Get<Services::Levels::ILevelProvider>().LevelDifficulty();
        return difficulty == SuperHard ? "WinScreen/SuperHard" : difficulty >= Hard1 ? "WinScreen/Hard" : "WinScreen/Medium";
    }

    IShopWinFlow& m_flow = Policy<IShopWinFlow>();
    Task<> m_counting;
};

// Boosters for the next level are offered before the coins fly.
class ShopWinScreenPresenter : public CoinsWinScreenPresenter {
    using CoinsWinScreenPresenter::CoinsWinScreenPresenter;

    const WindowId& Id() const override { return GameWindowsNames::ShopWinScreen; }
    void OnNextLevelPressed() override {
        if (!TryShowStarterBoosterSelectionPopup()) PayAndContinue();
    }
    void ContinueAfterWinScreen() override { PayAndContinue(); }
};

// The same with a piggy bank, which gets its coins first.
class RewardedWinScreenPresenter : public CoinsWinScreenPresenter {
    using CoinsWinScreenPresenter::CoinsWinScreenPresenter;

    const WindowId& Id() const override { return GameWindowsNames::RewardedWinScreen; }
    int32_t RewardsCount() const override { return CoinsWinScreenPresenter::RewardsCount() + m_isPiggyRewardEnabled; }
    void SetupPiggyBank(const WinCoinsContext& coins) override {
        m_isPiggyRewardEnabled = coins.isPiggyBankAvailable;
        const auto* bank = Services().Try<Services::Offers::IPiggyBankService>();
        if (const std::string icon = bank ? bank->WinCurrencyIcon() : ""; !icon.empty()) View().SetPiggyBankIcon(icon);
        View().SetPiggyBankCoinsText(coins.piggyBankCoinsCollected);
        View().SetupPiggyBankReward(m_isPiggyRewardEnabled);
    }
    void OnNextLevelPressed() override {
        if (m_isPaid) {
            ContinueAfterRewardsFlow();
        } else {
            PayAndContinue();
        }
    }
    // A player who looks at the boosters and comes back is not paid again.
    void ContinueAfterRewardsFlow() override {
        m_isPaid = true;
        if (!TryShowStarterBoosterSelectionPopup()) ContinueAfterWinScreen();
    }

    bool m_isPiggyRewardEnabled = false;
    bool m_isPaid = false;
};

}
