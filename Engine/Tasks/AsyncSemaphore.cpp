/*
 * Limits how many tasks hold a slot at once. Acquire takes a free slot or queues a wait, and the
 * token's Dispose leads to Release, which passes the slot straight to the next live wait. The free
 * count rises only when no such wait is left.
 */
#include "Engine/Tasks/AsyncSemaphore.h"

#include <stdexcept>
#include <string>

namespace Engine {

static int s_lastIndex = -1;

AsyncSemaphore::AsyncSemaphore(int count) : m_index(++s_lastIndex), m_maxCount(count), m_currentCount(count) {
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

std::string AsyncSemaphore::ToString() const {
    return "Semaphore " + std::to_string(m_index) + ": " + std::to_string(m_currentCount) + "/" +
           std::to_string(m_maxCount) + " (" + std::to_string(m_queue.size()) + ")";
}

void AsyncSemaphore::Release() {
    while (!m_queue.empty()) {
        auto next = std::move(m_queue.front());
        // Removed before SetValue, because the resumed task may use this semaphore again inside
        // that call.
        m_queue.pop_front();
        if (!next.IsAwaited()) continue;
        next.SetValue(AsyncSemaphoreToken(*this));
        return;
    }
    ++m_currentCount;
}

void AsyncSemaphoreToken::Dispose() {
    // Clearing the pointer first makes a second Dispose do nothing, so no slot is returned twice.
    if (auto* semaphore = std::exchange(m_semaphore, nullptr)) semaphore->Release();
}

}
