#pragma once

#include <functional>
#include <initializer_list>
#include <memory>

namespace Engine {

// Thrown out of a wait that was cancelled. It is no std::exception, so that code which handles errors does not take a
// cancellation for one.
struct Cancelled {};

namespace Detail {
struct CancellationState;
}

// A callback waiting for a cancellation. It is forgotten when this object goes.
class CancellationCallback {
public:
    CancellationCallback() = default;
    CancellationCallback(CancellationCallback&& other) noexcept;
    CancellationCallback& operator=(CancellationCallback&& other) noexcept;
    ~CancellationCallback();

    void Release();

private:
    friend class CancellationToken;
    std::weak_ptr<Detail::CancellationState> m_state;
    uint64_t m_id = 0;
};

// Tells running work that it is no longer wanted. Copies watch the same source. A token without a source is never
// cancelled.
class CancellationToken {
public:
    CancellationToken() = default;

    bool CanBeCancelled() const { return m_state != nullptr; }
    bool IsCancelled() const;
    void ThrowIfCancelled() const {
        if (IsCancelled()) throw Cancelled{};
    }

    // Runs `callback` inside the call that cancels, after those registered before it; at once if that has happened.
    [[nodiscard]] CancellationCallback OnCancel(std::function<void()> callback) const;

private:
    friend class CancellationSource;
    explicit CancellationToken(std::shared_ptr<Detail::CancellationState> state) : m_state(std::move(state)) {}
    std::shared_ptr<Detail::CancellationState> m_state;
};

// Cancels the tokens made from it, once. A source that goes without having cancelled leaves its tokens as they are.
class CancellationSource {
public:
    CancellationSource();

    // A source that is also cancelled by each of `parents`.
    static CancellationSource Linked(std::initializer_list<CancellationToken> parents);

    CancellationToken Token() const { return CancellationToken(m_state); }
    bool IsCancelled() const { return Token().IsCancelled(); }

    // Runs the callbacks, in the order in which they were registered, before it returns.
    void Cancel();

private:
    std::shared_ptr<Detail::CancellationState> m_state;
};

}
