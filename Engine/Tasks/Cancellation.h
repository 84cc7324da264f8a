#pragma once

#include <functional>
#include <initializer_list>
#include <memory>

namespace Engine {

// Thrown out of a wait that was cancelled. It is not a std::exception, so that code which handles errors does not catch
// it.
struct Cancelled {};

namespace Detail {
struct CancellationState;
}

// Destroying this object removes the callback.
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

// A default-constructed token is never cancelled.
class CancellationToken {
public:
    CancellationToken() = default;

    bool IsCancelled() const;
    void ThrowIfCancelled() const {
        if (IsCancelled()) throw Cancelled{};
    }

    // Calls `callback` immediately if the token is already cancelled.
    [[nodiscard]] CancellationCallback OnCancel(std::function<void()> callback) const;

private:
    friend class CancellationSource;
    explicit CancellationToken(std::shared_ptr<Detail::CancellationState> state) : m_state(std::move(state)) {}
    std::shared_ptr<Detail::CancellationState> m_state;
};

// Destroying the source does not cancel its tokens.
class CancellationSource {
public:
    CancellationSource();

    // A source that is also cancelled as soon as one of `parents` is cancelled.
    static CancellationSource Linked(std::initializer_list<CancellationToken> parents);

    CancellationToken Token() const { return CancellationToken(m_state); }
    bool IsCancelled() const { return Token().IsCancelled(); }

    // Calls all callbacks, in the order in which they were registered, before it returns.
    void Cancel();

private:
    std::shared_ptr<Detail::CancellationState> m_state;
};

}
