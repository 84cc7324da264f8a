#pragma once

#include <functional>

#include "Engine/Events/Signal.h"
#include "Game/Town/Rules/MetaState.h"

namespace Game::Town {

// The building steps that were bought between two states.
struct MetaSceneObjectsDiff {
    struct ObjectStepTransition {
        std::string objectId;
        int32_t fromStep = 0;
        int32_t toStep = 0;
    };

    // `previous` is null for the first state.
    MetaSceneObjectsDiff(const MetaState* previous, const MetaState& state);

    std::string activeRegionId;
    bool regionChanged = false;
    std::vector<ObjectStepTransition> built;  // empty if the region has changed
};
std::string ToString(const MetaSceneObjectsDiff::ObjectStepTransition& transition);

class IMetaStore {
public:
    virtual ~IMetaStore() = default;
    virtual const MetaState& Prev() const = 0;
    virtual const MetaState& State() const = 0;
    virtual const MetaSceneObjectsDiff& ObjectsDiff() const = 0;
    // Subscribe itself does not call the listener.
    [[nodiscard]] virtual Engine::Subscription Subscribe(std::function<void(const MetaState&)> listener) = 0;
    // Throws if a listener has thrown. The other listeners are called anyway, and the new state is kept.
    virtual void Publish(MetaState state) = 0;
    std::string ToStringActiveRegion() const {
        return State().active ? ToString(*State().active) : "there is no active region";
    }
};

class MetaStore : public IMetaStore {
public:
    const MetaState& Prev() const override { return m_previous; }
    const MetaState& State() const override { return m_state; }
    const MetaSceneObjectsDiff& ObjectsDiff() const override { return m_objectsDiff; }
    Engine::Subscription Subscribe(std::function<void(const MetaState&)> listener) override;
    void Publish(MetaState state) override;

private:
    MetaState m_previous;
    MetaState m_state;
    MetaSceneObjectsDiff m_objectsDiff{nullptr, m_state};
    Engine::Signal<const MetaState&> m_published;
    std::string m_listenerErrors;
};

}
