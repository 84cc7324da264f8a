/*
 * Declares the record members of the progress state, looks up entries in it, turns it into text
 * and hashes object keys. Objects and scenes are found through FindById, which walks a list from
 * the front and hands out a pointer to the entry itself, so callers of the non-const versions can
 * edit the state through it. The ToString functions build on each other, from key to object to
 * scene to whole state, and Join puts the lists together.
 */
#include "Game/OldTown/Rules/MetaState.h"

#include <algorithm>

#include "Modules/Logging/Fill.h"

namespace Game::OldTown {

using Velmora::Logging::Fill;

RECORD_MEMBERS(ObjectKey, "Game.OldTown.ObjectKey", sceneId, buildingId, level)
RECORD_MEMBERS(ObjectState, "Game.OldTown.ObjectState", key, purchased, available)
RECORD_MEMBERS(SceneProgress, "Game.OldTown.SceneProgress", purchased, total)
RECORD_MEMBERS_BUT((objects), SceneState, "Game.OldTown.SceneState", sceneId, status, contentStatus, progress)
RECORD_MEMBERS_BUT((scenes, claimedRoadRewards), MetaState, "Game.OldTown.MetaState", activeSceneId, stars, currentXp,
                   totalXp)

template <class List, class Key, class Id>
static auto* FindById(List& list, Key key, const Id& id) {
    const auto found = std::ranges::find(list, id, key);
    // The pointer leads into the vector, so it is valid only until the vector grows or is
    // replaced. Null means that no entry has this id.
    return found == list.end() ? nullptr : &*found;
}

ObjectState* SceneState::Find(const ObjectKey& key) { return FindById(objects, &ObjectState::key, key); }
const ObjectState* SceneState::Find(const ObjectKey& key) const { return FindById(objects, &ObjectState::key, key); }

SceneState* MetaState::FindScene(std::string_view id) { return FindById(scenes, &SceneState::sceneId, id); }
const SceneState* MetaState::FindScene(std::string_view id) const { return FindById(scenes, &SceneState::sceneId, id); }

bool MetaState::IsClaimed(int32_t requiredXp) const {
    return std::ranges::find(claimedRoadRewards, requiredXp) != claimedRoadRewards.end();
}

void MetaState::AddClaimedReward(int32_t requiredXp) {
    // Keeps each value once: adding 100 to {50, 100} changes nothing. FromBinary relies on this
    // too, so duplicates in stored data collapse.
    if (!IsClaimed(requiredXp)) claimedRoadRewards.push_back(requiredXp);
}

template <class List, class InWords>
static std::string Join(const List& list, std::string_view separator, InWords inWords) {
    std::string text;
    for (const auto& element : list) {
        // Compares addresses, not values, so {5, 5} still becomes "5,5". An empty list never gets
        // here, and front() is not called on it.
        if (&element != &list.front()) text += separator;
        text += inWords(element);
    }
    return text;
}

std::string ToString(const ObjectKey& key) { return Fill("{0}_{1}_{2}", {key.sceneId, key.buildingId, key.level}); }

std::string ToString(const ObjectState& object) {
    // The purchase is tested first, so an object with both flags set is printed as purchased.
    const char* status = object.purchased ? "[purchased]" : object.available ? "[available]" : "[unavailable]";
    return ToString(object.key) + status;
}

std::string ToString(const SceneState& scene) {
    return Fill("sceneId: {0}, \nsceneStatus: {1}, \nsceneContentStatus: {2}, \nObjects: {3}, \npurchased: {4}/{5}",
                {scene.sceneId, scene.status, scene.contentStatus,
                 Join(scene.objects, ", ", [](const ObjectState& object) { return ToString(object); }),
                 scene.progress.purchased, scene.progress.total});
}

std::string ToString(const MetaState& state) {
    const std::string claimed =
        Join(state.claimedRoadRewards, ",", [](int32_t requiredXp) { return std::to_string(requiredXp); });
    const std::string scenes = Join(state.scenes, ",\n\n", [](const SceneState& scene) { return ToString(scene); });
    return Fill(
        "activeSceneId: {0}, \nstars: {1}, \ncurrentXp: {2}, \ntotalXp: {3}, \nclaimedRewards: {4}, \n\nscenes:\n\n{5}\n\n",
        {state.activeSceneId, state.stars, state.currentXp, state.totalXp, claimed.empty() ? "none" : claimed,
         scenes.empty() ? "none" : scenes});
}

}

size_t std::hash<Game::OldTown::ObjectKey>::operator()(const Game::OldTown::ObjectKey& key) const noexcept {
    uint32_t hash = 17;
    // Unsigned arithmetic wraps on overflow instead of being undefined. With both ids empty and
    // level 3, the steps give 527, 16337 and 506450.
    hash = hash * 31 + static_cast<uint32_t>(key.sceneId.empty() ? 0 : std::hash<std::string>()(key.sceneId));
    hash = hash * 31 + static_cast<uint32_t>(key.buildingId.empty() ? 0 : std::hash<std::string>()(key.buildingId));
    return hash * 31 + static_cast<uint32_t>(key.level);
}
