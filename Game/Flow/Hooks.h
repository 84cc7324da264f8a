#pragma once

#include "Game/Flow/States.h"
#include "Game/Services/Interface/Windows/Contracts/CoreWindows.h"
#include "Modules/States/StateHook.h"

// Hooks run when a state is entered or left. Hooks of the same priority run in the order of registration.
namespace Game::Flow {

using Velmora::States::StateHook;
using Velmora::States::StateHookPriority;

// Covers the screen with TransitionWindow while the state changes.
class StateTransition : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    Task<> InAsync(Services::Windows::TransitionType type);
    Task<> OutAsync() { return std::exchange(m_window, {}).CloseAsync(); }

private:
    Velmora::Windows::WindowsInstanceToken m_window;
};

// Tells StateWindows when a state begins and ends. StateWindows can open windows only in between.
class MemoryActivityHook : public Velmora::Windows::StateMemoryActivityHookBase {
public:
    explicit MemoryActivityHook(Engine::Container& services)
        : StateMemoryActivityHookBase(services.Get<Velmora::Windows::StateWindows>()) {}
    StateHookPriority Priority() const override { return StateHookPriority::High; }
    std::vector<Engine::TypeKey> StateTypes() const override;
};

void InstallHooks(Engine::Container& container);

}
