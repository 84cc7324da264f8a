#pragma once

#include <optional>

#include "Engine/Movement/Tweens.h"
#include "Game/OldTown/Gallery/MetaGalleryCells.h"
#include "Game/OldTown/Gallery/XpHeightMap.h"
#include "Game/OldTown/Windows/MetaScroller.h"

namespace Game::OldTown {

using Engine::CancellationToken;

// Stands beside the list of the gallery.
class MetaGalleryScrollerConfig : public Engine::AreaPart {
public:
    std::string sceneRowCellTemplate = "OldTown/GalleryScene";
    std::string rewardRowCellTemplate = "OldTown/GalleryReward";
    std::string rewardItemViewTemplate = "OldTown/GalleryRewardItem";
    std::string galleryRewardAnimatedObjectTemplate = "OldTown/FlyingReward";
    float sceneRowHeight = 120;
    float rewardRowHeight = 120;
    // So many rows are there before they come into sight.
    int32_t preloadCellsBefore = 3;
    int32_t preloadCellsAfter = 5;
    float sliderAnimationDuration = 2;  // seconds
    Engine::Ease sliderAnimationEase = Engine::Ease::OutCubic;
    float moveToXpRewardDuration = 0.5f;  // seconds
    Engine::Ease moveToXpRewardEase = Engine::Ease::InOutCubic;
    RECORD(MetaGalleryScrollerConfig);
};

// The list of the gallery. It begins at its foot, with the lowest XP.
class MetaGalleryScrollerController : MetaScroller<GalleryScrollerCellData> {
public:
    MetaGalleryScrollerController(Engine::Templates& templates, Engine::Tweens& tweens)
        : MetaScroller(templates), m_templates(templates), m_tweens(tweens) {}

    Signal<std::string> OnSceneClicked;  // with the id of the scene

    void Initialize(Engine::RecyclingList& scroller, MetaGalleryScrollerConfig& config);
    void Release();

    // Rows come from the lowest XP. The second one changes what those that are there show.
    void UpdateDataInstantly(std::vector<GalleryScrollerCellData> rows);
    void UpdateData(std::vector<GalleryScrollerCellData> rows);

    // Has the lowest row in sight. The list must have been laid out.
    void JumpToBeginning();

    // Where on the list an amount of XP is: 0 is its foot, 1 its top.
    float GetNormalizedProgress(int32_t xp) const { return m_heights.GetNormalized(xp); }

    // The row of the reward for exactly this XP, wherever it is.
    std::optional<size_t> FindRewardRow(int32_t requiredXp) const;
    // Has this row in the middle, as far as the ends of the list allow it.
    Task<> ScrollToTargetDataIndexAsync(size_t index, CancellationToken token);
    // The rewards of the highest row in sight for which this XP is enough. None if there is no such row.
    std::vector<RewardRowGalleryCellEntry> TryGetRewardRowByXp(int32_t targetXp) const;

private:
    void OnMade(BaseView& cell) override;
    void Fill(Object& cell, size_t index) override;
    void Leave(Object& cell) override;

    Engine::Templates& m_templates;
    Engine::Tweens& m_tweens;
    Engine::Handle<MetaGalleryScrollerConfig> m_config;
    MetaGalleryScrollerRewardItemsFactory m_items;
    XpHeightMap m_heights;
};

}
