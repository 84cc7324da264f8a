#pragma once

#include <map>
#include <vector>

#include "Game/OldTown/Rules/ObjectKey.h"
#include "Game/Services/Foundation/Configuration/Sections/Meta.h"

namespace Game::OldTown {

using Services::Configuration::BuildingLevelConfig;
using Services::Configuration::MetaConfig;
using Services::Configuration::RewardConfigEntry;
using Services::Configuration::SceneConfig;
using Services::Configuration::XpRoadRewardsConfig;

class SceneDependencyGraph {
public:
    void AddDependency(const ObjectKey& parent, const ObjectKey& child);

    // The objects that can only be bought after `key`.
    const std::vector<ObjectKey>& GetChildren(const ObjectKey& key) const;
    // The objects that must be bought before `key`.
    const std::vector<ObjectKey>& GetParents(const ObjectKey& key) const;

private:
    std::map<ObjectKey, std::vector<ObjectKey>> m_children;
    std::map<ObjectKey, std::vector<ObjectKey>> m_parents;
};

// Lookup tables for the configuration of the old town. They are created in `Initialize`, and do not follow later
// changes of the configuration.
class MetaConfigMapsProvider {
public:
    explicit MetaConfigMapsProvider(const MetaConfig& current) : m_current(current) {}

    void Initialize();

    // Empty before `Initialize`.
    const MetaConfig& Config() const { return m_config; }
    const std::vector<XpRoadRewardsConfig>& XpRoad() const { return m_config.RoadRewards; }
    const std::map<ObjectKey, BuildingLevelConfig>& ObjectLevelsMap() const { return m_objectLevels; }
    const std::map<std::string, SceneDependencyGraph>& SceneDependencyGraphs() const { return m_graphs; }

private:
    const MetaConfig& m_current;
    MetaConfig m_config;
    std::map<ObjectKey, BuildingLevelConfig> m_objectLevels;
    std::map<std::string, SceneDependencyGraph> m_graphs;
};

int32_t TotalXp(const SceneConfig& scene);

}
