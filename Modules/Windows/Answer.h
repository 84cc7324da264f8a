#pragma once

#include "Engine/Tasks/TaskSource.h"

namespace Velmora::Windows {

// Where a window puts what its opener waits for. It is made from the opener's source and travels in the payload:
//
//     TaskSource<bool> confirmed;
//     co_await Windows().ShowAsync(id, AskPayload{confirmed});
//     if (co_await confirmed.Wait()) ...
//
// The first answer counts. If the window goes without one, whatever the reason, the answer is T(): let 0 mean no, nothing,
// cancelled. Without an opener that waits it does nothing.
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
    // Whoever waits hears that nobody will answer any more.
    void Cancel() {
        if (m_source) m_source->source.Cancel();
    }

    // Whether somebody could still be told.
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
