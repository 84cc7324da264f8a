#pragma once

#include <functional>
#include <memory>

#include "Engine/Events/DisposableAction.h"
#include "Game/OldTown/Rules/MetaState.h"

namespace Game::OldTown {

// The objects that the last change made available to buy (`toAdd`), and those that are no longer available
// (`toRemove`). Both lists are empty if the change activated another scene.
struct MetaSceneObjectsDiff {
    MetaSceneObjectsDiff() = default;
    // `previous` is null for the first state.
    MetaSceneObjectsDiff(const MetaSceneObjectsDiff* previous, const MetaState& state);

    std::vector<ObjectKey> toRemove;
    std::vector<ObjectKey> toAdd;

private:
    std::string m_activeSceneId;
    std::vector<ObjectKey> m_open;
};

class IMetaStore {
public:
    using Snapshot = std::shared_ptr<const MetaState>;
    using Listener = std::function<void(const MetaState&)>;

    virtual ~IMetaStore() = default;
    // The state before the current one. Null if there is none.
    virtual Snapshot Prev() const = 0;
    // Null until the old town is initialized.
    virtual Snapshot State() const = 0;
    virtual const MetaSceneObjectsDiff& ObjectsDiff() const = 0;
    // The listener is called after each later change, until the result is destroyed.
    [[nodiscard]] virtual Engine::DisposableAction Subscribe(Listener listener) = 0;
    virtual void Publish(MetaState state) = 0;
    // Throws if there is no state yet.
    virtual MetaState GetStateForModify() const = 0;
    virtual std::string ToStringActiveScene() const = 0;
};

class MetaStore : public IMetaStore {
public:
    Snapshot Prev() const override { return m_previous; }
    Snapshot State() const override { return m_state; }
    const MetaSceneObjectsDiff& ObjectsDiff() const override { return m_objectsDiff; }
    Engine::DisposableAction Subscribe(Listener listener) override;
    void Publish(MetaState state) override;
    MetaState GetStateForModify() const override;
    std::string ToStringActiveScene() const override;

private:
    Snapshot m_previous;
    Snapshot m_state;
    MetaSceneObjectsDiff m_objectsDiff;
    // Shared with the subscriptions, which may outlive the store.
    std::shared_ptr<std::vector<std::shared_ptr<Listener>>> m_listeners =
        std::make_shared<std::vector<std::shared_ptr<Listener>>>();
};
std::string ToString(const IMetaStore& store);

}
