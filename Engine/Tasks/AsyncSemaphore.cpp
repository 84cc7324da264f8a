#include "Engine/Tasks/AsyncSemaphore.h"

#include <stdexcept>

namespace Engine {

AsyncSemaphore::AsyncSemaphore(int count) : m_maxCount(count), m_currentCount(count) {
    if (count < 1) throw std::out_of_range("Count must be more then 0.");
}

Task<AsyncSemaphoreToken> AsyncSemaphore::Acquire(CancellationToken token) {
    token.ThrowIfCancelled();
    if (m_currentCount > 0) {
        --m_currentCount;
        co_return AsyncSemaphoreToken(*this);
    }
    auto turn = m_queue.emplace_back().Wait(std::move(token));
    co_return co_await std::move(turn);
}

void AsyncSemaphore::Release() {
    while (!m_queue.empty()) {
        auto next = std::move(m_queue.front());
        m_queue.pop_front();
        if (!next.IsAwaited()) continue;
        next.SetValue(AsyncSemaphoreToken(*this));
        return;
    }
    ++m_currentCount;
}

void AsyncSemaphoreToken::Dispose() {
    if (auto* semaphore = std::exchange(m_semaphore, nullptr)) semaphore->Release();
}

}
