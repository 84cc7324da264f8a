#include "Engine/Events/Signal.h"

#include <algorithm>

namespace Engine {

void Detail::SignalHandlers::Remove(Handler& handler) {
    handler.subscribed = false;
    needsSweep = true;
    Sweep();
}

void Detail::SignalHandlers::Sweep() {
    if (firing > 0 || !needsSweep) return;
    needsSweep = false;
    // Handlers are destroyed after the list was updated, because their captures may end other subscriptions.
    std::vector<std::shared_ptr<Handler>> ended;
    std::ranges::copy_if(handlers, std::back_inserter(ended), [](const auto& handler) { return !handler->subscribed; });
    std::erase_if(handlers, [](const auto& handler) { return !handler->subscribed; });
}

Subscription& Subscription::operator=(Subscription&& other) noexcept {
    if (this != &other) {
        End();
        m_handlers = std::move(other.m_handlers);
        m_handler = std::move(other.m_handler);
    }
    return *this;
}

bool Subscription::IsActive() const {
    const auto handler = m_handler.lock();
    return handler && handler->subscribed && !m_handlers.expired();
}

void Subscription::End() {
    const auto handlers = std::exchange(m_handlers, {}).lock();
    const auto handler = std::exchange(m_handler, {}).lock();
    if (handlers && handler) handlers->Remove(*handler);
}

}
