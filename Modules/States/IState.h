#pragma once

#include "Engine/Composition/TypeKey.h"
#include "Engine/Tasks/Task.h"
#include "Modules/Memory/MemoryContext.h"

namespace Velmora::States {

// What the application as a whole is doing: loading, showing the menu, playing a level. A state is made when it is entered
// and goes when it has been left, and with it whatever of its work still waits.
class IState {
public:
    virtual ~IState() = default;

    // The state is ready to be seen when this ends. What it loads into `memory` is freed when it is left.
    virtual Engine::Task<> EnterAsync(Memory::MemoryContext memory, Engine::CancellationToken token) = 0;

    // What goes on while the state is active; nobody waits for it. Most states decide here when to leave.
    virtual Engine::Task<> ProcessAsync(Engine::CancellationToken token) = 0;

    virtual Engine::Task<> ExitAsync(Engine::CancellationToken token) = 0;
};

// Acts in place of every state of one type. The hooks of that type still run.
class IOverrideState : public IState {
public:
    virtual Engine::TypeKey StateType() const = 0;
};

}
