#include "Game/MainScreen/Entry/MainEntryFlowController.h"

#include "Game/MainScreen/IMainScreenEntryListener.h"
#include "Game/Services/Connections/Notifications/LocalNotifications.h"
#include "Game/Services/Content/Audio/AudioSourceManager.h"
#include "Game/Services/Foundation/Saves/Records/Popups.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Interface/LiveOps/IDailyRewardsService.h"
#include "Game/Services/Interface/TopBar/HoodAccessService.h"
#include "Game/Services/Interface/Windows/Contracts/MenuFlowSignals.h"
#include "Game/Services/Player/Economy/LevelRewardMultiplierProvider.h"
#include "Game/Services/Player/Support/ICompensationService.h"
#include "Game/Services/Player/Support/IUpdatePopupService.h"
#include "Modules/Windows/WindowsService.h"

namespace Game::MainScreen {

using Services::Levels::LevelAvailabilityService;
using Services::Levels::LevelInfo;
using LevelView = MainEntryState::LevelView;

void ShowLevelOnPlayButton(Engine::Container& services, MainWindowView& view, const LevelView& level) {
    view.SetDataAndUpdateView(level.levelNumber, level.isContinueGame && level.hasLevelSave, level.isComingSoon);
    services.Get<FlowSteps>().Do("Difficulty", [&] {
        view.SetupTheme(services.Get<Services::Levels::ILevelProvider>().LevelDifficulty());
        const auto reward = services.Get<Services::Economy::LevelRewardMultiplierProvider>().GetRewardMultiplierResult(
            Services::Economy::MultipliedLevel::Next);
        view.InitializeRewardMultiplier(reward.hasMultiplier, reward.multiplier);
    });
}

MainEntryFlowController::MainEntryFlowController(Engine::Container& services, MainWindowView& view,
                                                 MainLevelStartFlow& levelStart)
    : ServiceUser(services), m_view(view), m_levelStart(levelStart), m_rewardFlow(services, view),
      m_refresh(Get<Engine::Frame>().Errors()) {}

Task<> MainEntryFlowController::RunAsync() {
    auto& coinsButton = Get<Services::TopBar::CoinsButtonStateService>();
    if (m_state.isEntryProcessed) {
        if (m_state.levelView) {
            ApplyLevelView(*m_state.levelView);
        } else {
            RefreshPlayButton();
        }
        coinsButton.SetBaseActive(true);
        // Events and offers may have begun meanwhile, for example if the player put the phone away with another tab open.
        m_steps.Do("Widgets", [this] { Get<Services::Widgets::MainWidgetsOrchestrator>().RefreshAll(); });
        co_return;
    }
    const auto access = Get<Services::TopBar::HoodAccessService>().AccessFrom(Services::TopBar::HoodAccessId{"MainFlow"});
    // Runs in the background, because the texts of the notifications may still be loading.
    (void)m_steps.RunToEndAsync(
        "Notifications", [this] { return Get<Services::Notifications::LocalNotifications>().ScheduleNotificationsAsync(); });
    if (auto* compensation = Services().Try<Services::Support::ICompensationService>()) {
        co_await m_steps.RunToEndAsync("Compensation",
                                       [=] { return compensation->CheckAndGiftCompensationIfNeededAsync(); });
    }
    const bool isPlayable = co_await CheckPlayingAvailabilityAndUpdateViewAsync();
    const bool isNewPlayer =
        Get<Services::Saves::UserDataService>().Data<Services::Saves::UserProgressData>().currentLevel == 0;
    // A new player goes straight into the first level. If the player leaves it without winning, "Play" starts it again.
    if (isPlayable && isNewPlayer && !Get<MenuFlowSignals>().hasOpenedLevel) co_return co_await StartFirstLevelAsync();
    if (isPlayable) {
        Get<Services::Audio::AudioSourceManager>().PlayMusic(Services::Audio::AudioClipType::MainBackgroundMusic);
    }
    bool isTooOld = false;
    co_await m_steps.RunAsync("Update", [&]() -> Task<> { isTooOld = co_await TryShowUpdatePopup(isPlayable); });
    // If there is a level to play, rewards and other popups wait until the player has updated the game. If there is no
    // level to play, they are shown at once.
    if (isTooOld && isPlayable) co_return;
    for (auto* listener : Services().All<IMainScreenEntryListener>()) {
        m_steps.Do("Entry listener", [=] { listener->OnMainScreenEntered(); });
    }
    co_await m_rewardFlow.PlayAsync();
    m_state.isEntryProcessed = true;
    if (!m_rewardFlow.WantsToPlay() || Get<Velmora::Windows::WindowsService>().IsPopupOpen()) co_return;
    m_view.PlayPressed.Fire();  // may destroy the screen, so it comes last
}

Task<> MainEntryFlowController::StartFirstLevelAsync() {
    // The game must have entered the menu state completely before it can switch to the level.
    co_await Get<Session::MenuStateTransitionAwaiter>().WaitUntilEndEnterAsync();
    if (auto* dailyRewards = Services().Try<Services::LiveOps::IDailyRewardsService>()) {
        m_steps.Do("Daily rewards", [=] { dailyRewards->MarkMainEntryProcessed(); });
    }
    m_state.isEntryProcessed = true;
    m_levelStart.GoToGamePlay();
}

void MainEntryFlowController::RefreshPlayButton() {
    m_refresh.EndAll();
    m_refresh.Run([this]() -> Task<> { co_await CheckPlayingAvailabilityAndUpdateViewAsync(); });
}

Task<bool> MainEntryFlowController::CheckPlayingAvailabilityAndUpdateViewAsync() {
    LevelView level{.levelNumber = Get<Services::Saves::UserDataService>().LevelNumber(), .isComingSoon = true};
    co_await m_steps.RunAsync("Level check", [&]() -> Task<> {
        auto& levels = Get<LevelAvailabilityService>();
        if (levels.IsMaxLevelReached()) co_return;
        const LevelInfo info = co_await levels.GetActualLevelInfoOrShowDisconnectPopupAsync("main");
        level.isComingSoon = !info.level;
        level.isContinueGame = level.hasLevelSave = info.isContinueGame;
    });
    SetDataAndUpdateView(level);
    co_return !level.isComingSoon;
}

void MainEntryFlowController::SetDataAndUpdateView(const LevelView& level) {
    m_state.levelView = level;
    ApplyLevelView(level);
}

void MainEntryFlowController::ApplyLevelView(const LevelView& level) {
    m_level = level;
    ShowLevelOnPlayButton(Services(), m_view, level);
}

Task<bool> MainEntryFlowController::TryShowUpdatePopup(bool isPlayable) {
    auto* updates = Services().Try<Services::Support::IUpdatePopupService>();
    if (!updates || !co_await updates->CanShowHardUpdate(!isPlayable)) co_return false;
    // Runs in the background, because this popup stays open until the player has updated the game.
    (void)m_steps.RunToEndAsync("Update popup", [this, &windows = Get<Velmora::Windows::StateWindows>()]() -> Task<> {
        const auto popup = Get<Velmora::Windows::IWindowsVariantResolver>().Resolve(GameWindowsNames::UpdatePopup);
        TaskSource<bool> answered;
        co_await windows.ShowAsync(popup, UpdatePopupPayload{true, "main", answered});
        co_await answered.Wait();
        co_await windows.CloseAsync(popup);
    });
    co_return true;
}

}
