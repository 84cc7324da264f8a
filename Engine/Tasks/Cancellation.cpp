/*
 * Keeps a shared state with a cancelled flag and a list of callbacks. Sources and tokens own that
 * state, while a registration refers to it weakly and finds its callback by id. Cancelling sets
 * the flag first and then runs the callbacks one by one. A linked source is cancelled through
 * callbacks that it registers with its parents.
 */
#include "Engine/Tasks/Cancellation.h"

#include <algorithm>
#include <utility>
#include <vector>

namespace Engine {

struct Detail::CancellationState {
    struct Callback {
        uint64_t id;
        std::function<void()> run;
    };

    bool cancelled = false;
    uint64_t lastId = 0;
    std::vector<Callback> callbacks;
    // Held only for their lifetime: when a linked state dies, its callbacks disappear from the
    // parents' lists.
    std::vector<CancellationCallback> parents;

    // Taken by value, so the state survives a callback that destroys the last source or token.
    static void Cancel(std::shared_ptr<CancellationState> state) {
        // A repeated call, even one from inside a callback, returns here and leaves the rest of
        // the list to the first call.
        if (std::exchange(state->cancelled, true)) return;
        // Takes each callback out of the list just before its call, because a callback may remove others that are still
        // in the list.
        while (!state->callbacks.empty()) {
            auto callback = std::move(state->callbacks.front());
            state->callbacks.erase(state->callbacks.begin());
            callback.run();
        }
    }
};

CancellationCallback::CancellationCallback(CancellationCallback&& other) noexcept
    : m_state(std::move(other.m_state)), m_id(std::exchange(other.m_id, 0)) {}

CancellationCallback& CancellationCallback::operator=(CancellationCallback&& other) noexcept {
    if (this != &other) {
        Release();
        m_state = std::move(other.m_state);
        m_id = std::exchange(other.m_id, 0);
    }
    return *this;
}

CancellationCallback::~CancellationCallback() { Release(); }

void CancellationCallback::Release() {
    const uint64_t id = std::exchange(m_id, 0);
    // Id 0 means that nothing is registered; real ids start at 1.
    if (id == 0) return;
    if (const auto state = std::exchange(m_state, {}).lock()) {
        // Take the callback out of the list before destroying it, because objects that it captured may remove other
        // callbacks when they are destroyed.
        const auto found = std::ranges::find(state->callbacks, id, &Detail::CancellationState::Callback::id);
        // Cancel has already taken this callback out, for example when the callback releases its
        // own registration.
        if (found == state->callbacks.end()) return;
        const auto callback = std::move(*found);
        state->callbacks.erase(found);
    }
}

bool CancellationToken::IsCancelled() const { return m_state && m_state->cancelled; }

CancellationCallback CancellationToken::OnCancel(std::function<void()> callback) const {
    CancellationCallback registration;
    if (!m_state) return registration;
    if (m_state->cancelled) {
        // Runs before OnCancel returns, so the caller does not have its registration yet and gets
        // an empty one.
        callback();
        return registration;
    }
    registration.m_state = m_state;
    registration.m_id = ++m_state->lastId;
    m_state->callbacks.push_back({registration.m_id, std::move(callback)});
    return registration;
}

CancellationSource::CancellationSource() : m_state(std::make_shared<Detail::CancellationState>()) {}

CancellationSource CancellationSource::Linked(std::initializer_list<CancellationToken> parents) {
    CancellationSource source;
    for (const auto& parent : parents) {
        // A weak pointer, so that a long-lived parent does not keep the linked state alive. If a
        // parent is already cancelled, this call cancels the new source at once.
        source.m_state->parents.push_back(parent.OnCancel([state = std::weak_ptr(source.m_state)] {
            if (auto alive = state.lock()) Detail::CancellationState::Cancel(std::move(alive));
        }));
    }
    return source;
}

void CancellationSource::Cancel() { Detail::CancellationState::Cancel(m_state); }

}
