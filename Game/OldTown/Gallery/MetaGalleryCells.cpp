#include "Game/OldTown/Gallery/MetaGalleryCells.h"

#include "Game/OldTown/Windows/CellParts.h"

namespace Game::OldTown {

RECORD_MEMBERS(RewardItemView, "RewardItemView", icon, amount, group)

void SceneRowGalleryCellView::Bind(const SceneRowCellData& data, Engine::Templates& templates) {
    if (data.iconAddress != m_data.iconAddress || data.locked != m_data.locked) {
        for (const auto& picture : m_preview->Children()) picture->Destroy();
        const std::string address = "OldTown/" + data.iconAddress;
        templates.Create(templates.Exists(address) ? address : "Town/Postcards/elsewhere", *m_preview,
                         {{"grey", data.locked ? "-grey" : ""}});
    }
    m_data = data;
    ShowNameOf(*m_title, data.sceneId);
    m_unlockXp->SetTextByKey("OldTown/Xp", {std::to_string(data.unlockXp)});
    m_progress->Setup(data.progress.purchased, data.progress.total);
    m_mark->SetText(std::to_string(data.unlockXp));
    ShowState(*m_states, data.locked ? "locked" : data.completed ? "completed" : "active");
}

void RewardRowGalleryCellView::Bind(const RewardRowCellData& data, MetaGalleryScrollerRewardItemsFactory& items) {
    Clear(items);
    m_data = data;
    items.SetParent(*m_content);
    for (const RewardItemData& reward : data.rewards) {
        auto& item = items.Get();
        item.icon->SetSprite(reward.iconSprite);
        item.amount->SetText(std::to_string(reward.amount));
        item.group->alpha = data.claimed ? 0.5f : 1;
        m_items.emplace_back(item);
    }
    m_mark->SetText(std::to_string(data.requiredXp));
    ShowState(*m_states, data.claimed ? "claimed" : data.available ? "available" : "ahead");
}

void RewardRowGalleryCellView::Clear(MetaGalleryScrollerRewardItemsFactory& items) {
    for (const auto& item : std::exchange(m_items, {})) items.Return(item);
}

std::vector<RewardRowGalleryCellEntry> RewardRowGalleryCellView::Entries() const {
    std::vector<RewardRowGalleryCellEntry> entries;
    for (size_t i = 0; i < m_items.size(); ++i) entries.push_back({m_data.rewards[i], m_items[i]->icon->Owner()});
    return entries;
}

}
