#include "Game/Level/GameplayWindowPresenter.h"

#include "Game/Services/Connections/Analytics/Senders/LoadingScreenAnalytics.h"
#include "Game/Services/Content/Audio/IAudioService.h"
#include "Game/Services/Content/Levels/ILevelProvider.h"
#include "Game/Services/Content/Levels/Progress/LevelRestoreService.h"
#include "Game/Services/Foundation/Configuration/Sections/Ads.h"
#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Foundation/Saves/Records/StarterBoosters.h"
#include "Game/Services/Foundation/Time/InactivityService.h"
#include "Game/Services/Interface/TopBar/HoodAccessService.h"
#include "Game/Services/Interface/TopBar/HoodService.h"
#include "Game/Services/Interface/Windows/Contracts/ICoinsRewardFlow.h"
#include "Game/Services/Player/Economy/CurrencyAvailabilityProvider.h"
#include "Game/Services/Player/Inventory/InventoryService.h"
#include "Game/Services/Trade/Ads/IAdsService.h"
#include "Game/Services/Trade/Purchases/IPurchaseOrchestrator.h"
#include "Modules/Input/BlockableInput.h"
#include "Modules/Input/TouchService.h"
#include "Modules/Input/VibrationService.h"
#include "Modules/Segmentation/RemoteSegmentationService.h"

