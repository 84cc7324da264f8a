#include "Game/OldTown/Rules/MetaConfigMaps.h"

namespace Game::OldTown {

void SceneDependencyGraph::AddDependency(const ObjectKey& parent, const ObjectKey& child) {
    m_children[parent].push_back(child);
    m_parents[child].push_back(parent);
}

static const std::vector<ObjectKey>& Of(const ObjectKey& key, const std::map<ObjectKey, std::vector<ObjectKey>>& keys) {
    static const std::vector<ObjectKey> none;
    const auto found = keys.find(key);
    return found == keys.end() ? none : found->second;
}

const std::vector<ObjectKey>& SceneDependencyGraph::GetChildren(const ObjectKey& key) const { return Of(key, m_children); }
const std::vector<ObjectKey>& SceneDependencyGraph::GetParents(const ObjectKey& key) const { return Of(key, m_parents); }

void MetaConfigMapsProvider::Initialize() {
    m_objectLevels.clear();
    m_graphs.clear();
    m_config = m_current;
    for (const SceneConfig& scene : m_config.Scenes) {
        SceneDependencyGraph graph;
        for (const auto& building : scene.Buildings) {
            for (const BuildingLevelConfig& level : building.Levels) {
                const ObjectKey key{scene.SceneId, building.BuildingId, level.Level};
                m_objectLevels.insert_or_assign(key, level);
                for (const auto& condition : level.UnlockConditions) {
                    graph.AddDependency({scene.SceneId, condition.BuildingId, condition.RequiredLevel}, key);
                }
            }
        }
        m_graphs.insert_or_assign(scene.SceneId, std::move(graph));
    }
}

int32_t TotalXp(const SceneConfig& scene) {
    int32_t xp = 0;
    for (const auto& building : scene.Buildings) {
        for (const BuildingLevelConfig& level : building.Levels) xp += level.RewardXp;
    }
    return xp;
}

}
