#pragma once

#include <functional>
#include <variant>

#include "Game/OldTown/Rules/MetaConfigValidator.h"
#include "Game/OldTown/Rules/MetaState.h"

namespace Game::OldTown {

struct SceneRowCellData {
    std::string sceneId;
    int32_t unlockXp = 0;  // the player's total XP that unlocks the scene
    std::string iconAddress;
    bool locked = false;
    bool completed = false;
    SceneProgress progress;
};

struct RewardItemData {
    Services::Rewards::RewardType type{};
    int32_t amount = 0;
    std::string iconSprite;
};

struct RewardRowCellData {
    int32_t requiredXp = 0;
    std::vector<RewardItemData> rewards;
    bool claimed = false;
    bool available = false;  // the player has enough XP
};

using GalleryScrollerCellData = std::variant<SceneRowCellData, RewardRowCellData>;

// Creates the rows of the gallery: the scenes in the order in which XP unlocks them, and between them the rewards of
// the XP road.
class MetaGalleryScrollerBuilder {
public:
    using IconOf = std::function<std::string(Services::Rewards::RewardType)>;

    MetaGalleryScrollerBuilder(const MetaConfigMapsProvider& config, const RewardsMapProvider& rewards, IconOf iconOf)
        : m_config(config), m_rewards(rewards), m_iconOf(std::move(iconOf)) {}

    std::vector<GalleryScrollerCellData> Build(const MetaState& state) const;

private:
    SceneRowCellData SceneRow(const std::string& sceneId, int32_t unlockXp, const MetaState& state) const;
    RewardRowCellData RewardRow(const XpRoadRewardsConfig& config, const MetaState& state) const;

    const MetaConfigMapsProvider& m_config;
    const RewardsMapProvider& m_rewards;
    IconOf m_iconOf;
};

}
