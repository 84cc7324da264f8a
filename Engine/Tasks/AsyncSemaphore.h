#pragma once

#include <deque>

#include "Engine/Tasks/TaskSource.h"

namespace Engine {

class AsyncSemaphore;

class [[nodiscard]] AsyncSemaphoreToken {
public:
    AsyncSemaphoreToken() = default;
    AsyncSemaphoreToken(AsyncSemaphoreToken&& other) noexcept : m_semaphore(std::exchange(other.m_semaphore, nullptr)) {}
    AsyncSemaphoreToken& operator=(AsyncSemaphoreToken&& other) noexcept {
        if (this != &other) {
            Dispose();
            m_semaphore = std::exchange(other.m_semaphore, nullptr);
        }
        return *this;
    }
    ~AsyncSemaphoreToken() { Dispose(); }

    void Dispose();

private:
    friend class AsyncSemaphore;
    explicit AsyncSemaphoreToken(AsyncSemaphore& semaphore) : m_semaphore(&semaphore) {}
    AsyncSemaphore* m_semaphore = nullptr;
};

// Waiting tasks get a slot in the order in which they asked for it. They resume inside the call that releases the slot.
//
//     const auto turn = co_await m_gate.Acquire(token);
class AsyncSemaphore {
public:
    explicit AsyncSemaphore(int count);
    AsyncSemaphore(const AsyncSemaphore&) = delete;
    AsyncSemaphore& operator=(const AsyncSemaphore&) = delete;

    Task<AsyncSemaphoreToken> Acquire(CancellationToken token = {});

    // True if all slots are free.
    bool IsEmpty() const { return m_currentCount == m_maxCount; }

    // For logs. "Semaphore 3: 0/1 (2)" is the fourth semaphore that was created. It has 0 of 1 slots free, and 2 waits in
    // its queue, which may include cancelled ones.
    std::string ToString() const;

private:
    friend class AsyncSemaphoreToken;
    void Release();

    const int m_index;
    int m_maxCount;
    int m_currentCount;
    // Cancelled waits stay in the queue until it is their turn.
    std::deque<TaskSource<AsyncSemaphoreToken>> m_queue;
};

}
