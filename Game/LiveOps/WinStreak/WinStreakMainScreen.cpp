#include "Game/LiveOps/WinStreak/WinStreakMainScreen.h"

#include "Game/LiveOps/Events/EventCountdown.h"
#include "Game/RewardFlights/Landing.h"
#include "Game/Services/Connections/Analytics/Senders/LevelAnalytics.h"
#include "Game/Services/Connections/Analytics/Vocabulary.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Services/Interface/LoadingScreen/LoadingScreenService.h"
#include "Game/Services/Interface/TopBar/CoinsButtonStateService.h"
#include "Game/Services/Interface/TopBar/HoodAccessService.h"
#include "Game/Services/Interface/Widgets/MainWidgetsOrchestrator.h"
#include "Game/Session/LevelStartService.h"
#include "Game/Session/MainFlow.h"
#include "Game/TopBar/HoodStarsCounter.h"
#include "Modules/Input/BlockableInput.h"
#include "Modules/Layers/LayerCommunicatorService.h"

namespace Game::LiveOps::WinStreak {

using namespace Services::Analytics;
using Services::Audio::AudioClipType;
using Services::LayerCommunication::StartGameFromBoosterSelectionPopupEvent;
using Services::LayerCommunication::StartGameFromBoosterSelectionPopupSource;
using Velmora::Input::VibrationType;

void WinStreakMainScreenPresenter::Initialize() {
    Get<Services::LoadingScreen::LoadingScreenService>().ForceRelease();
    KeepUntilGone(Get<Services::TopBar::HoodAccessService>().AccessFrom(GameWindowsNames::WinStreakMainScreen));
    KeepWhileOpen(Get<Velmora::Layers::LayerCommunicatorService>().Subscribe<StartGameFromBoosterSelectionPopupEvent>(
        [this](const auto& event) {
            if (event.source == StartGameFromBoosterSelectionPopupSource::WinStreak) {
                Run(LeaveAsync(WinStreakMainScreenResult::Play));
            }
        }));
    On(View().OkPressed, [this] { ClaimAndThen(Then::Play); });
    On(View().ClosePressed, [this] {
        if (!m_isClaimInProgress) return ClaimAndThen(Then::Leave);
        Run(Get<Velmora::Input::BlockableInput>().BlockWhileAppearing());
        Run(LeaveAsync(WinStreakMainScreenResult::Close));
    });
    On(View().ClaimPressed, [this] { ClaimAndThen(Then::Stay); });
    On(View().ChestClicked, [this] { ClaimAndThen(Then::Stay); });
    On(View().InfoBubblePressed, [this] { Vibrate(VibrationType::RigidImpact); });
    On(View().RewardMoved, [this] { Vibrate(VibrationType::LightImpact); });
    On(View().InfoPressed, [this] {
        Track(ScreenAnalyticsKeys::WinStreakTutorAction);
        return Windows().ShowAsync(Resolve(GameWindowsNames::WinStreakInfoPopup), WinStreakInfoPopupPayload());
    });

    const StageProgressInfo stage = m_streak.FirstUnclaimedStageProgressInfo();
    View().SetupView(m_streak.AllStagesProgressInfo(), m_streak.LastClaimedMilestoneIndex(),
                     m_streak.GetResourceRewardAmountForWin(), Get<Shop::SpecialPackViewContentBuilder>());
    View().AnimateProgressFromLastShownValueToNew(m_streak.LastShownStageProgress());
    m_streak.UpdateLastShownStageProgress(stage.resourceInfo.currentProgress);
    RunWhileOpen([this]() -> Task<> {
        co_await CountDownAsync(Services(), m_streak, "WinStreak/Timer/Finished",
                                [this](const std::string& text) { View().SetTime(text); });
        View().SetOver();
    });

    m_analytics.SendPopupShowEvent({.placement = "main", .screenName = ScreenAnalyticsKeys::WinStreakAward});
    m_streak.SetRequestWinStreakForceShow(false);
    Vibrate(VibrationType::Success);
}

void WinStreakMainScreenPresenter::Release() {
    if (auto* widgets = Services().Try<Services::Widgets::MainWidgetsOrchestrator>()) widgets->RefreshAll();
}

void WinStreakMainScreenPresenter::Track(const char* action) {
    m_analytics.SendPopupActionEvent(
        {.placement = "main", .screenName = ScreenAnalyticsKeys::WinStreakAward, .action = action});
}

void WinStreakMainScreenPresenter::ClaimAndThen(Then then) {
    if (!m_isClaimInProgress && !m_isClosing) RunWhileOpen([this, then] { return ClaimAsync(then); });
}

// Rewards are given before they are shown, so the window may close at any moment.
Task<> WinStreakMainScreenPresenter::ClaimAsync(Then then) {
    if (m_streak.HasUnclaimedRewards()) {
        m_isClaimInProgress = true;
        const auto suppression = Get<Services::TopBar::CoinsButtonStateService>().PushSuppression();
        Track(ScreenAnalyticsKeys::WinStreakClaimAction);
        auto stages = m_streak.AllStagesProgressInfo();
        stages.erase(stages.begin(), stages.begin() + m_streak.LastClaimedMilestoneIndex() + 1);
        m_streak.ClaimAllRewards();
        // Players in a hurry can close the window while the chests open.
        const auto cross = Get<Engine::TouchInput>().LetThrough(View().CloseButton().Owner());
        auto showing = OpenChestsAsync(std::move(stages));
        co_await showing.Settled();
        m_isClaimInProgress = false;
        if (const auto error = showing.Error()) {
            Get<Velmora::Logging::IGlobalLogger>().Error(error, "{0} a chest could not be shown", "[win_streak]");
            if (then == Then::Stay) then = Then::Leave;
        }
    }
    // Both tasks close the window. RunWhileOpen would cancel them at that moment, so they are started with Run.
    if (then == Then::Play) Run(PlayAsync());
    if (then == Then::Leave) Run(LeaveAsync(WinStreakMainScreenResult::Close));
}

Task<> WinStreakMainScreenPresenter::OpenChestsAsync(std::vector<StageProgressInfo> stages) {
    for (const StageProgressInfo& chest : stages) {
        // The window animates the keys of this chest when the chest appears, so they count as shown.
        m_streak.UpdateLastShownStageProgress(chest.resourceInfo.currentProgress);
        if (!chest.IsCompleted()) co_return;
        // One input block for each chest, because a block that lasts too long is treated as an error.
        const auto blocked = Get<Velmora::Input::BlockableInput>().Hold();
        co_await ShowRewardsAsync(chest.rewards);
        if (&chest != &stages.back()) co_await View().AnimateChestTransitionAsync();
    }
    View().SetFinishedState();
}

Task<> WinStreakMainScreenPresenter::ShowRewardsAsync(std::vector<Services::Rewards::GameRewardEntry> rewards) {
    using Services::Rewards::RewardType;
    constexpr double LookSeconds = 0.4;
    // When this function ends or is cancelled, the counters show the new coins and infinite lives.
    const Engine::DisposableAction landed([&services = Services()] {
        RewardFlights::CreditCoins(services);
        RewardFlights::CreditInfiniteLives(services);
    });
    const auto held = Get<TopBar::DisplayedStars>().HoldNew();
    const auto isCoins = [](const auto& reward) { return reward.type == RewardType::Coins; };
    const bool hasCoins = std::ranges::any_of(rewards, isCoins);
    const bool hasOthers = !std::ranges::all_of(rewards, isCoins);

    Vibrate(VibrationType::Success);
    m_audio.PlayClip(AudioClipType::CorgiRaceChest);
    co_await View().PlayChestOpenAsync();
    if (hasOthers) m_audio.PlayClip(AudioClipType::CorgiRaceBoostersMany);
    auto& show = Get<RewardFlights::Bought::RewardsShow>();
    const auto items = co_await show.PrepareAsync(View(), std::move(rewards), std::string(m_streak.Id()));
    co_await View().PlayAppearAsync();
    co_await Get<Engine::Frame>().Seconds(LookSeconds);
    co_await show.FlyAsync(View(), items);
    if (hasCoins) m_audio.PlayClip(AudioClipType::CoinClip);
}

Task<> WinStreakMainScreenPresenter::PlayAsync() {
    using Session::LevelStartResult;
    if (std::exchange(m_isStarting, true)) co_return;
    const Engine::DisposableAction ended([this] { m_isStarting = false; });
    Get<LevelAnalytics>().SetCurrentPlacement(LevelAnalyticsPlacement::WinStreak);
    Track("play");
    if (Get<Services::Levels::LevelAvailabilityService>().IsMaxLevelReached()) {
        co_return co_await LeaveAsync(WinStreakMainScreenResult::Close);
    }
    const auto check = co_await Get<Session::LevelStartService>().CanStartLevelOrGetLifeAsync("win_streak");
    if (check.result == LevelStartResult::FailNotEnoughLife) co_return;
    if (m_isClosing) co_return;
    const bool canStart = check.IsSuccess();
    co_await LeaveAsync(canStart ? WinStreakMainScreenResult::Play : WinStreakMainScreenResult::Close);
    if (canStart) Get<Session::GameplayNavigator>().RequestGoToGameplay(LevelAnalyticsPlacement::WinStreak);
}

Task<> WinStreakMainScreenPresenter::LeaveAsync(WinStreakMainScreenResult result) {
    if (std::exchange(m_isClosing, true)) co_return;
    Payload().resultAwaiter.SetValue(result);
    Payload().awaiter.SetValue();
    co_await CloseAsync();
}

}
