#include "Game/OldTown/Quests/MetaQuestsScrollerBuilder.h"

#include "Game/OldTown/MetaServiceExtensions.h"

namespace Game::OldTown {

std::vector<QuestsScrollerCellData> MetaQuestsScrollerBuilder::Build(const SceneState& scene, int32_t stars,
                                                                     const MetaState* prev) const {
    const int32_t before = prev && prev->activeSceneId == scene.sceneId ? GetActiveSceneProgress(prev) : 0;
    std::vector<QuestsScrollerCellData> cells{
        HeaderCellData{scene.sceneId, scene.progress.purchased, before, scene.progress.total}};
    for (const ObjectState& object : scene.objects) {
        if (!object.IsOpen()) continue;
        const int32_t cost = m_config.ObjectLevelsMap().at(object.key).CostStars;
        cells.emplace_back(SeparatorCellData{});
        cells.emplace_back(RowCellData{object.key, cost, "Buildings/" + ToString(object.key), cost <= stars});
    }
    return cells;
}

}
