#include "Game/Flow/States.h"

#include <random>

#include "Game/Services/LayerCommunication/Events.h"
#include "Game/Services/Levels/LevelFlowEvents.h"
#include "Game/Services/LoadingScreen/LoadingScreenService.h"
#include "Game/Services/Saves/UserDataService.h"
#include "Game/Services/Windows/Contracts/MenuFlowSignals.h"
#include "Game/Services/Windows/Payloads.h"
#include "Game/Services/Windows/WindowsNames.h"
#include "Game/Services/Windows/WindowsVariantResolver.h"
#include "Game/Session/GameGameplayController.h"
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
        // The disk does not give the save, for example. Without a word, the name of the game would just stay.
        co_await m_windows.ShowAsync(Get<IWindowsVariantResolver>().Resolve(GameWindowsNames::SomethingWentWrongPopup));
    }
    co_await ChangeState(isReady ? BootCompletedSuccess : BootCompletedCritError);
}

Task<> StartupLoadingState::EnterAsync(MemoryContext memory, CancellationToken token) {
    co_await GameState::EnterAsync(std::move(memory), std::move(token));
    std::minstd_rand random(std::random_device{}());
    m_duration = std::uniform_real_distribution<float>(MinDurationSeconds, MaxDurationSeconds)(random);
    // It outlasts this state, and is closed when there is something else to see.
    auto window = co_await Get<Velmora::Windows::WindowsService>().ShowAsync(
        GameWindowsNames::StartupLoadingScreen, StartupLoadingScreenPayload{.durationSeconds = m_duration},
        Get<Velmora::Memory::MemoryContextRoot>().MemoryContext());
    Get<StartupLoadingWindowLifetime>().Set(std::move(window));
}

Task<> StartupLoadingState::ProcessAsync(CancellationToken) {
    auto& frame = Get<Engine::Frame>();
    if (Services::Saves::IsCurrentLevelTutorial(Get<Services::Saves::UserDataService>().Data())) {
        const float lead = std::max(0.0f, m_duration - TutorialLoadingScreenLeadTimeSeconds);
        co_await frame.Seconds(lead);
        // The first level takes over under it.
        Get<LoadingScreenService>().Acquire();
        co_await frame.Seconds(m_duration - lead);
    } else {
        co_await frame.Seconds(m_duration);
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
    Engine::TaskSource<> play;
    const auto pressed = Get<MenuFlowSignals>().PlayRequested.Subscribe([&play] { play.SetValue(); });
    co_await play.Wait(std::move(token));
    co_await ChangeState(StartGameClicked);
}

Task<> GameplayState::EnterAsync(MemoryContext memory, CancellationToken token) {
    co_await GameState::EnterAsync(memory, std::move(token));
    m_wishes = Get<Velmora::Layers::LayerCommunicatorService>().Subscribe<GameplayUIStateEvent>([this](const auto& wish) {
        if (wish.state == Services::Levels::GameplayState::Home) m_home.SetValue();
    });
    co_await m_windows.ShowAsync(Get<IWindowsVariantResolver>().Resolve(WindowsNames::GameplayWindow));

    m_controllerId = Get<UiVariantConfig>().UseNewUI() ? Session::GameControllersId::GameplayMainNewUi
                                                       : Session::GameControllersId::GameplayMain;
    m_session = co_await Get<Velmora::SceneControllers::ControllerService>().GetControllerAsync(m_controllerId, memory);
    if (!m_session) co_return;  // the log says why, and ProcessAsync leads home
    m_session->Initialize();
    co_await m_session->Load();
}

Task<> GameplayState::ProcessAsync(CancellationToken token) {
    if (m_session) {
        m_session->Process();
        co_await m_home.Wait(std::move(token));
    }
    // The level that sent the wish may still be at work.
    co_await Get<Engine::Frame>().Next();
    co_await ChangeState(BackToMenu);
}

Task<> GameplayState::ExitAsync(CancellationToken token) {
    m_wishes.End();
    if (m_session) {
        co_await m_session->Hide();
        ReleaseSession();
    }
    co_await GameState::ExitAsync(std::move(token));
}

void GameplayState::ReleaseSession() {
    if (!std::exchange(m_session, nullptr)) return;
    Get<Velmora::SceneControllers::ControllerService>().ReleaseController(m_controllerId);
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
}

}
