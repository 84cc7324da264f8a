#include "Game/OldTown/Rules/MetaReducer.h"

#include <algorithm>
#include <stdexcept>

#include "Modules/Logging/Fill.h"

namespace Game::OldTown {

using enum MetaDomainEventType;
using Velmora::Logging::Fill;

std::string ToString(const MetaDomainEvent& event) {
    return Fill("{0}_{1}_{2}", {event.type, event.sceneId, ToString(event.objectKey)});
}

template <class Found>
static Found& Required(Found* found, const std::string& name) {
    if (!found) throw std::out_of_range("the state of the old town does not contain '" + name + "'");
    return *found;
}

MetaReducerResult MetaReducer::PurchaseObject(MetaState& state, const ObjectKey& key) const {
    SceneState& scene = Required(state.FindScene(key.sceneId), key.sceneId);
    const auto refuse = [&](MetaDomainEventType reason) { return MetaReducerResult{{{reason, key.sceneId, key}}}; };
    if (scene.status != SceneStatus::Active) return {{{PurchaseObject_SceneIsNotActive, key.sceneId, {}}}};
    ObjectState* object = scene.Find(key);
    if (!object) return refuse(PurchaseObject_NoKey);
    if (!object->available) return refuse(PurchaseObject_NotAvailable);
    if (object->purchased) return refuse(PurchaseObject_AlreadyPurchased);
    const BuildingLevelConfig& level = m_maps.ObjectLevelsMap().at(key);
    if (state.stars < level.CostStars) return refuse(PurchaseObject_NotEnoughStars);

    object->SetPurchased();
    state.stars -= level.CostStars;
    state.currentXp += level.RewardXp;

    const auto isPurchased = [&](const ObjectKey& other) { return Required(scene.Find(other), ToString(other)).purchased; };
    const SceneDependencyGraph& graph = m_maps.SceneDependencyGraphs().at(key.sceneId);
    for (const ObjectKey& child : graph.GetChildren(key)) {
        if (!isPurchased(child) && std::ranges::all_of(graph.GetParents(child), isPurchased)) {
            scene.Find(child)->available = true;
        }
    }

    scene.progress.purchased = static_cast<int32_t>(std::ranges::count(scene.objects, true, &ObjectState::purchased));
    if (std::ranges::all_of(scene.objects, &ObjectState::purchased)) scene.status = SceneStatus::Completed;

    MetaReducerResult result;
    RequestNextScene(state, scene, result);
    return result;
}

// Requests the download of the next scene when the player has earned the configured part of this scene's XP.
void MetaReducer::RequestNextScene(const MetaState& state, const SceneState& scene, MetaReducerResult& result) const {
    const auto& scenes = m_maps.Config().Scenes;
    const auto config = std::ranges::find(scenes, scene.sceneId, &SceneConfig::SceneId);
    if (config == scenes.end() || std::next(config) == scenes.end()) return;

    const std::string& nextId = std::next(config)->SceneId;
    const SceneContentStatus content = Required(state.FindScene(nextId), nextId).contentStatus;
    if (content == SceneContentStatus::Downloading || content == SceneContentStatus::Ready) return;

    const int32_t total = TotalXp(*config);
    int32_t earned = 0;
    for (const ObjectState& object : scene.objects) {
        if (object.purchased) earned += m_maps.ObjectLevelsMap().at(object.key).RewardXp;
    }
    if (total != 0 && static_cast<float>(earned) / static_cast<float>(total) >= m_maps.Config().PreloadScenePercent) {
        result.events.push_back({SceneDownloadRequested, nextId, {}});
    }
}

bool MetaReducer::TryOpenNextScene(MetaState& state, std::string& error) const {
    const auto refuse = [&error](std::string_view text, std::string_view sceneId) {
        error = Fill(text, {sceneId});
        return false;
    };
    const auto& scenes = m_maps.Config().Scenes;
    const auto config = std::ranges::find(scenes, state.activeSceneId, &SceneConfig::SceneId);
    if (config == scenes.end()) return refuse("scene {0} not found in config", state.activeSceneId);
    if (std::next(config) == scenes.end()) {
        return refuse("there is no other scenes in config after '{0}'", state.activeSceneId);
    }
    const std::string& nextId = std::next(config)->SceneId;
    SceneState& next = Required(state.FindScene(nextId), nextId);
    if (next.status != SceneStatus::Locked) return refuse("scene '{0}' is already open", nextId);

    next.status = SceneStatus::Active;
    state.activeSceneId = nextId;
    error.clear();
    return true;
}

MetaState MetaStateFactory::CreateInitial(const MetaConfig& config) {
    MetaState state;
    state.activeSceneId = config.Scenes.at(0).SceneId;
    for (const SceneConfig& sceneConfig : config.Scenes) {
        const bool isFirst = state.scenes.empty();
        SceneState scene{.sceneId = sceneConfig.SceneId,
                         .status = isFirst ? SceneStatus::Active : SceneStatus::Locked,
                         .contentStatus = isFirst ? SceneContentStatus::Ready : SceneContentStatus::NotAvailable};
        for (const auto& building : sceneConfig.Buildings) {
            for (const BuildingLevelConfig& level : building.Levels) {
                scene.objects.push_back(
                    {.key = {scene.sceneId, building.BuildingId, level.Level}, .available = level.UnlockConditions.empty()});
            }
        }
        scene.progress.total = static_cast<int32_t>(scene.objects.size());
        state.totalXp += TotalXp(sceneConfig);
        state.scenes.push_back(std::move(scene));
    }
    return state;
}

}
