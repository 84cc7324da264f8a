#pragma once

#include <variant>

#include "Game/OldTown/Rules/MetaConfigMaps.h"
#include "Game/OldTown/Rules/MetaState.h"

namespace Game::OldTown {

struct HeaderCellData {
    std::string sceneId;
    int32_t purchased = 0;
    int32_t prevPurchased = 0;  // before the last change
    int32_t total = 0;
};

struct SeparatorCellData {};

struct RowCellData {
    ObjectKey objectKey;
    int32_t costStars = 0;
    std::string iconAddress;
    bool isAffordable = false;
};

using QuestsScrollerCellData = std::variant<HeaderCellData, SeparatorCellData, RowCellData>;

class MetaQuestsScrollerBuilder {
public:
    explicit MetaQuestsScrollerBuilder(const MetaConfigMapsProvider& config) : m_config(config) {}

    // `prev` is the state before the last change. Null if nothing has changed yet.
    std::vector<QuestsScrollerCellData> Build(const SceneState& scene, int32_t stars, const MetaState* prev) const;

private:
    const MetaConfigMapsProvider& m_config;
};

}
