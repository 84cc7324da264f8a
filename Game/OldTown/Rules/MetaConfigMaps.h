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

// Which objects of a scene have to be bought before which others.
class SceneDependencyGraph {
public:
    void AddDependency(const ObjectKey& parent, const ObjectKey& child);

    // What can be bought only after `key`.
    const std::vector<ObjectKey>& GetChildren(const ObjectKey& key) const;
    // What `key` waits for.
    const std::vector<ObjectKey>& GetParents(const ObjectKey& key) const;

private:
    std::map<ObjectKey, std::vector<ObjectKey>> m_children;
    std::map<ObjectKey, std::vector<ObjectKey>> m_parents;
};

// The configuration of the old town as the rules and the lists look things up in it. It stays as it was when it was
// initialized, whatever configuration comes later.
class MetaConfigMapsProvider {
public:
    explicit MetaConfigMapsProvider(const MetaConfig& current) : m_current(current) {}

    void Initialize();

    // Empty until then.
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

// The XP that all levels of a scene give together.
int32_t TotalXp(const SceneConfig& scene);

}
