#pragma once

#include "Engine/Tasks/Task.h"

namespace Velmora::Controllers {

// For branches of a flow that end each other: the first one that is done cancels `source`. One that was cancelled by it gives
// T() and is no failure.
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
