#pragma once

#include <functional>

#include "Game/Services/Interface/LiveOps/IWinStreakService.h"
#include "Game/Services/Interface/Windows/Contracts/CoreWindows.h"

namespace Game::Services::TopBar {
class HoodCounterView;
}

namespace Game::Winning {

using Engine::Task;

struct IAdvancedWinScreen : Services::Windows::IWinPopupView {
    virtual void SetData(int32_t level) = 0;
    virtual void SetCoinsText(int32_t coinsCount) = 0;
    virtual void SetNextButtonActivityState(bool isActive) = 0;
    // In `totalRewardsCount`, the coins for the level count as one reward.
    virtual void SetUpRewardsContainer(int32_t totalRewardsCount) = 0;

    virtual void SetUpPuzzleEventReward(int32_t rewardValue) = 0;
    virtual void DisablePuzzleEventReward() = 0;
    virtual void TriggerPuzzleEventRewardAnimation() = 0;
    // Shows `startValue` tokens. TriggerCascadeEventRewardAnimation then counts up to `endValue`, which includes the
    // multiplier of the event.
    virtual void SetUpCascadeEventReward(int32_t startValue, int32_t endValue) = 0;
    virtual void DisableCascadeEventReward() = 0;
    virtual void TriggerCascadeEventRewardAnimation() = 0;
    virtual void SetUpDiggingReward(int32_t amount) = 0;
    virtual void DisableDiggingReward() = 0;
};

// The coins of a level, before and after the multiplier for its difficulty.
struct CoinsOfLevel {
    int32_t collected = 0;
    int32_t toDisplay = 0;
    std::string multiplier;  // for example "1.5"; empty if there is no multiplier
    std::string_view difficultyKey;
};

// Progress goes from 0 to 1.
struct PiggyBankFill {
    float previousProgress = 0;
    float progress = 0;
    std::string timeLeft;
    bool hasNotification = false;
    bool hasEnrichElements = false;  // shows the royal pig
    std::string icon;                // the name of a template

    bool IsFull() const { return progress >= 1; }
};

// A win screen on which coins count up and fly to their counter.
struct IShopWinScreen : IAdvancedWinScreen {
    virtual Task<> CountCoinsAsync(CoinsOfLevel coins) = 0;
    virtual void CoinsTextBounce() = 0;
    // Shows how many of the coins are for good moves in a row. Hidden for 0.
    virtual void ShowStreakCoins(int32_t coins) = 0;

    // PlayStageCompleteAnimation adds the coins for good moves in a row to the heap of coins. It calls `onStart` first,
    // `vibration` for each coin, and `onCompleted` at the end. It calls `onCoinsCompleted` when the number of coins can
    // begin to count up.
    struct StageComplete {
        std::function<void()> vibration, onStart, onCoinsCompleted, onCompleted;
    };
    virtual void PlayStageCompleteAnimation(StageComplete tell) = 0;
    virtual void StopStageCompleteAnimation() = 0;

    // Calls `onCoinFlyFinished` for each coin that lands.
    virtual Task<> StartCoinAnimation(Services::TopBar::HoodCounterView* counter,
                                      std::function<void()> onCoinFlyFinished) = 0;
    virtual Task<> StartPiggyBankAnimation(PiggyBankFill fill, std::function<void()> onCoinFlyFinished) = 0;

    virtual void SetupPiggyBankReward(bool isActive) = 0;
    virtual void SetPiggyBankCoinsText(int32_t coinsCount) = 0;
    virtual void SetPiggyBankIcon(std::string_view sprite) = 0;
};

// The win screen during the win streak event.
struct IWinStreakWinPopup : IShopWinScreen {
    Engine::Signal<> InfoPressed;
    // `keys` is the number of keys for this level.
    virtual void Setup(const Services::LiveOps::StageProgressInfo& stage, int32_t keys) = 0;
    virtual void SetTime(const std::string& text) = 0;
    virtual Task<> AnimateProgressBarToANewValue(int32_t newValue, int32_t keys) = 0;
    // Starts AnimateProgressBarToANewValue and returns at once.
    virtual void TriggerProgressBarAnimation(int32_t newValue, int32_t keys) = 0;
};

}
