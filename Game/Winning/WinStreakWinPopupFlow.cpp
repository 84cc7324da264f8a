#include "Game/Winning/WinStreakWinPopupFlow.h"

#include "Engine/Tasks/Together.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/RewardsBuffer/RewardsBufferService.h"
#include "Game/Services/Interface/Offers/IPiggyBankService.h"

namespace Game::Winning {

using Services::Rewards::RewardType;
using Services::RewardsBuffer::RewardOrigin;
using Services::RewardsBuffer::RewardsBufferService;

static constexpr double ShowDelaySeconds = 1;

void WinStreakWinPopupFlowBase::Initialize(IWinStreakWinPopup& view, const WinCoinsContext& coins,
                                           WinStreakWinPopupFlowCallbacks callbacks) {
    m_view = &view;
    m_coins = coins;
    m_callbacks = std::move(callbacks);
}

void WinStreakWinPopupFlowBase::Setup() {
    View().SetCoinsText(Args().coinsForLevelToDisplay);
    BlockUi();
    SetCoinsButtonState(false);
}

// The player can go on even if the animations fail.
Task<> WinStreakWinPopupFlowBase::PlayAsync() {
    View().SetNextButtonActivityState(false);
    auto playing = PlayAllAsync();
    co_await playing.Settled();
    if (const auto error = playing.Error()) {
        m_logger.Error(error, "{0} PlayAsync failed", "WinStreakWinPopupFlowBase");
        UnblockUi();
    }
}

Task<> WinStreakWinPopupFlowBase::PlayAllAsync() {
    if (Args().isInGameStreakAvailable) co_await AnimateCoinsCountingAsync(View(), Args());
    co_await BeforePostWinAsync();
    if (auto* event = Services().Try<IWinStreakPostWinOrchestrator>()) {
        co_await event->RunAsync(ShowDelaySeconds, [this] { return OnContinueAsync(); });
    } else {
        co_await OnContinueAsync();
    }
}

void WinStreakWinPopupFlowBase::BlockUi() {
    View().NextLevelPressed.Block();
    View().InfoPressed.Block();
    View().SetNextButtonActivityState(false);
}

void WinStreakWinPopupFlowBase::UnblockUi() {
    View().SetNextButtonActivityState(true);
    View().InfoPressed.Unblock();
    View().NextLevelPressed.Unblock();
}

void WinStreakWinPopupFlowBase::GoToWinStreakMainScreen() {
    if (auto* streak = Streak()) streak->SetRequestWinStreakForceShow(true);
    Callbacks().goToWinStreakMainScreen();
}

Task<> LegacyWinStreakWinPopupFlow::BeforePostWinAsync() {
    // The keys must be counted before AwardWin removes them from the pending rewards.
    auto& rewards = Get<RewardsBufferService>();
    m_gainedKeys = Amount(rewards.GetAllUnclaimed(), RewardType::Keys, RewardOrigin::WinStreak);
    auto saving = AwardWin();
    auto* streak = Streak();
    const auto stage =
        streak ? streak->FirstUnclaimedStageProgressInfo().resourceInfo : Services::LiveOps::StageProgressResourceInfo();
    SetCoinsButtonState(false);
    Vibrate(Platform::VibrationType::LightImpact);
    if (m_gainedKeys > 0) {
        co_await Engine::AllOf(View().AnimateProgressBarToANewValue(stage.currentProgress, m_gainedKeys),
                               FlyCoinsAsync(View()), FillPiggyBankAsync(View(), Args()));
    } else {
        co_await FlyCoinsAsync(View());
        // The next animation of the piggy bank must not include the coins of this win.
        if (auto* piggyBank = Services().Try<Services::Offers::IPiggyBankService>())
            piggyBank->UpdatePreviousCoinsProgress();
    }
    co_await saving.Settled();
    SendShopPlacement("win");
    if (m_gainedKeys > 0 && stage.IsCompleted()) {
        GoToWinStreakMainScreen();
    } else {
        SetCoinsButtonState(true);
    }
}

Task<> LegacyWinStreakWinPopupFlow::OnContinueAsync() {
    if (m_gainedKeys > 0) {
        UnblockUi();
        SetCoinsButtonState(true);
        co_return;
    }
    co_await m_frame.Seconds(ShowDelaySeconds);
    GoToWinStreakMainScreen();
}

Task<> LegacyWinStreakWinPopupFlow::OnNextPressedAsync() {
    if (Callbacks().canPlayWithoutInternet && !Callbacks().canPlayWithoutInternet()) {
        Callbacks().showNoInternetPopup();
        co_return;
    }
    Callbacks().leaveWinStreakEvent();
    Callbacks().continueToNextLevelLegacy();
    SendShopPlacement("in_game");
    SetCoinsButtonState(false);
}

Task<> MainFlowWinStreakWinPopupFlow::PlayAsync() {
    co_await WinStreakWinPopupFlowBase::PlayAsync();
    SetCoinsButtonState(true);
}

// The keys are paid on the main screen. Here the bar only shows the new progress, and the player can continue before
// its animation has ended.
Task<> MainFlowWinStreakWinPopupFlow::BeforePostWinAsync() {
    const int32_t keys = Amount(Get<RewardsBufferService>().GetAllUnclaimed(), RewardType::Keys, RewardOrigin::WinStreak);
    if (keys < 1 || !Streak()) co_return;
    const auto [held, needed] = Streak()->FirstUnclaimedStageProgressInfo().resourceInfo;
    View().TriggerProgressBarAnimation(std::min(held + keys, needed), keys);
}

Task<> MainFlowWinStreakWinPopupFlow::OnContinueAsync() {
    UnblockUi();
    co_return;
}

Task<> MainFlowWinStreakWinPopupFlow::OnNextPressedAsync() {
    SetCoinsButtonState(false);
    Callbacks().tryShowInterstitial();
    Callbacks().goToWinStreakMainScreen();
    co_return;
}

}