namespace Game::Level {

using namespace Services::LayerCommunication;
using Services::Boosters::BoosterType;
using Services::Levels::GameplayControllerStateEvent;
using Services::Levels::GameplayState;
using Services::Levels::GameplayUIStateEvent;

void GameplayWindowPresenter::Initialize() {
    m_clicks.emplace(Services(), View());
    m_startup.emplace(Services(), View());
    SubscribeToButtons();
    SubscribeToBoosterChanges();
    SubscribeToLevelEvents();
    KeepUntilGone(Get<Services::TopBar::HoodAccessService>().AccessFrom(WindowsNames::GameplayWindow));
    KeepWhileOpen(Get<Engine::Frame>().OnPhase(Engine::FramePhase::Update, [this] {
        View().MakeRoomForCounters(Get<Services::TopBar::HoodService>().IsAnyShown());
    }));
    SetBoosterPrices();
}

void GameplayWindowPresenter::SubscribeToButtons() {
    IGameWindowView& view = View();
    On(view.PausePressed, [this] { OnPausePressed(); });
    const auto onBooster = [&](Signal<>& pressed, Task<> (BoosterClickHandler::*click)(Engine::CancellationToken)) {
        On(pressed, [this, click] {
            View().HideInGameStreakInfo();
            return ((*m_clicks).*click)(RenewToken());
        });
    };
    onBooster(view.HintButtonPressed, &BoosterClickHandler::OnHintPressed);
    onBooster(view.UndoButtonPressed, &BoosterClickHandler::OnUndoPressed);
    On(view.WildJokerButtonPressed, [this] { View().WildJokerTutorial(false); });
    onBooster(view.WildJokerButtonPressed, &BoosterClickHandler::OnWildJokerPressed);
    for (const LevelTutorial& tutorial : LevelTutorials::All()) {
        On(view.*tutorial.requested, [this, step = tutorial.step] { OnTutorialShow(step); });
    }
    On(view.AnimationSkipPressed, [this] { CancelToken(); });
    On(view.RewardedSkipPressed, [this] { CancelToken(); });
    On(view.StarterBoosterAnimationSkipPressed, [this] { m_startup->TrySkipStarterBoosterAnimation(); });
    On(view.Vibrated, [this] { Get<Velmora::Input::IVibrationService>().Play(Velmora::Input::VibrationType::RigidImpact); });
    On(view.Activated, [this] { TryPlayBackgroundMusic(); });
    On(view.StepsUpdated, [this](int32_t steps) { OnStepsUpdated(steps); });
    On(Get<Velmora::Input::ITouchService>().FingerUp, [this](const Velmora::Input::InputData& finger) {
        if (!finger.isOverUI) View().HideInGameStreakInfo();
    });
}

void GameplayWindowPresenter::SubscribeToBoosterChanges() {
    const auto update = [this] { UpdateBoosterStates(View().UndoButtonState()); };
    On(View().OnBoosterStatesUpdate, [this](bool canUndo) { UpdateBoosterStates(canUndo); });
    if (auto* remote = Services().Try<Velmora::Segmentation::RemoteSegmentationService>()) {
        On(remote->ConfigUpdated, [update](Velmora::Segmentation::ConfigUpdateResult result) {
            if (result == Velmora::Segmentation::ConfigUpdateResult::Success) update();
        });
    }
    On(Get<Services::Purchases::IPurchaseOrchestrator>().OnPurchaseCompleted,
       [update](const std::string&, bool) { update(); });
    KeepWhileOpen(Get<Services::Inventory::InventoryService>()
                      .Observe(Services::Inventory::InventoryElements::Coins)
                      .Subscribe([update](int32_t) { update(); }));
    SubscribeTo<BoosterCountUpdated>([update](const auto&) { update(); });
    auto& activity = Get<Services::Time::InactivityService>();
    On(activity.BounceRequested, [this] { View().BounceHint(true); });
    On(activity.BecameActive, [this] { View().BounceHint(false); });
    On(Get<Services::Audio::IAudioService>().MusicStateChanged, [this](bool isOn) {
        if (isOn) TryPlayBackgroundMusic();
    });
}

void GameplayWindowPresenter::SubscribeToLevelEvents() {
    SubscribeTo<GameWindowView>([this](const auto& asked) { asked.gameplayWindowView(View()); });
    SubscribeTo<GameplayControllerStateEvent>([this](const auto& event) {
        if (event.state != GameplayState::Win) return;
        const auto* save = Get<Services::Levels::Progress::LevelRestoreService>().TryGetSaveForLevel(
            Get<Services::Levels::ILevelProvider>().LevelID());
        Run(OnWinEventAsync(save ? save->currentSteps : 0));
    });
    SubscribeTo<GameplayControllerLoseEvent>([this](const auto& lost) { Run(OnLoseEventAsync(lost)); });
    SubscribeTo<GameplayUIStateEvent>([this](const auto& event) { OnUiState(event.state); });
    SubscribeTo<CustomGamePlayUIStateEvent>([this](const auto& event) {
        if (event.state == CustomGamePlayState::ShowWildJokerTutorial) {
            OnTutorialShow(GameplayStartupStep::WildJokerTutorial);
        } else if (event.state == CustomGamePlayState::WildJokerTutorial) {
            View().WildJokerTutorial(true);
        }
    });
    SubscribeTo<WildJokerSelectionPopupUpdateEvent>([this](const auto& event) {
        View().SetWildJokerSelectionButtonState(event.popupActive);
        if (event.popupActive) return;
        UpdateWildJokerState();
        if (event.stackPressed) View().OnWildJokerUsed.Fire(static_cast<uint16_t>(event.stackIndex));
    });
    SubscribeTo<GameplayStartupStepsCollectionStartedEvent>(
        [this](const auto& level) { m_startup->StartCollection(level); });
    SubscribeTo<GameplayStartupStepsCollectedEvent>([this](const auto&) { m_startup->CompleteCollection(); });
    SubscribeTo<GameplayStartupStepCompletedEvent>([this](const auto& completed) {
        m_openTutorials.erase(completed.step);
        m_startup->CompleteStep(completed);
    });
    SubscribeTo<StarterBoosterStartAnimationViewEvent>(
        [this](const auto& event) { m_startup->SetStarterBoosterStartAnimation(event); });
    SubscribeTo<AfterPopupShowAnimationsEvent>([this](const auto&) { Run(View().ShowUIAsync(m_running.Token())); });
}

Engine::CancellationToken GameplayWindowPresenter::RenewToken() {
    CancelToken();
    m_running = Engine::CancellationSource();
    return m_running.Token();
}

// ---- Player actions

void GameplayWindowPresenter::OnPausePressed() {
    View().HideInGameStreakInfo();
    Run(Windows().ShowAsync(Resolve(WindowsNames::PauseWindow)));
    m_layers.Send(GameplayUIStateEvent{GameplayState::Pause, Services::Levels::TriggerSource::Gameplay});
    Get<Services::Analytics::LoadingScreenAnalytics>().SetLoadingScreenAnalyticsPlacement("settings");
}

void GameplayWindowPresenter::OnTutorialShow(GameplayStartupStep step) {
    if (m_tutorials.IsDue(step) && !m_startup->TryEnqueueStep(step)) Run(ShowTutorialAsync(step));
}

Task<> GameplayWindowPresenter::ShowTutorialAsync(GameplayStartupStep step) {
    m_openTutorials.insert(step);
    if (!co_await m_tutorials.ShowAsync(step)) m_openTutorials.erase(step);
}

void GameplayWindowPresenter::OnStepsUpdated(int32_t steps) {
    m_currentSteps = steps;
    TryPlayBackgroundMusic();
}

void GameplayWindowPresenter::OnUiState(GameplayState state) {
    switch (state) {
        case GameplayState::Home:
            ResetSelectedStarterBoosters();
            [[fallthrough]];
        case GameplayState::NextLevel:
            View().HideUI();
            [[fallthrough]];
        case GameplayState::Pause:
            CancelToken();
            break;
        default:
            break;
    }
}

// ---- Boosters

void GameplayWindowPresenter::SetBoosterPrices() {
    if (!Get<Services::Economy::CurrencyAvailabilityProvider>().IsAvailable()) return;
    const auto& prices = m_softCurrencyConfig.boosterPrices;
    View().SetBoosterPrices(prices.boosterHint, prices.boosterUndo, prices.boosterWildJoker);
}

void GameplayWindowPresenter::UpdateBoosterStates(bool isUndoActive) {
    SetBoosterPrices();
    View().SetUndoCount(m_boosters.GetBoosterAmount(BoosterType::Undo), isUndoActive,
                        m_boosters.GetBoosterState(BoosterType::Undo));
    View().SetHintCount(m_boosters.GetBoosterAmount(BoosterType::Hint), m_boosters.GetBoosterState(BoosterType::Hint));
    UpdateWildJokerState();
}

void GameplayWindowPresenter::UpdateWildJokerState() {
    View().SetWildJokerCount(m_boosters.GetBoosterAmount(BoosterType::WildJoker),
                             m_boosters.GetBoosterState(BoosterType::WildJoker));
}

// The selection is valid for one level only.
void GameplayWindowPresenter::ResetSelectedStarterBoosters() {
    auto& selection = m_userData.Data<Services::Saves::PendingStarterBoosterSelectionData>();
    if (!selection.isMagnetSelected && !selection.isHammerSelected) return;
    selection = {};
    m_userData.SavePlayerData();
}

void GameplayWindowPresenter::TryPlayBackgroundMusic() {
    using enum Services::Audio::AudioClipType;
    if (m_currentSteps == 0) return m_audio.StopMusicFade();
    m_audio.PlayMusic(m_currentSteps >= 1 && m_currentSteps <= 5 ? LastMovesBackgroundMusic : InGameBackgroundMusic);
}

// ---- The end of a level

Task<> GameplayWindowPresenter::WaitForBoard() {
    auto& frame = Get<Engine::Frame>();
    const auto blocked = Get<Velmora::Input::BlockableInput>().Hold();
    co_await frame.Until([this] { return !View().IsPlayingGameplayAnimations(); });
    OnStepsUpdated(0);  // fades out the music
    co_await frame.Until([this] { return !View().IsPlayingFeedback(); });
}

Task<> GameplayWindowPresenter::WaitForTutorials() {
    co_await Get<Engine::Frame>().Until([this] { return m_openTutorials.empty(); });
}

Task<> GameplayWindowPresenter::OnWinEventAsync(int32_t movesLeft) {
    ResetSelectedStarterBoosters();
    co_await WaitForBoard();
    co_await WaitForTutorials();
    try {
        if (m_adsConfig.inGameBannerEnabled) Get<Services::Ads::IAdsServiceProvider>().HideBanner();
    } catch (const std::exception& error) {
        Get<Velmora::Logging::IGlobalLogger>().Error(error, "[GameplayWindow] The banner could not be hidden");
    }
    co_await Get<ICoinsRewardFlow>().ShowWinOrShopWinScreen(View(), movesLeft, RenewToken());
}

Task<> GameplayWindowPresenter::OnLoseEventAsync(GameplayControllerLoseEvent lost) {
    co_await WaitForBoard();
    {
        const auto blocked = Get<Velmora::Input::BlockableInput>().Hold();
        co_await Get<Engine::Frame>().Seconds(RevivePopupShowDelay);
    }
    co_await WaitForTutorials();
    CancelToken();
    auto& input = Get<Velmora::Input::BlockableInput>();
    if (lost.reason == Core::LoseReason::StepsOver) {
        co_await input.BlockWhileAppearing(
            Windows().ShowAsync(Resolve(GameWindowsNames::LoseWindow), LoseScreenPayload{lost.cardsLeftAmount}));
    } else if (lost.reason == Core::LoseReason::MovesBlocked) {
        co_await input.BlockWhileAppearing(Windows().ShowAsync(Resolve(GameWindowsNames::NoMovesPopupV2), NoMovesPayload{}));
    }
}

}
