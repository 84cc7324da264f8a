#pragma once

#include "Engine/Tasks/Task.h"

namespace Velmora::Controllers {

// Call it for each of several parallel tasks that use the token of the same `source`. The first task that ends cancels
// the others. A task that is cancelled this way returns T() instead of throwing.
template <class T>
Engine::Task<T> CancelSourceWhenFinished(Engine::Task<T> task, Engine::CancellationSource source) {
    co_await task.Settled();
    const bool wasCancelled = source.IsCancelled();
    source.Cancel();
    if (task.Status() == Engine::TaskStatus::Cancelled && wasCancelled) {
        if constexpr (std::is_void_v<T>) {
            co_return;
        } else {
            co_return T();
        }
    }
    co_return task.Take();
}

}
