#pragma once

#include <functional>

#include "Game/Services/Interface/LiveOps/IWinStreakService.h"
#include "Game/Services/Interface/Windows/Contracts/CoreWindows.h"

namespace Game::Services::TopBar {
class HoodCounterView;
}

namespace Game::Winning {

using Engine::Task;

// What follows a won level. Each reward has a tile, which events bring and take away.
struct IAdvancedWinScreen : Services::Windows::IWinPopupView {
    virtual void SetData(int32_t level) = 0;
    virtual void SetCoinsText(int32_t coinsCount) = 0;
    virtual void SetNextButtonActivityState(bool isActive) = 0;
    // So many rewards find their places.
    virtual void SetUpRewardsContainer(int32_t totalRewardsCount) = 0;

    virtual void SetUpPuzzleEventReward(int32_t rewardValue) = 0;
    virtual void DisablePuzzleEventReward() = 0;
    virtual void TriggerPuzzleEventRewardAnimation() = 0;
    // The tokens without what multiplies them, and with it.
    virtual void SetUpCascadeEventReward(int32_t startValue, int32_t endValue) = 0;
    virtual void DisableCascadeEventReward() = 0;
    virtual void TriggerCascadeEventRewardAnimation() = 0;
    virtual void SetUpDiggingReward(int32_t amount) = 0;
    virtual void DisableDiggingReward() = 0;
};

// How the coins of a hard level have become more.
struct CoinsOfLevel {
    int32_t collected = 0;
    int32_t toDisplay = 0;
    std::string multiplier;  // "x1.5"; nothing if they have not
    std::string_view difficultyKey;
};

// How much is in the piggy bank, from 0 to 1, and what else its button shows.
struct PiggyBankFill {
    float previousProgress = 0;
    float progress = 0;
    std::string timeLeft;
    bool hasNotification = false;
    bool hasEnrichElements = false;
    std::string icon;  // a template

    bool IsFull() const { return progress >= 1; }
};

// The same with coins that count up, and fly to their counter.
struct IShopWinScreen : IAdvancedWinScreen {
    // Ends when the last number stands.
    virtual Task<> CountCoinsAsync(CoinsOfLevel coins) = 0;
    virtual void CoinsTextBounce() = 0;
    // How many of the coins are for good moves in a row.
    virtual void NameStreakCoins(int32_t coins) = 0;

    // More coins come out of the safe: those of the streak. Tells when it begins, for each coin, when all are out and when it is over.
    struct StageComplete {
        std::function<void()> vibration, onStart, onCoinsCompleted, onCompleted;
    };
    virtual void PlayStageCompleteAnimation(StageComplete tell) = 0;
    virtual void StopStageCompleteAnimation() = 0;

    // Calls back for each coin that lands; once if there is nothing to see.
    virtual Task<> StartCoinAnimation(Services::TopBar::HoodCounterView* counter,
                                      std::function<void()> onCoinFlyFinished) = 0;
    virtual Task<> StartPiggyBankAnimation(PiggyBankFill fill, std::function<void()> onCoinFlyFinished) = 0;

    virtual void SetupPiggyBankReward(bool isActive) = 0;
    virtual void SetPiggyBankCoinsText(int32_t coinsCount) = 0;
    virtual void SetPiggyBankIcon(std::string_view sprite) = 0;
};

// The same with the streak of won levels, which grows by the keys of this one.
struct IWinStreakWinPopup : IShopWinScreen {
    Engine::Signal<> InfoPressed;
    // The chest that the keys of this level go into.
    virtual void Setup(const Services::LiveOps::StageProgressInfo& stage, int32_t keys) = 0;
    virtual void SetTime(const std::string& text) = 0;
    virtual Task<> AnimateProgressBarToANewValue(int32_t newValue, int32_t keys) = 0;
    // The same while the player may already go on.
    virtual void TriggerProgressBarAnimation(int32_t newValue, int32_t keys) = 0;
};

}
