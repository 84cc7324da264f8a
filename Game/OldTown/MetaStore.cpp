#include "Game/OldTown/MetaStore.h"

#include <algorithm>
#include <stdexcept>

#include "Game/OldTown/MetaServiceExtensions.h"

namespace Game::OldTown {

static std::vector<ObjectKey> Without(const std::vector<ObjectKey>& keys, const std::vector<ObjectKey>& others) {
    std::vector<ObjectKey> rest;
    std::ranges::copy_if(keys, std::back_inserter(rest),
                         [&](const ObjectKey& key) { return std::ranges::find(others, key) == others.end(); });
    return rest;
}

MetaSceneObjectsDiff::MetaSceneObjectsDiff(const MetaSceneObjectsDiff* previous, const MetaState& state)
    : m_activeSceneId(state.activeSceneId) {
    if (const SceneState* scene = TryGetActiveSceneState(&state)) {
        for (const ObjectState& object : scene->objects) {
            if (object.IsOpen()) m_open.push_back(object.key);
        }
    }
    if (!previous || previous->m_activeSceneId != m_activeSceneId) return;
    toRemove = Without(previous->m_open, m_open);
    toAdd = Without(m_open, previous->m_open);
}

Engine::DisposableAction MetaStore::Subscribe(Listener listener) {
    const auto added = m_listeners->emplace_back(std::make_shared<Listener>(std::move(listener)));
    return Engine::DisposableAction([listeners = m_listeners, added] { std::erase(*listeners, added); });
}

void MetaStore::Publish(MetaState state) {
    m_previous = std::exchange(m_state, std::make_shared<const MetaState>(std::move(state)));
    m_objectsDiff = MetaSceneObjectsDiff(m_previous ? &m_objectsDiff : nullptr, *m_state);
    // Listeners that are added during the loop are called, too. The local pointers keep the state and the listener
    // alive, even if the listener publishes another state or unsubscribes.
    const Snapshot published = m_state;
    for (size_t i = 0; i < m_listeners->size(); ++i) {
        const auto listener = (*m_listeners)[i];
        (*listener)(*published);
    }
}

MetaState MetaStore::GetStateForModify() const {
    if (!m_state) throw std::logic_error("the old town has no state yet");
    return *m_state;
}

std::string MetaStore::ToStringActiveScene() const {
    std::string error;
    const SceneState* scene = TryGetActiveSceneState(m_state.get(), &error);
    return scene ? ToString(*scene) : error;
}

std::string ToString(const IMetaStore& store) {
    const auto state = store.State();
    return state ? ToString(*state) : "empty";
}

}
