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

// The player is in the levels.
class GameplayState : public GameState {
public:
    explicit GameplayState(Engine::Container& services) : GameState(services, GeneralStatesNames::Gameplay) {}
    // When the game ends in a level, that level goes before the services on which it stands.
    ~GameplayState() override { ReleaseSession(); }
    Task<> EnterAsync(MemoryContext memory, CancellationToken token) override;
    Task<> ProcessAsync(CancellationToken token) override;
    Task<> ExitAsync(CancellationToken token) override;

private:
    void ReleaseSession();

    std::string m_controllerId;
    Velmora::SceneControllers::IControllerLogic* m_session = nullptr;
    // A wish to go home, which may come from inside the level.
    Engine::TaskSource<> m_home;
    Engine::Subscription m_wishes;
};

// Registers the states.
void InstallStates(Engine::Container& container);

}
