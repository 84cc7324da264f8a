/*
 * Keeps one signal for each event type and creates it at the first Subscribe or Send for that
 * type.
 */
#pragma once

#include <map>

#include "Engine/Composition/TypeKey.h"
#include "Engine/Events/Signal.h"

namespace Velmora::Layers {

// Sends events between parts of the game that don't know each other.
class LayerCommunicatorService {
public:
    template <class Event>
    Engine::Subscription Subscribe(std::function<void(const Event&)> onEvent) {
        return SignalOf<Event>().Subscribe(std::move(onEvent));
    }

    template <class Event>
    void Send(const Event& event) {
        SignalOf<Event>().Fire(event);
    }

private:
    template <class Event>
    Engine::Signal<const Event&>& SignalOf() {
        auto& signal = m_signals[Engine::KeyOf<Event>()];
        if (!signal) signal = std::make_shared<Engine::Signal<const Event&>>();
        // The map stores signals of different types as shared_ptr<void>. This cast is valid
        // because the key is derived from the same Event as the signal.
        return *static_cast<Engine::Signal<const Event&>*>(signal.get());
    }

    std::map<Engine::TypeKey, std::shared_ptr<void>> m_signals;
};

}
