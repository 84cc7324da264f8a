#pragma once

#include <deque>
#include <optional>

#include "Engine/Tasks/TaskSource.h"

namespace Engine {

// A queue with one writer and one reader. A waiting reader resumes inside the call of `Write` or `Close`.
template <class T>
class Channel {
public:
    void Write(T value) {
        m_values.push_back(std::move(value));
        WakeReader();
    }

    void Close() {
        m_closed = true;
        WakeReader();
    }

    // Returns nullopt if the channel is closed and empty.
    Task<std::optional<T>> Read(CancellationToken token = {}) {
        while (m_values.empty() && !m_closed) {
            m_reader.emplace();
            co_await m_reader->Wait(token);
        }
        if (m_values.empty()) co_return std::nullopt;
        auto value = std::move(m_values.front());
        m_values.pop_front();
        co_return value;
    }

private:
    void WakeReader() {
        if (auto reader = std::exchange(m_reader, std::nullopt)) reader->SetValue();
    }

    std::deque<T> m_values;
    std::optional<TaskSource<>> m_reader;
    bool m_closed = false;
};

}
