#pragma once

#include <vector>

#include "Game/OldTown/Rules/ObjectKey.h"

// The player's progress in the old town. The state in MetaStore is never changed in place. MetaService changes a copy
// and publishes it there.
namespace Game::OldTown {

enum class SceneStatus : int32_t { Locked, Active, Completed };
ENUM_NAMES(SceneStatus, Locked, Active, Completed)

enum class SceneContentStatus : int32_t { NotAvailable, Downloading, Ready, Failed };
ENUM_NAMES(SceneContentStatus, NotAvailable, Downloading, Ready, Failed)

struct ObjectState {
    ObjectKey key;
    bool purchased = false;
    bool available = false;  // its unlock conditions are met, and it has not been bought yet

    void SetPurchased() {
        purchased = true;
        available = false;
    }
    bool IsOpen() const { return available && !purchased; }
    RECORD(ObjectState);
};

struct SceneProgress {
    int32_t purchased = 0;
    int32_t total = 0;
    RECORD(SceneProgress);
};

struct SceneState {
    std::string sceneId;
    SceneStatus status = SceneStatus::Locked;
    SceneContentStatus contentStatus = SceneContentStatus::NotAvailable;
    SceneProgress progress;
    std::vector<ObjectState> objects;  // each level of each building, in the order of the configuration

    ObjectState* Find(const ObjectKey& key);
    const ObjectState* Find(const ObjectKey& key) const;
    RECORD(SceneState);  // without the objects, see MetaStateBinary.h
};
using ISceneStateReadonly = const SceneState;

struct MetaState {
    std::string activeSceneId;
    int32_t stars = 0;
    int32_t currentXp = 0;  // earned so far, in all scenes
    int32_t totalXp = 0;    // the XP of all objects in all scenes
    std::vector<SceneState> scenes;
    std::vector<int32_t> claimedRoadRewards;  // the `RequiredXp` of each claimed reward

    SceneState* FindScene(std::string_view sceneId);
    const SceneState* FindScene(std::string_view sceneId) const;

    bool IsClaimed(int32_t requiredXp) const;
    void AddClaimedReward(int32_t requiredXp);
    RECORD(MetaState);  // without the scenes and the claimed rewards, see MetaStateBinary.h
};
using IMetaStateReadonly = const MetaState;

std::string ToString(const ObjectState& object);
std::string ToString(const SceneState& scene);
std::string ToString(const MetaState& state);

}
