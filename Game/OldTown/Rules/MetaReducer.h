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

// What a change has led to, or why it was refused.
struct MetaDomainEvent {
    MetaDomainEventType type = MetaDomainEventType::SceneCompleted;
    std::string sceneId;
    ObjectKey objectKey;  // empty where it concerns no object
};
std::string ToString(const MetaDomainEvent& event);

struct MetaReducerResult {
    std::vector<MetaDomainEvent> events;
};

// The rules of the old town. They change the copy that they are given, and nothing else.
class MetaReducer {
public:
    explicit MetaReducer(const MetaConfigMapsProvider& maps) : m_maps(maps) {}

    void AddStars(MetaState& state, int32_t amount) const { state.stars += amount; }

    // What is refused leaves the state as it was, and is the only event of the result. Throws if the configuration names
    // objects that the state lacks.
    MetaReducerResult PurchaseObject(MetaState& state, const ObjectKey& key) const;

    // Goes on to the scene behind the active one. False if there is none; `error` says why.
    bool TryOpenNextScene(MetaState& state, std::string& error) const;

private:
    void RequestNextScene(const MetaState& state, const SceneState& scene, MetaReducerResult& result) const;

    const MetaConfigMapsProvider& m_maps;
};

class MetaStateFactory {
public:
    // That of a new player. The configuration has at least one scene.
    static MetaState CreateInitial(const MetaConfig& config);
};

}
