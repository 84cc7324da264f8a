#pragma once

#include <cstdint>
#include <vector>

#include "Engine/Composition/TypeKey.h"
#include "Engine/Tasks/Task.h"
#include "Modules/Memory/MemoryContext.h"

namespace Velmora::States {

enum class StateHookPriority : uint8_t { High, Medium, Low };

// Lets a feature act whenever a state is entered or left, without changing the state's code. The change of state waits
// for each hook in turn.
class StateHook {
public:
    virtual ~StateHook() = default;

    virtual StateHookPriority Priority() const = 0;
    virtual std::vector<Engine::TypeKey> StateTypes() const = 0;

    // Assets that are loaded into `memory` are freed after the state has been left.
    virtual Engine::Task<> BeforeEnterAsync(Memory::MemoryContext memory, Engine::CancellationToken token);
    virtual Engine::Task<> AfterEnterAsync(Memory::MemoryContext memory, Engine::CancellationToken token);
    virtual Engine::Task<> BeforeProcessAsync(Engine::CancellationToken token);
    virtual Engine::Task<> BeforeExitAsync(Engine::CancellationToken token);
    virtual Engine::Task<> AfterExitAsync(Engine::CancellationToken token);
};

}
