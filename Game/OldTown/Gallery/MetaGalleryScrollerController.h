#pragma once

#include <optional>

#include "Engine/Movement/Tweens.h"
#include "Game/OldTown/Gallery/MetaGalleryCells.h"
#include "Game/OldTown/Gallery/XpHeightMap.h"
#include "Game/OldTown/Windows/MetaScroller.h"

namespace Game::OldTown {

using Engine::CancellationToken;

class MetaGalleryScrollerConfig : public Engine::AreaPart {
public:
    std::string sceneRowCellTemplate = "OldTown/GalleryScene";
    std::string rewardRowCellTemplate = "OldTown/GalleryReward";
    std::string rewardItemViewTemplate = "OldTown/GalleryRewardItem";
    std::string galleryRewardAnimatedObjectTemplate = "OldTown/FlyingReward";
    float sceneRowHeight = 120;
    float rewardRowHeight = 120;
    int32_t preloadCellsBefore = 3;
    int32_t preloadCellsAfter = 5;
    float sliderAnimationDuration = 2;  // seconds
    Engine::Ease sliderAnimationEase = Engine::Ease::OutCubic;
    float moveToXpRewardDuration = 0.5f;  // seconds
    Engine::Ease moveToXpRewardEase = Engine::Ease::InOutCubic;
    RECORD(MetaGalleryScrollerConfig);
};

// The list of the gallery. It starts at the bottom, with the lowest XP.
class MetaGalleryScrollerController : MetaScroller<GalleryScrollerCellData> {
public:
    MetaGalleryScrollerController(Engine::Templates& templates, Engine::Tweens& tweens)
        : MetaScroller(templates), m_templates(templates), m_tweens(tweens) {}

    Signal<std::string> OnSceneClicked;

    void Initialize(Engine::RecyclingList& scroller, MetaGalleryScrollerConfig& config);
    void Release();

    // `rows` starts with the lowest XP. Use UpdateData only if the number of rows and their XP have not changed.
    void UpdateDataInstantly(std::vector<GalleryScrollerCellData> rows);
    void UpdateData(std::vector<GalleryScrollerCellData> rows);

    // The list must have been laid out.
    void JumpToBeginning();

    // The position of an amount of XP in the list. 0 is the bottom, 1 the top.
    float GetNormalizedProgress(int32_t xp) const { return m_heights.GetNormalized(xp); }

    std::optional<size_t> FindRewardRow(int32_t requiredXp) const;
    Task<> ScrollToTargetDataIndexAsync(size_t index, CancellationToken token);
    // Returns the rewards of the highest reward row that needs at most `targetXp`. Ignores rows far outside of the
    // visible part, because they have no objects. Empty if there is no such row.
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
