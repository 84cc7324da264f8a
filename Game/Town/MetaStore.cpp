#include "Game/Town/MetaStore.h"

#include <stdexcept>

#include "Modules/Logging/Fill.h"

namespace Game::Town {

using Velmora::Logging::Fill;

MetaSceneObjectsDiff::MetaSceneObjectsDiff(const MetaState* previous, const MetaState& state)
    : activeRegionId(state.ActiveRegionId()), regionChanged(!previous || previous->ActiveRegionId() != activeRegionId) {
    if (regionChanged || !state.active) return;
    for (const ObjectState& object : state.active->objects) {
        const ObjectState* before = previous->active->Find(object.objectId);
        const int32_t from = before ? before->purchasedSteps : 0;
        if (from < object.purchasedSteps) built.push_back({object.objectId, from, object.purchasedSteps});
    }
}

std::string ToString(const MetaSceneObjectsDiff::ObjectStepTransition& transition) {
    return Fill("{0}: {1}->{2}", {transition.objectId, transition.fromStep, transition.toStep});
}

Engine::Subscription MetaStore::Subscribe(std::function<void(const MetaState&)> listener) {
    return m_published.Subscribe([this, listener = std::move(listener)](const MetaState& state) {
        try {
            listener(state);
        } catch (const std::exception& error) {
            m_listenerErrors += std::string(" ") + error.what();
        }
    });
}

void MetaStore::Publish(MetaState state) {
    m_previous = std::exchange(m_state, std::move(state));
    m_objectsDiff = MetaSceneObjectsDiff(&m_previous, m_state);
    m_listenerErrors.clear();
    m_published.Fire(m_state);
    if (!m_listenerErrors.empty()) {
        throw std::runtime_error("[Meta] one or more listeners threw during publish:" + m_listenerErrors);
    }
}

}
