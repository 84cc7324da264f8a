#include "Game/OldTown/Quests/MetaQuestsScrollerController.h"

#include "Engine/Movement/Properties.h"
#include "Engine/Tasks/Together.h"

namespace Game::OldTown {

RECORD_MEMBERS(MetaQuestsScrollerConfig, "MetaQuestsScrollerConfig", headerCellTemplate, rowCellTemplate,
               separatorCellTemplate, costAnimatedObjectTemplate, headerHeight, rowHeight, separatorHeight, mostHeight,
               scrollResizeDuration, scrollShowCellDuration, scrollHideCellDuration)

float MetaQuestsScrollerConfig::CalculateActualHeight(size_t rows) const {
    const auto count = static_cast<float>(rows);
    return headerHeight + rowHeight * count + separatorHeight * (count - 1);
}

float MetaQuestsScrollerConfig::CalculateHeightRemoved(size_t rows, size_t removed) const {
    if (removed < 1) return CalculateActualHeight(rows);
    const auto count = static_cast<float>(removed);
    return CalculateActualHeight(rows) - (rowHeight * count + separatorHeight * (count - 1));
}

static bool Has(const std::vector<ObjectKey>& keys, const ObjectKey& key) {
    return std::ranges::find(keys, key) != keys.end();
}

void MetaQuestsScrollerController::Initialize(Engine::RecyclingList& scroller, MetaQuestsScrollerConfig& config) {
    m_config = config;
    // Creates rows in advance, so that they already exist when the list grows.
    scroller.aheadAfter = config.mostHeight;
    MetaScroller::Initialize(scroller, {{config.headerCellTemplate, config.headerHeight},
                                        {config.separatorCellTemplate, config.separatorHeight},
                                        {config.rowCellTemplate, config.rowHeight}});
}

void MetaQuestsScrollerController::OnMade(BaseView& cell) {
    if (auto* row = dynamic_cast<RowQuestsCellView*>(&cell)) {
        row->On(row->Clicked, [this, row] { row->Data().isAffordable ? OnRowClicked.Fire(row->Click()) : row->Refuse(); });
    } else if (auto* header = dynamic_cast<HeaderQuestsCellView*>(&cell)) {
        header->On(header->Clicked, [this, header] { OnHeaderClicked.Fire(header->Data().sceneId); });
    }
}

void MetaQuestsScrollerController::Fill(Object& cell, size_t index) {
    const QuestsScrollerCellData& data = Data()[index];
    if (const auto* header = std::get_if<HeaderCellData>(&data)) {
        cell.Get<HeaderQuestsCellView>()->Bind(*header);
        if (!m_isWaitingToGrow) cell.Get<HeaderQuestsCellView>()->ChangeProgressToActualInstantly();
    }
    const auto* row = std::get_if<RowCellData>(&data);
    if (!row) return;
    auto& view = *cell.Get<RowQuestsCellView>();
    m_tweens.Kill(view.Animated());
    view.Bind(*row);
    if (!Has(m_diff.toAdd, row->objectKey)) return;
    view.Animated().SetScale(0);
    // UpdateDataAsync animates the new rows in and near the visible part. Other new rows are animated here, when the
    // player scrolls to them.
    if (!m_isWaitingToGrow) {
        m_tweens.To(Engine::ScaleOf(view.Animated()), {1, 1, 1}, m_config->scrollShowCellDuration)
            .Eased(Engine::Ease::OutBack);
    }
}

float MetaQuestsScrollerController::SizeOf(size_t index) const {
    const auto* row = std::get_if<RowCellData>(&Data()[index]);
    return HeightOf(index) * (row && Has(m_diff.toRemove, row->objectKey) ? m_leftOfRemoved : 1);
}

void MetaQuestsScrollerController::UpdateDataInstantly(std::vector<QuestsScrollerCellData> data) {
    Show(std::move(data));
    SetHeight(m_config->CalculateActualHeight(CountRows()));
    List().view->SetPosition(0);
}

Task<> MetaQuestsScrollerController::UpdateDataAsync(std::vector<QuestsScrollerCellData> data, MetaSceneObjectsDiff diff,
                                                     CancellationToken token) {
    m_diff = std::move(diff);
    m_leftOfRemoved = 1;
    std::vector<Task<>> shrinking;
    for (auto* row : RowsOf(m_diff.toRemove)) shrinking.push_back(ScaleAsync(row->Animated(), 0, token));
    co_await AllOf(std::move(shrinking));
    co_await AnimateHeight(m_config->CalculateHeightRemoved(CountRows(), m_diff.toRemove.size()), token);

    {
        m_isWaitingToGrow = true;
        const Engine::DisposableAction goOn([this] { m_isWaitingToGrow = false; });
        Show(std::move(data));
        List().view->SetPosition(0);
        co_await m_frame.Next(Engine::FramePhase::PostLateUpdate, token);
    }
    std::vector<Task<>> changes;
    for (auto* header : Cells<HeaderQuestsCellView>()) changes.push_back(header->ChangeProgressToActualAsync(token));
    for (auto* row : RowsOf(m_diff.toAdd)) changes.push_back(ScaleAsync(row->Animated(), 1, token));
    // The list grows at the same time, because some of the new rows would otherwise be hidden.
    changes.push_back(AnimateHeight(m_config->CalculateActualHeight(CountRows()), token));
    co_await AllOf(std::move(changes));
}

size_t MetaQuestsScrollerController::CountRows() const {
    return static_cast<size_t>(
        std::ranges::count_if(Data(), [](const auto& cell) { return std::holds_alternative<RowCellData>(cell); }));
}

std::vector<RowQuestsCellView*> MetaQuestsScrollerController::RowsOf(const std::vector<ObjectKey>& keys) const {
    auto rows = Cells<RowQuestsCellView>();
    std::erase_if(rows, [&](const auto* row) { return !Has(keys, row->Data().objectKey); });
    return rows;
}

Task<> MetaQuestsScrollerController::ScaleAsync(Object& row, float scale, CancellationToken token) {
    m_tweens.Kill(row);
    const float seconds = scale > 0 ? m_config->scrollShowCellDuration : m_config->scrollHideCellDuration;
    co_await m_tweens.To(Engine::ScaleOf(row), {scale, scale, scale}, seconds)
        .Eased(scale > 0 ? Engine::Ease::OutBack : Engine::Ease::InBack)
        .Ended(token);
    token.ThrowIfCancelled();
}

Task<> MetaQuestsScrollerController::AnimateHeight(float height, CancellationToken token) {
    m_resizing.Kill();
    const float from = m_height, removed = m_leftOfRemoved;
    m_resizing = m_tweens.Run(*m_config, 0.0f, 1.0f, m_config->scrollResizeDuration, [=, this](float part) {
        m_leftOfRemoved = removed * (1 - part);
        List().Rearrange();
        SetHeight(Engine::Math::Lerp(from, height, part));
    });
    m_resizing.Eased(Engine::Ease::OutCubic);
    co_await m_resizing.Ended(token);
    token.ThrowIfCancelled();
}

void MetaQuestsScrollerController::SetHeight(float height) {
    m_height = height;
    m_config->Owner().Get<Engine::LayoutElement>()->preferred.y = std::min(height, m_config->mostHeight);
}

}
