#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Flow/StateTransitions.h"
#include "Modules/SceneControllers/ControllerService.h"
#include "Modules/States/IState.h"
#include "Modules/Windows/StateWindows.h"
#include "Modules/Windows/WindowsService.h"

// What the game as a whole is doing. What happens around a state without its knowing is in Hooks.h.
namespace Game::Flow {

using Engine::CancellationToken;
using Engine::Task;
using Velmora::Memory::MemoryContext;

class GameState : public Velmora::States::IState, protected Engine::ServiceUser {
public:
    GameState(Engine::Container& services, StateId id) : ServiceUser(services), m_id(std::move(id)) {}

    // The rest follows in the states themselves, which call these first.
    Task<> EnterAsync(MemoryContext memory, CancellationToken token) override;
    // Closes the windows that the state has opened.
    Task<> ExitAsync(CancellationToken token) override;

protected:
    // Leaves this state if the trigger leads to another one. Only `ProcessAsync` does it.
    Task<> ChangeState(TransitionTriggerId trigger) { return Get<StateTransitionService>().ChangeState(trigger); }

    Velmora::Windows::StateWindows& m_windows = Get();

private:
    StateId m_id;
};

// The game gets ready behind its logo.
class LogoState : public GameState {
public:
    explicit LogoState(Engine::Container& services) : GameState(services, GeneralStatesNames::Logo) {}
    Task<> EnterAsync(MemoryContext memory, CancellationToken token) override;
    Task<> ProcessAsync(CancellationToken token) override;
};

// The name of the game, for two to three seconds.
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

// The main screen and all that can be reached from it.
class MenuState : public GameState {
public:
    explicit MenuState(Engine::Container& services) : GameState(services, GeneralStatesNames::Menu) {}
    Task<> EnterAsync(MemoryContext memory, CancellationToken token) override;
    Task<> ProcessAsync(CancellationToken token) override;
};

// A state whose contents are a controller that stands in the scene.
class SceneState : public GameState {
public:
    using GameState::GameState;
    // When the game ends here, the controller goes before the services on which it stands.
    ~SceneState() override { Release(); }
    Task<> ExitAsync(CancellationToken token) override;

protected:
    // Without one the log says why, and ProcessAsync leads on.
    Task<> LoadController(std::string id, MemoryContext memory);
    Velmora::SceneControllers::IControllerLogic* Controller() const { return m_controller; }

private:
    void Release();

    std::string m_controllerId;
    Velmora::SceneControllers::IControllerLogic* m_controller = nullptr;
};

// The player is in the levels.
class GameplayState : public SceneState {
public:
    explicit GameplayState(Engine::Container& services) : SceneState(services, GeneralStatesNames::Gameplay) {}
    Task<> EnterAsync(MemoryContext memory, CancellationToken token) override;
    Task<> ProcessAsync(CancellationToken token) override;

private:
    // A wish to go home, which may come from inside the level.
    Engine::TaskSource<> m_home;
    Engine::Subscription m_wishes;
};

// The player is in the game of an event.
class MiniGameState : public SceneState {
public:
    explicit MiniGameState(Engine::Container& services) : SceneState(services, GameStatesIds::MiniGame) {}
    Task<> EnterAsync(MemoryContext memory, CancellationToken token) override;
    Task<> ProcessAsync(CancellationToken token) override;

private:
    Engine::TaskSource<> m_exit;
    bool m_isReady = false;
};

// Registers the states.
void InstallStates(Engine::Container& container);

}
