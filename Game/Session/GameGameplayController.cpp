#include "Game/Session/GameGameplayController.h"

#include "Game/Board/Boosters/StarterBoosterStartAnimation.h"
#include "Game/Board/Hints/MissedValidMoveHintService.h"
#include "Game/Board/Table/BoardView.h"
#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Game/Services/Interface/LoadingScreen/LoadingScreenService.h"
#include "Game/Services/Interface/TopBar/CoinsButtonStateService.h"
#include "Game/Services/Player/Lives/ILivesService.h"
#include "Game/Services/Player/Revive/IReviveMovesOfferService.h"
#include "Game/Services/Trade/Ads/IAdsService.h"
#include "Modules/Input/TouchService.h"
#include "Modules/Input/VibrationService.h"

namespace Game::Session {

using namespace Services::LayerCommunication;
using Core::SaveOption;
using Engine::Task;
using Services::Levels::GameplayControllerStateEvent;
using Services::Levels::GameplayUIStateEvent;
using Services::Levels::TriggerSource;
using Services::LoadingScreen::LoadingScreenService;
using Services::TopBar::CoinsButtonStateService;

RECORD_MEMBERS(GameplayControllerBehaviour, "GameplayControllerBehaviour")

static constexpr const char* StartupFlowPauseScope = "GameplayStartupFlowCompletedEvent";

GameGameplayController::GameGameplayController(Engine::Container& services) : ServiceUser(services) {}

void GameGameplayController::Initialize() {
    m_activity.Start();
    m_subscriptions.push_back(Get<Velmora::Lifecycle::ApplicationEventsInvoker>().AddListener(
        *this, Velmora::Lifecycle::ListenerPriorityLevel::High));

    auto& touches = Get<Velmora::Input::ITouchService>();
    for (auto* touched : {&touches.FingerDown, &touches.FingerUp}) {
        m_subscriptions.push_back(touched->Subscribe([this](const auto&) { m_activity.NotifyUserActivity(); }));
    }
    m_subscriptions.push_back(Get<Engine::Frame>().OnPhase(Engine::FramePhase::Update, [this, &touches] {
        if (touches.IsTouched()) m_activity.NotifyUserActivity();
    }));

    SubscribeTo<GameplayUIStateEvent>([this](const auto& wish) { HandleRequest(wish); });
    SubscribeTo<CustomGamePlayUIStateEvent>([this](const auto& event) {
        if (event.state == CustomGamePlayState::ResumeGame) ResumePauseSource();
    });
    SubscribeTo<GameplayStartupFlowCompletedEvent>([this](const auto&) {
        m_observation.Resume(StartupFlowPauseScope);
        if (m_level) m_level->Board().View().stock->TurnOffStarterBoosterVFX();
    });
    SubscribeTo<WildJokerSelectionPopupUpdateEvent>([this](const auto& event) {
        if (!m_level) return;
        m_level->Signals().onActivateWildJokerSelection.Fire(
            event.popupActive,
            [&](Board::BoardView& board, const std::vector<Board::WildJokerSelectionPlayStackData>& stacks) {
                if (event.onPopupActive) event.onPopupActive(*board.playStacks, stacks);
            });
        m_level->Board().StopHints();
    });
    SubscribeTo<AddExtraMovesEvent>([this](const auto& event) {
        if (!m_level) return;
        if (event.onTaken) event.onTaken();
        m_level->Signals().onContinueGame.Fire(event.movesCount);
        m_lifecycle.OnExtraMovesAdded(event.movesCount);
    });
    SubscribeTo<LevelFailedPopupOpenedEvent>([this](const auto&) { MarkFailedAndFlush(); });
    SubscribeTo<StarterBoosterCardAddedToStockEvent>([this](const auto&) {
        if (m_level) m_level->Board().View().stock->ShowStarterBoosterVFX();
    });
    m_subscriptions.push_back(m_activity.PauseSourceAdded.Subscribe([this](const std::string& source) {
        if (source == "Pause") m_observation.Pause(source);
    }));
    m_subscriptions.push_back(m_activity.PauseSourceRemoved.Subscribe([this](const std::string& source) {
        if (source == "Pause") m_observation.Resume(source);
    }));

    m_layers.Send(GameWindowView{[this](Services::Windows::IGameWindowView& window) { m_window = &window; }});
    BaseLogicController::Initialize();
}

Task<> GameGameplayController::Load() {
    co_await BaseLogicController::Load();
    // The previous state has already opened the loading screen. This call takes it over, so that Launch does not open it
    // again.
    KeepLoadingScreen();
    Launch(Attempt::First);
}

Task<> GameGameplayController::Hide() {
    m_launch.reset();
    Save(SaveOption::Immediately);
    m_level.reset();
    m_subscriptions.clear();
    m_cover.reset();
    co_await BaseLogicController::Hide();
}

void GameGameplayController::HandleRequest(const GameplayUIStateEvent& wish) {
    switch (wish.state) {
        case State::Pause:
            HandlePause();
            break;
        case State::NextLevel:
            HandleNextLevel();
            break;
        case State::TryAgain:
            HandleTryAgain(wish.source);
            break;
        case State::Continue:
            ResumePauseSource();
            m_lifecycle.OnContinueRequested();
            if (m_level) m_level->Restores().OnGameplayResumed();
            break;
        case State::Home:
            HandleHome(wish.source);
            break;
        case State::Resume:
            if (m_level) m_level->Restores().OnGameplayResumed();
            break;
        case State::Win:
        case State::Lose:
            break;
    }
}

void GameGameplayController::HandlePause() {
    if (m_level) m_level->Board().StopHints();
    Get<Board::MissedValidMoveHintService>().RequestBounceInterrupt();
    m_activity.Pause("Pause");
    Save(SaveOption::Debounce);
}

void GameGameplayController::HandleNextLevel() {
    m_lifecycle.OnNextLevelTransition();
    Get<Services::Ads::IAdsServiceProvider>().ShowBanner();
    ResumePauseSource();
    Launch(Attempt::First);
}

void GameGameplayController::HandleTryAgain(TriggerSource source) {
    m_lifecycle.OnTryAgainTransition(source);
    ResumePauseSource();
    if (m_level) m_level->Signals().onLevelRestart.Fire();
    m_lifecycle.ResetPaidRestore();
    Launch(Attempt::Again);
}

void GameGameplayController::HandleHome(TriggerSource source) {
    m_activity.Stop();
    Get<CoinsButtonStateService>().SetBaseActive(false);
    m_lifecycle.NotifyLevelExit();
    if (source == TriggerSource::LevelFailedPopup || source == TriggerSource::NeedMoreLivesPopup) {
        MarkFailedAndFlush();
        m_lifecycle.NotifyLevelFailed();
        if (m_level) m_level->Signals().onLevelExitWithFail.Fire();
        m_lifecycle.ResetPaidRestore();
    } else if (source != TriggerSource::WinStreak && source != TriggerSource::WinPopup && m_level) {
        m_level->Signals().onLevelExit.Fire();
    }
}

void GameGameplayController::HandleWin() {
    m_lifecycle.OnLevelWon();
    m_layers.Send(GameplayControllerStateEvent{State::Win});
    m_lifecycle.ClearLevelSaveAfterWin();
}

void GameGameplayController::KeepLoadingScreen() {
    m_uncovered = Engine::TaskSource<>();
    m_cover.emplace([&screen = Get<LoadingScreenService>(), gone = m_uncovered] { screen.Release(gone); });
}

void GameGameplayController::Launch(Attempt attempt) {
    if (!m_cover) {
        Get<LoadingScreenService>().Acquire();
        KeepLoadingScreen();
    }
    m_launch.emplace(Get<Engine::Frame>().Errors());
    m_launch->Run(LaunchAsync(attempt));
}

Task<> GameGameplayController::LaunchAsync(Attempt attempt) {
    bool hasLevel = false;
    try {
        // The level's own update may have called Launch, so the old level is destroyed only in the next frame.
        co_await Get<Engine::Frame>().Next();
        m_level.reset();
        if (auto plan = co_await m_bootstrapper.PrepareLaunchAsync(attempt)) {
            Play(*std::move(plan));
            hasLevel = true;
        }
    } catch (const std::exception& error) {
        m_logger.Error(error, "Unhandled exception in GameGameplayController async flow");
        m_level.reset();
    }
    m_cover.reset();
    if (hasLevel) {
        co_await m_uncovered.Wait();
        m_level->Begin();
        ShowLivesIntroduction();
    } else {
        m_layers.Send(GameplayUIStateEvent{State::Home, TriggerSource::Gameplay});
    }
}

void GameGameplayController::Play(LevelLaunchPlan plan) {
    if (!m_window) throw std::logic_error("the game window is missing");
    const bool runStartupFlow = plan.runStartupFlow;
    const bool consumeBoosters = plan.consumeSelectedStarterBoosters;
    if (runStartupFlow) {
        m_observation.Pause(StartupFlowPauseScope);
        m_layers.Send(GameplayStartupStepsCollectionStartedEvent{.isMagnetEnabled = plan.starterBoosters.isMagnetAvailable,
                                                                 .isHammerEnabled = plan.starterBoosters.isHammerAvailable});
    }
    m_layers.Send(UpdateHoodStateEvent{InvokeSource::GameScreen});
    Get<CoinsButtonStateService>().SetBaseActive(true);

    m_level = std::make_unique<PlayedLevel>(Services(), std::move(plan), *m_window);
    m_level->Keep(m_level->Signals().winSignal.Subscribe([this] { HandleWin(); }));
    m_level->Keep(m_level->Signals().loseSignal.Subscribe([this](const Board::LoseEventData& lose) {
        m_level->Restores().OnLevelLost();
        m_layers.Send(GameplayControllerLoseEvent{lose.reason, lose.cardsLeftAmount, lose.lastMoveWasToHome});
    }));
    m_level->Keep(m_level->Signals().hapticSignal.Subscribe(
        [this](Platform::VibrationType type) { Get<Velmora::Input::IVibrationService>().Play(type); }));

    m_level->Keep(m_level->Signals().onCategoryCompleted.Subscribe(
        [this] { m_cascadeEvents.OnCategoryCompleted(m_lifecycle.IsLevelWithoutRestarts()); }));
    m_level->Keep(m_level->Signals().onGoldenCardBonusActivated.Subscribe(
        [this] { m_cascadeEvents.OnGoldenCardBonusActivated(m_lifecycle.IsLevelWithoutRestarts()); }));

    if (consumeBoosters) m_starterBoosters.ConsumeSelected();
    Save(SaveOption::Debounce);
    if (auto* revive = Services().Try<Services::Revive::IReviveMovesOfferService>()) revive->TryResetPendingReviveMoves();
    if (runStartupFlow) {
        Board::BoardView& board = m_level->Board().View();
        auto& boosters = Get<Engine::Templates>().Create("Board/Boosters/Start", board.Owner());
        m_layers.Send(StarterBoosterStartAnimationViewEvent{boosters.Get<Board::StarterBoosterStartAnimation>(),
                                                            board.stock->stockCards->WorldPosition() + board.stock->Top()});
        m_layers.Send(GameplayStartupStepsCollectedEvent{});
    } else {
        m_observation.Resume(StartupFlowPauseScope);
    }
    m_cascadeEvents.OnLevelEnter();
    m_layers.Send(Services::Levels::LevelEnteredEvent{});
}

void GameGameplayController::ShowLivesIntroduction() {
    const auto* lives = Services().Try<Services::Lives::ILivesService>();
    const int32_t first = Get<Services::Configuration::LivesConfig>().minLevel;
    const int32_t level = Get<Services::Saves::UserDataService>().Data<Services::Saves::UserProgressData>().currentLevel;
    if (lives && lives->IsEnable() && level == first) m_window->SetDescriptionText("GameScreen/Lives");
}

void GameGameplayController::MarkFailedAndFlush() {
    if (!m_level) return;
    m_level->Rules().MarkLevelFailed();
    Save(SaveOption::Immediately);
}

void GameGameplayController::Save(SaveOption option) {
    if (m_level) m_level->Rules().SaveLevelState(option);
}

void GameGameplayController::OnForeground(bool isInForeground) {
    if (!isInForeground) Save(SaveOption::Immediately);
    if (isInForeground && m_level) m_level->Restores().OnGameplayResumed();
}

Task<> GameGameplayController::OnPause(bool isPaused) {
    OnForeground(!isPaused);
    co_return;
}

Task<> GameGameplayController::OnFocus(bool hasFocus) {
    OnForeground(hasFocus);
    co_return;
}

}
