#pragma once

#include "Engine/Tasks/TaskSource.h"

namespace Velmora::Windows {

// The result of a window, for the code that has opened it. That code puts a TaskSource into the payload and waits:
//
//     TaskSource<bool> confirmed;
//     co_await Windows().ShowAsync(id, AskPayload{confirmed});
//     if (co_await confirmed.Wait()) ...
//
// Only the first answer counts. If the window closes without an answer, the result is T(), so 0 or false should mean
// "no" or "cancelled". Code that needs no result passes no TaskSource. The window's answer is then ignored.
template <class T = void>
class Answer {
public:
    Answer() = default;
    Answer(const Engine::TaskSource<T>& source) : m_source(std::make_shared<Source>(source)) {}

    template <class U = T>
        requires(!std::is_void_v<T>)
    void SetValue(U&& value) {
        if (m_source) m_source->source.SetValue(std::forward<U>(value));
    }
    void SetValue()
        requires std::is_void_v<T>
    {
        if (m_source) m_source->source.SetValue();
    }
    // Makes the opener's wait throw Engine::Cancelled.
    void Cancel() {
        if (m_source) m_source->source.Cancel();
    }

    bool IsOpen() const { return m_source && !m_source->source.IsDone(); }
    explicit operator bool() const { return m_source != nullptr; }

private:
    struct Source {
        explicit Source(const Engine::TaskSource<T>& opener) : source(opener) {}
        Source(const Source&) = delete;
        ~Source() {
            if constexpr (std::is_void_v<T>) {
                source.SetValue();
            } else {
                source.SetValue(T());
            }
        }
        Engine::TaskSource<T> source;
    };
    std::shared_ptr<Source> m_source;
};

}
