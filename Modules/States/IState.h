#pragma once

#include "Engine/Composition/TypeKey.h"
#include "Engine/Tasks/Task.h"
#include "Modules/Memory/MemoryContext.h"

namespace Velmora::States {

// A state of the whole application: loading, showing the menu, playing a level. Its object is created when the state is
// entered and destroyed after the state has been left, together with its unfinished tasks.
class IState {
public:
    virtual ~IState() = default;

    // Ends when the state is ready to be shown. Assets that are loaded into `memory` are freed after the state has been
    // left.
    virtual Engine::Task<> EnterAsync(Memory::MemoryContext memory, Engine::CancellationToken token) = 0;

    // Runs in the background while the state is active. Most states decide here when to leave.
    virtual Engine::Task<> ProcessAsync(Engine::CancellationToken token) = 0;

    virtual Engine::Task<> ExitAsync(Engine::CancellationToken token) = 0;
};

// Is used instead of the state whose type is `StateType()`. The hooks for that type still run. Unlike other states, the
// same object is entered every time.
class IOverrideState : public IState {
public:
    virtual Engine::TypeKey StateType() const = 0;
};

}
