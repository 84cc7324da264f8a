#pragma once

#include "Engine/Movement/Tweens.h"
#include "Game/OldTown/MetaStore.h"
#include "Game/OldTown/Quests/MetaQuestsCells.h"
#include "Game/OldTown/Windows/MetaScroller.h"

namespace Game::OldTown {

using Engine::CancellationToken;

// Stands on the object whose height follows the list.
class MetaQuestsScrollerConfig : public Engine::AreaPart {
public:
    std::string headerCellTemplate = "OldTown/QuestsHeader";
    std::string rowCellTemplate = "OldTown/QuestsRow";
    std::string separatorCellTemplate = "OldTown/QuestsSeparator";
    std::string costAnimatedObjectTemplate = "OldTown/FlyingStar";
    float headerHeight = 160;
    float rowHeight = 120;
    float separatorHeight = 4;
    float mostHeight = 1186;  // longer lists scroll
    // In seconds.
    float scrollResizeDuration = 0.5f;
    float scrollShowCellDuration = 0.5f;
    float scrollHideCellDuration = 0.5f;
    RECORD(MetaQuestsScrollerConfig);

    // How high a list is with that many rows, and when some of them have gone.
    float CalculateActualHeight(size_t rows) const;
    float CalculateHeightRemoved(size_t rows, size_t removed) const;
};

// The list of what can be built now, below how much of the scene is built.
class MetaQuestsScrollerController : MetaScroller<QuestsScrollerCellData> {
public:
    MetaQuestsScrollerController(Engine::Templates& templates, Engine::Tweens& tweens, Engine::Frame& frame)
        : MetaScroller(templates), m_tweens(tweens), m_frame(frame) {}

    Signal<std::string> OnHeaderClicked;  // with the id of the scene
    Signal<QuestsCellClickDto> OnRowClicked;

    void Initialize(Engine::RecyclingList& scroller, MetaQuestsScrollerConfig& config);

    void UpdateDataInstantly(std::vector<QuestsScrollerCellData> data);
    // What is gone shrinks, the list closes the gap, what is new grows in, and the list opens for it.
    Task<> UpdateDataAsync(std::vector<QuestsScrollerCellData> data, MetaSceneObjectsDiff diff, CancellationToken token);

private:
    void OnMade(BaseView& cell) override;
    void Fill(Object& cell, size_t index) override;
    float SizeOf(size_t index) const override;

    size_t CountRows() const;
    std::vector<RowQuestsCellView*> RowsOf(const std::vector<ObjectKey>& keys) const;
    Task<> ScaleAsync(Object& row, float scale, CancellationToken token);
    Task<> AnimateHeight(float height, CancellationToken token);
    void SetHeight(float height);

    Engine::Tweens& m_tweens;
    Engine::Frame& m_frame;
    Engine::Handle<MetaQuestsScrollerConfig> m_config;
    float m_height = 0;
    Engine::Tween m_resizing;

    MetaSceneObjectsDiff m_diff;
    float m_leftOfRemoved = 1;       // how much of their height is still there
    bool m_isWaitingToGrow = false;  // new rows are held back until the others stand
};

}
