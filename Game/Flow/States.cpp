#include "Game/Flow/States.h"

#include <random>

#include "Game/Services/Connections/Analytics/Senders/LoadingScreenAnalytics.h"
#include "Game/Services/Content/Levels/LevelFlowEvents.h"
#include "Game/Services/Content/Localization/IChangeLocaleService.h"
#include "Game/Services/Content/Localization/LocalizationManager.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Services/Interface/LoadingScreen/LoadingScreenService.h"
#include "Game/Services/Interface/Windows/Contracts/MenuFlowSignals.h"
#include "Game/Services/Interface/Windows/Payloads.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Game/Services/Interface/Windows/WindowsVariantResolver.h"
#include "Game/Services/Player/Support/ICompensationService.h"
#include "Game/Session/GameGameplayController.h"
#include "Game/Session/MiniGames.h"
#include "Modules/Boot/BootstrapService.h"
#include "Modules/Memory/MemoryContextRoot.h"

namespace Game::Flow {

using namespace GeneralTransitionTriggersNames;
using namespace Services::Windows;
using Services::Levels::GameplayUIStateEvent;
using Services::LoadingScreen::LoadingScreenService;
using Services::LoadingScreen::StartupLoadingWindowLifetime;
using Velmora::Boot::InitializeResult;
using Velmora::Windows::IWindowsVariantResolver;
using Velmora::Windows::WindowRegistrationId;

Task<> GameState::EnterAsync(MemoryContext, CancellationToken) {
    Get<StateTransitionService>().Register(m_id);
    co_return;
}

Task<> GameState::ExitAsync(CancellationToken) {
    Get<StateTransitionService>().DeRegister();
    co_await m_windows.CloseAllAsync();
}

Task<> LogoState::EnterAsync(MemoryContext memory, CancellationToken token) {
    co_await GameState::EnterAsync(std::move(memory), std::move(token));
    co_await m_windows.ShowAsync(WindowsNames::LogoWindow);
}

Task<> LogoState::ProcessAsync(CancellationToken token) {
    const auto result = co_await Get<Velmora::Boot::BootstrapService>().InitializeAsync(std::move(token));
    if (result == InitializeResult::Canceled) co_return;
    const bool isReady = result == InitializeResult::Success || result == InitializeResult::InternalError;
    if (!isReady) {
        // Without this window the player would see nothing but the logo.
        co_await m_windows.ShowAsync(Get<IWindowsVariantResolver>().Resolve(GameWindowsNames::SomethingWentWrongPopup));
    }
    co_await ChangeState(isReady ? BootCompletedSuccess : BootCompletedCritError);
}

Task<> StartupLoadingState::EnterAsync(MemoryContext memory, CancellationToken token) {
    co_await GameState::EnterAsync(std::move(memory), std::move(token));
    std::minstd_rand random(std::random_device{}());
    m_duration = std::uniform_real_distribution<float>(MinDurationSeconds, MaxDurationSeconds)(random);
    using Services::Analytics::LoadingScreenPlacementKeys::LoadingLevel;
    Get<Services::Analytics::LoadingScreenAnalytics>().SetLoadingScreenAnalyticsPlacement(LoadingLevel);
    // The window stays open after this state, until the next screen is visible.
    auto window = co_await Get<Velmora::Windows::WindowsService>().ShowAsync(
        GameWindowsNames::StartupLoadingScreen,
        StartupLoadingScreenPayload{m_duration,
                                    &Get<Services::Localization::LocalizationManager>().CurrentRemoteFontDownloadProgress()},
        Get<Velmora::Memory::MemoryContextRoot>().MemoryContext());
    Get<StartupLoadingWindowLifetime>().Set(std::move(window));
}

Task<> StartupLoadingState::ProcessAsync(CancellationToken token) {
    auto& frame = Get<Engine::Frame>();
    if (Services::Saves::IsCurrentLevelTutorial(Get<Services::Saves::UserDataService>().Data())) {
        if (auto* gifts = Services().Try<Services::Support::ICompensationService>()) {
            co_await gifts->CheckAndGiftCompensationIfNeededAsync();
        }
        const float lead = std::max(0.0f, m_duration - TutorialLoadingScreenLeadTimeSeconds);
        co_await frame.Seconds(lead);
        // Only this loading screen shows the progress of the font's download.
        co_await Get<Services::Localization::LocalizationManager>().WaitForRemoteFontAsync(token);
        // A second loading screen replaces this one and covers the change to the first level.
        Get<LoadingScreenService>().Acquire();
        co_await frame.Seconds(m_duration - lead);
    } else {
        co_await frame.Seconds(m_duration);
    }
    // If the font of the player's language could not be loaded, the game has switched to English and needs the English
    // levels.
    if (!co_await Get<Services::Localization::LocalizationManager>().WaitForRemoteFontAsync(token)) {
        co_await Get<Services::Localization::IChangeLocaleService>().ReinitLevelsForCurrentLocaleAsync(token);
    }
    co_await ChangeState(LoadingTransitionTriggers::StartupLoadingCompleted);
}

Task<> MenuState::EnterAsync(MemoryContext memory, CancellationToken token) {
    co_await GameState::EnterAsync(std::move(memory), token);
    Engine::TaskSource<> shown;
    const auto watch = Get<MenuFlowSignals>().IsRootScreenShown.Subscribe([&shown](bool isShown) {
        if (isShown) shown.SetValue();
    });
    co_await shown.Wait(std::move(token));
}

Task<> MenuState::ProcessAsync(CancellationToken token) {
    // Only the first request counts.
    Engine::TaskSource<TransitionTriggerId> wish;
    auto& menu = Get<MenuFlowSignals>();
    const auto play = menu.PlayRequested.Subscribe([&wish] { wish.SetValue(StartGameClicked); });
    const auto miniGame = menu.MiniGameRequested.Subscribe([&wish] { wish.SetValue(TransitionTriggers::MiniGameEnter); });
    co_await ChangeState(co_await wish.Wait(std::move(token)));
}

Task<> SceneState::LoadController(std::string id, MemoryContext memory) {
    m_controllerId = std::move(id);
    m_controller =
        co_await Get<Velmora::SceneControllers::ControllerService>().GetControllerAsync(m_controllerId, std::move(memory));
    if (!m_controller) co_return;
    m_controller->Initialize();
    co_await m_controller->Load();
}

Task<> SceneState::ExitAsync(CancellationToken token) {
    if (m_controller) co_await m_controller->Hide();
    Release();
    co_await GameState::ExitAsync(std::move(token));
}

void SceneState::Release() {
    if (!std::exchange(m_controller, nullptr)) return;
    Get<Velmora::SceneControllers::ControllerService>().ReleaseController(m_controllerId);
}

Task<> GameplayState::EnterAsync(MemoryContext memory, CancellationToken token) {
    co_await GameState::EnterAsync(memory, std::move(token));
    Get<MenuFlowSignals>().hasOpenedLevel = true;
    m_wishes = Get<Velmora::Layers::LayerCommunicatorService>().Subscribe<GameplayUIStateEvent>([this](const auto& wish) {
        if (wish.state == Services::Levels::GameplayState::Home) m_homeRequested.SetValue();
    });
    co_await m_windows.ShowAsync(Get<IWindowsVariantResolver>().Resolve(WindowsNames::GameplayWindow));
    const bool isNew = Get<UiVariantConfig>().UseNewUI();
    co_await LoadController(isNew ? Session::GameControllersId::GameplayMainNewUi : Session::GameControllersId::GameplayMain,
                            std::move(memory));
}

Task<> GameplayState::ProcessAsync(CancellationToken token) {
    if (Controller()) {
        Controller()->Process();
        co_await m_homeRequested.Wait(std::move(token));
    }
    // `m_homeRequested` was set from inside the level, whose code is still on the call stack. So the level must not be
    // destroyed before the next frame.
    co_await Get<Engine::Frame>().Next();
    co_await ChangeState(BackToMenu);
}

Task<> MiniGameState::EnterAsync(MemoryContext memory, CancellationToken token) {
    co_await GameState::EnterAsync(memory, std::move(token));
    Get<Session::MiniGameService>().Context().exitAwaiter = m_exit;
    co_await LoadController(Session::GameControllersId::MiniGame, std::move(memory));
    m_isReady = Controller() != nullptr;
}

Task<> MiniGameState::ProcessAsync(CancellationToken token) {
    if (m_isReady) {
        Controller()->Process();
        co_await m_exit.Wait(std::move(token));
    }
    co_await Get<Engine::Frame>().Next();
    co_await ChangeState(TransitionTriggers::MiniGameExit);
}

template <class State>
static void RegisterState(Engine::Container& container) {
    container.Transient<State>([](Engine::Container& c) { return std::make_unique<State>(c); });
}

void InstallStates(Engine::Container& container) {
    RegisterState<LogoState>(container);
    RegisterState<StartupLoadingState>(container);
    RegisterState<MenuState>(container);
    RegisterState<GameplayState>(container);
    RegisterState<MiniGameState>(container);
}

}
