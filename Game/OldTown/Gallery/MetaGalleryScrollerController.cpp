#include "Game/OldTown/Gallery/MetaGalleryScrollerController.h"

#include <algorithm>

namespace Game::OldTown {

RECORD_MEMBERS(MetaGalleryScrollerConfig, "MetaGalleryScrollerConfig", sceneRowCellTemplate, rewardRowCellTemplate,
               rewardItemViewTemplate, galleryRewardAnimatedObjectTemplate, sceneRowHeight, rewardRowHeight,
               preloadCellsBefore, preloadCellsAfter, sliderAnimationDuration, sliderAnimationEase, moveToXpRewardDuration,
               moveToXpRewardEase)

void MetaGalleryScrollerController::Initialize(Engine::RecyclingList& scroller, MetaGalleryScrollerConfig& config) {
    m_config = config;
    m_items.PooledViewsFactory::Initialize(m_templates, config.rewardItemViewTemplate, scroller.Owner());
    const float usualHeight = (config.sceneRowHeight + config.rewardRowHeight) / 2;
    scroller.aheadBefore = usualHeight * static_cast<float>(config.preloadCellsBefore);
    scroller.aheadAfter = usualHeight * static_cast<float>(config.preloadCellsAfter);
    MetaScroller::Initialize(scroller, {{config.sceneRowCellTemplate, config.sceneRowHeight},
                                        {config.rewardRowCellTemplate, config.rewardRowHeight}});
}

void MetaGalleryScrollerController::Release() {
    MetaScroller::Release();
    m_items.Dispose();
}

void MetaGalleryScrollerController::OnMade(BaseView& cell) {
    auto* scene = dynamic_cast<SceneRowGalleryCellView*>(&cell);
    if (scene) scene->On(scene->Clicked, [this, scene] { OnSceneClicked.Fire(scene->Data().sceneId); });
}

void MetaGalleryScrollerController::Fill(Object& cell, size_t index) {
    const GalleryScrollerCellData& data = Data()[index];
    if (const auto* scene = std::get_if<SceneRowCellData>(&data)) {
        cell.Get<SceneRowGalleryCellView>()->Bind(*scene, m_templates);
    } else {
        cell.Get<RewardRowGalleryCellView>()->Bind(std::get<RewardRowCellData>(data), m_items);
    }
}

void MetaGalleryScrollerController::Leave(Object& cell) {
    if (auto* rewards = cell.Get<RewardRowGalleryCellView>()) rewards->Clear(m_items);
}

void MetaGalleryScrollerController::UpdateDataInstantly(std::vector<GalleryScrollerCellData> rows) {
    UpdateData(std::move(rows));
    std::vector<XpHeightMap::Row> heights;
    for (size_t i = 0; i < Data().size(); ++i) {
        const auto* scene = std::get_if<SceneRowCellData>(&Data()[i]);
        heights.push_back({scene ? scene->unlockXp : std::get<RewardRowCellData>(Data()[i]).requiredXp, HeightOf(i)});
    }
    m_heights = XpHeightMap(heights);
}

void MetaGalleryScrollerController::JumpToBeginning() { List().view->SetPosition(List().view->End()); }

void MetaGalleryScrollerController::UpdateData(std::vector<GalleryScrollerCellData> rows) {
    std::ranges::reverse(rows);
    Show(std::move(rows));
}

std::optional<size_t> MetaGalleryScrollerController::FindRewardRow(int32_t requiredXp) const {
    for (size_t i = 0; i < Data().size(); ++i) {
        const auto* row = std::get_if<RewardRowCellData>(&Data()[i]);
        if (row && row->requiredXp == requiredXp) return i;
    }
    return std::nullopt;
}

Task<> MetaGalleryScrollerController::ScrollToTargetDataIndexAsync(size_t index, CancellationToken token) {
    if (token.IsCancelled() || Data().empty()) co_return;
    auto& view = *List().view;
    const float to = std::clamp(List().MiddleOf(std::min(index, Data().size() - 1)), 0.0f, view.End());
    co_await m_tweens
        .Run(view, view.Position(), to, m_config->moveToXpRewardDuration, [&view](float at) { view.SetPosition(at); })
        .Eased(m_config->moveToXpRewardEase)
        .Ended(token);
    token.ThrowIfCancelled();
}

std::vector<RewardRowGalleryCellEntry> MetaGalleryScrollerController::TryGetRewardRowByXp(int32_t targetXp) const {
    for (size_t i = 0; i < Data().size(); ++i) {
        const auto* row = std::get_if<RewardRowCellData>(&Data()[i]);
        const auto* cell = row && row->requiredXp <= targetXp ? CellOf<RewardRowGalleryCellView>(i) : nullptr;
        if (cell) return cell->Entries();
    }
    return {};
}

}
