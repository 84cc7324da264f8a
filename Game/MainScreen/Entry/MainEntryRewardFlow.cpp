#include "Game/MainScreen/Entry/MainEntryRewardFlow.h"

#include "Game/Services/Interface/LiveOps/IDailyRewardsService.h"
#include "Game/Services/Interface/LoadingScreen/LoadingScreenService.h"
#include "Game/Services/Player/Economy/CoinAwardService.h"

namespace Game::MainScreen {

static constexpr double UpdateWidgetsDelay = 1.0;
static constexpr double PostTransitionDelaySec = 0.1;
static constexpr double PauseBeforePopups = 0.5;

Task<> MainEntryRewardFlow::PlayAsync() {
    return Get<Session::MainFlowAvailabilityService>().IsEnabled() ? PlayFullMainFlowAsync() : ShowFeaturePopupsOnlyAsync();
}

Engine::DisposableAction MainEntryRewardFlow::BlockInput() {
    m_view.SetInputBlocked(true);
    m_playPressed = m_view.PlayButton().clicked.Subscribe([this] { m_wantsToPlay = true; });
    return Engine::DisposableAction([this, view = Engine::Handle(m_view)] {
        m_playPressed = {};
        if (view) view->SetInputBlocked(false);
        Finish();
    });
}

void MainEntryRewardFlow::Finish() {
    m_coinsButton.SetBaseActive(true);
    if (auto* dailyRewards = Services().Try<Services::LiveOps::IDailyRewardsService>()) {
        m_steps.Do("Daily rewards", [=] { dailyRewards->MarkMainEntryProcessed(); });
    }
    m_steps.Do("Widgets", [this] { m_widgets.RefreshAll(); });
    m_isMainFlowCompleted = true;
}

Task<> MainEntryRewardFlow::SetWidgetsLastStateAsync() {
    m_widgets.SetLastStateAll();
    co_await Get<Engine::Frame>().Seconds(UpdateWidgetsDelay);
}

// Used in the first levels, where a won level leads directly to the next one; see MainFlowAvailabilityService. The win
// screen has already shown the rewards, so none fly here.
Task<> MainEntryRewardFlow::ShowFeaturePopupsOnlyAsync() {
    m_coinsButton.SetBaseActive(true);
    co_await m_steps.RunAsync("Rewards", [this] { return m_rewards.ClaimAllAsync(); });
    Get<Services::Economy::CoinAwardService>().FlushPending();
    co_await m_steps.RunAsync("Widgets", [this] { return SetWidgetsLastStateAsync(); });
    co_await Get<Services::LoadingScreen::LoadingScreenService>().UntilGoneAsync();
    const auto block = BlockInput();
    co_await ShowPopupsAsync(0);
}

Task<> MainEntryRewardFlow::PlayFullMainFlowAsync() {
    m_coinsButton.SetBaseActive(false);
    auto& mainFlow = Get<MainScreenMainFlow>();
    const auto rewards = m_rewards.GetAllUnclaimed();
    const bool hasRewards = !rewards.empty() || mainFlow.HasCascadeRewards(m_view);
    if (!hasRewards) {
        co_await Get<Session::MenuStateTransitionAwaiter>().WaitUntilEndEnterAsync();
        // Without rewards and popups, the input is not blocked, so "Play" works at once.
        if (!co_await HasPopupsToShow()) co_return Finish();
    }
    const auto block = BlockInput();
    if (hasRewards) {
        co_await ReceiveAsync(rewards);
    } else {
        co_await WaitUntilVisibleAsync();
    }
    m_steps.Do("Widgets", [this] { m_widgets.RefreshAll(); });
    co_await ShowPopupsAsync(m_wantsToPlay ? 0 : PauseBeforePopups);
}

Task<> MainEntryRewardFlow::ShowPopupsAsync(double pause) {
    co_await m_steps.RunAsync("Popups", [=, this]() -> Task<> {
        if (co_await m_popups.ShowAsync(pause)) m_wantsToPlay = false;
    });
}

// Claims the rewards before they fly, so that the player gets them even if the flights are cancelled.
Task<> MainEntryRewardFlow::ReceiveAsync(std::vector<Services::RewardsBuffer::RewardEntry> rewards) {
    // Normally, the coins are added to the balance when the first one lands. This adds them even if none lands.
    const Engine::DisposableAction count([&coins = Get<Services::Economy::CoinAwardService>()] { coins.FlushPending(); });
    // SetWidgetsLastStateAsync takes a second, so it starts while the loading screen still covers the widgets.
    auto widgets = m_steps.RunAsync("Widgets", [this] { return SetWidgetsLastStateAsync(); });
    co_await m_steps.RunAsync("Claim", [&] { return m_rewards.ClaimAsync(rewards); });
    co_await WaitUntilVisibleAsync();
    auto& mainFlow = Get<MainScreenMainFlow>();
    const auto fly = [&]() -> Task<> {
        co_await std::move(widgets);
        co_await m_steps.RunAsync("Rewards", [&] { return mainFlow.PlayAsync(rewards, m_view); });
    };
    auto flights = fly();
    co_await Get<Engine::Frame>().Until([&] { return flights.IsDone() || m_wantsToPlay; });
    if (flights.IsDone()) co_return;
    flights = {};
    co_await m_steps.RunAsync("Rewards", [&] { return mainFlow.SkipAsync(m_view); });
}

Task<> MainEntryRewardFlow::WaitUntilVisibleAsync() {
    co_await Get<Session::MenuStateTransitionAwaiter>().WaitUntilEndEnterAsync();
    co_await Get<Services::LoadingScreen::LoadingScreenService>().UntilGoneAsync();
    co_await Get<Engine::Frame>().Seconds(PostTransitionDelaySec);
}

Task<bool> MainEntryRewardFlow::HasPopupsToShow() {
    bool hasPopups = false;
    co_await m_steps.RunAsync("Popups", [&]() -> Task<> { hasPopups = co_await m_popups.HasPopupsToShow(); });
    co_return hasPopups;
}

}
