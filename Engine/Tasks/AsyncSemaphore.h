#pragma once

#include <deque>

#include "Engine/Tasks/TaskSource.h"

namespace Engine {

class AsyncSemaphore;

// A slot of a semaphore. It is given back when this object goes, or earlier with `Dispose`.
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

// Lets only so many enter at a time; with one slot it is a lock for work that waits. The others are served in the order
// in which they came, and the next one goes on inside the call that gives a slot back.
//
//     const auto turn = co_await m_gate.Acquire(token);
class AsyncSemaphore {
public:
    explicit AsyncSemaphore(int count);
    AsyncSemaphore(const AsyncSemaphore&) = delete;
    AsyncSemaphore& operator=(const AsyncSemaphore&) = delete;

    Task<AsyncSemaphoreToken> Acquire(CancellationToken token = {});

    // No slot is taken.
    bool IsEmpty() const { return m_currentCount == m_maxCount; }

    // For a log: "Semaphore 3: 0/1 (2)", the fourth one made, with none of its one slot free and two who wait.
    std::string ToString() const;

private:
    friend class AsyncSemaphoreToken;
    void Release();

    const int m_index;
    int m_maxCount;
    int m_currentCount;
    // Those who gave up stay until it would be their turn.
    std::deque<TaskSource<AsyncSemaphoreToken>> m_queue;
};

}
