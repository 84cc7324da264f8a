#pragma once

#include "Engine/Movement/Tweens.h"
#include "Game/OldTown/MetaStore.h"
#include "Game/OldTown/Quests/MetaQuestsCells.h"
#include "Game/OldTown/Windows/MetaScroller.h"

namespace Game::OldTown {

using Engine::CancellationToken;

// MetaQuestsScrollerController makes the object of this component as high as the list, but at most `mostHeight`.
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

    float CalculateActualHeight(size_t rows) const;
    // The height of a list with `rows` rows after `removed` of them have disappeared.
    float CalculateHeightRemoved(size_t rows, size_t removed) const;
};

// The list of the objects that are unlocked but not built yet.
class MetaQuestsScrollerController : MetaScroller<QuestsScrollerCellData> {
public:
    MetaQuestsScrollerController(Engine::Templates& templates, Engine::Tweens& tweens, Engine::Frame& frame)
        : MetaScroller(templates), m_tweens(tweens), m_frame(frame) {}

    Signal<std::string> OnHeaderClicked;  // with the id of the scene
    Signal<QuestsCellClickDto> OnRowClicked;

    void Initialize(Engine::RecyclingList& scroller, MetaQuestsScrollerConfig& config);

    void UpdateDataInstantly(std::vector<QuestsScrollerCellData> data);
    // First, removed rows shrink and the list closes the gaps. Then new rows appear and the list grows.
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
    float m_leftOfRemoved = 1;       // fraction of the removed rows' height that is left
    bool m_isWaitingToGrow = false;  // new rows stay hidden until the list is laid out
};

}
