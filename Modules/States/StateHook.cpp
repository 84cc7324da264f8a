#include "Modules/States/StateHook.h"

namespace Velmora::States {

using Engine::CancellationToken;
using Engine::Task;

Task<> StateHook::BeforeEnterAsync(Memory::MemoryContext, CancellationToken) { co_return; }
Task<> StateHook::AfterEnterAsync(Memory::MemoryContext, CancellationToken) { co_return; }
Task<> StateHook::BeforeProcessAsync(CancellationToken) { co_return; }
Task<> StateHook::BeforeExitAsync(CancellationToken) { co_return; }
Task<> StateHook::AfterExitAsync(CancellationToken) { co_return; }

}
