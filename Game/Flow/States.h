#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Flow/StateTransitions.h"
#include "Modules/SceneControllers/ControllerService.h"
#include "Modules/States/IState.h"
#include "Modules/Windows/StateWindows.h"
#include "Modules/Windows/WindowsService.h"

// For the hooks that run when a state is entered or left, see Hooks.h.
namespace Game::Flow {

using Engine::CancellationToken;
using Engine::Task;
using Velmora::Memory::MemoryContext;

class GameState : public Velmora::States::IState, protected Engine::ServiceUser {
public:
    GameState(Engine::Container& services, StateId id) : ServiceUser(services), m_id(std::move(id)) {}

    // Overrides of EnterAsync and ExitAsync must call the base class.
    Task<> EnterAsync(MemoryContext memory, CancellationToken token) override;
    // Closes the windows that the state has opened.
    Task<> ExitAsync(CancellationToken token) override;

protected:
    // Leaves this state if the trigger leads to another one. To be called from `ProcessAsync` only.
    Task<> ChangeState(TransitionTriggerId trigger) { return Get<StateTransitionService>().ChangeState(trigger); }

    Velmora::Windows::StateWindows& m_windows = Get();

private:
    StateId m_id;
};

// Runs the startup steps while the logo is shown.
class LogoState : public GameState {
public:
    explicit LogoState(Engine::Container& services) : GameState(services, GeneralStatesNames::Logo) {}
    Task<> EnterAsync(MemoryContext memory, CancellationToken token) override;
    Task<> ProcessAsync(CancellationToken token) override;
};

class StartupLoadingState : public GameState {
public:
    static constexpr float MinDurationSeconds = 2;
    static constexpr float MaxDurationSeconds = 3;
    static constexpr float TutorialLoadingScreenLeadTimeSeconds = 0.15f;

    explicit StartupLoadingState(Engine::Container& services) : GameState(services, LoadingStatesIds::StartupLoading) {}
    Task<> EnterAsync(MemoryContext memory, CancellationToken token) override;
    Task<> ProcessAsync(CancellationToken token) override;

private:
    float m_duration = MinDurationSeconds;
};

// Active while the main screen or a screen that opens from it is visible. GameRootController opens these screens.
class MenuState : public GameState {
public:
    explicit MenuState(Engine::Container& services) : GameState(services, GeneralStatesNames::Menu) {}
    Task<> EnterAsync(MemoryContext memory, CancellationToken token) override;
    Task<> ProcessAsync(CancellationToken token) override;
};

// A state that loads and runs a scene controller; see SceneController.h.
class SceneState : public GameState {
public:
    using GameState::GameState;
    // When the game quits, ExitAsync is not called. Releases the controller in this case, before the services that it
    // uses are destroyed.
    ~SceneState() override { Release(); }
    Task<> ExitAsync(CancellationToken token) override;

protected:
    // If the controller cannot be created, `Controller` returns null and the log has the reason.
    Task<> LoadController(std::string id, MemoryContext memory);
    Velmora::SceneControllers::IControllerLogic* Controller() const { return m_controller; }

private:
    void Release();

    std::string m_controllerId;
    Velmora::SceneControllers::IControllerLogic* m_controller = nullptr;
};

class GameplayState : public SceneState {
public:
    explicit GameplayState(Engine::Container& services) : SceneState(services, GeneralStatesNames::Gameplay) {}
    Task<> EnterAsync(MemoryContext memory, CancellationToken token) override;
    Task<> ProcessAsync(CancellationToken token) override;

private:
    Engine::TaskSource<> m_homeRequested;
    Engine::Subscription m_wishes;
};

class MiniGameState : public SceneState {
public:
    explicit MiniGameState(Engine::Container& services) : SceneState(services, GameStatesIds::MiniGame) {}
    Task<> EnterAsync(MemoryContext memory, CancellationToken token) override;
    Task<> ProcessAsync(CancellationToken token) override;

private:
    Engine::TaskSource<> m_exit;
    bool m_isReady = false;
};

void InstallStates(Engine::Container& container);

}
