#pragma once

#include "Engine/Events/Signal.h"
#include "Engine/Tasks/TaskSource.h"

namespace Engine {

// The waiting task continues immediately, before `Fire` returns.
inline Task<> WaitAsync(Signal<>& signal, CancellationToken token = {}) {
    token.ThrowIfCancelled();
    TaskSource<> fired;
    const Subscription subscription = signal.Subscribe([&fired] { fired.SetValue(); });
    co_await fired.Wait(std::move(token));
}

template <class T>
Task<std::decay_t<T>> WaitAsync(Signal<T>& signal, CancellationToken token = {}) {
    token.ThrowIfCancelled();
    TaskSource<std::decay_t<T>> fired;
    const Subscription subscription = signal.Subscribe([&fired](const std::decay_t<T>& value) { fired.SetValue(value); });
    co_return co_await fired.Wait(std::move(token));
}

}
