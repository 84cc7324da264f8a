#pragma once

#include "Game/OldTown/Rules/MetaConfigMaps.h"
#include "Game/OldTown/Rules/MetaState.h"

namespace Game::OldTown {

enum class MetaDomainEventType : int32_t {
    SceneCompleted,
    RoadRewardUnlocked,
    PreloadSceneRequested,
    SceneDownloadRequested,
    SceneDownloadCompleted,
    SceneDownloadFailed,
    PurchaseObject_SceneIsNotActive,
    PurchaseObject_NoKey,
    PurchaseObject_NotAvailable,
    PurchaseObject_AlreadyPurchased,
    PurchaseObject_NotEnoughStars
};
ENUM_NAMES(MetaDomainEventType, SceneCompleted, RoadRewardUnlocked, PreloadSceneRequested, SceneDownloadRequested,
           SceneDownloadCompleted, SceneDownloadFailed, PurchaseObject_SceneIsNotActive, PurchaseObject_NoKey,
           PurchaseObject_NotAvailable, PurchaseObject_AlreadyPurchased, PurchaseObject_NotEnoughStars)

// A consequence of a purchase, or the reason why the purchase was rejected.
struct MetaDomainEvent {
    MetaDomainEventType type = MetaDomainEventType::SceneCompleted;
    std::string sceneId;
    ObjectKey objectKey;  // empty if no object is concerned
};
std::string ToString(const MetaDomainEvent& event);

struct MetaReducerResult {
    std::vector<MetaDomainEvent> events;
};

// The rules of the old town. They only change the state that is passed to them.
class MetaReducer {
public:
    explicit MetaReducer(const MetaConfigMapsProvider& maps) : m_maps(maps) {}

    void AddStars(MetaState& state, int32_t amount) const { state.stars += amount; }

    // A rejected purchase leaves the state unchanged, and the reason is the only event in the result. Throws if the
    // state does not contain the scene, or does not match the configuration.
    MetaReducerResult PurchaseObject(MetaState& state, const ObjectKey& key) const;

    bool TryOpenNextScene(MetaState& state, std::string& error) const;

private:
    void RequestNextScene(const MetaState& state, const SceneState& scene, MetaReducerResult& result) const;

    const MetaConfigMapsProvider& m_maps;
};

class MetaStateFactory {
public:
    // The configuration must contain at least one scene.
    static MetaState CreateInitial(const MetaConfig& config);
};

}
