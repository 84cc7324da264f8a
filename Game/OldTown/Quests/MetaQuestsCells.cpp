#include "Game/OldTown/Quests/MetaQuestsCells.h"

#include "Game/OldTown/Windows/CellParts.h"

namespace Game::OldTown {

void RowQuestsCellView::Bind(const RowCellData& data) {
    m_data = data;
    ShowNameOf(*m_title, data.objectKey.buildingId);
    m_cost->SetText(std::to_string(data.costStars));
    m_icon->SetSprite(data.iconAddress);
    // The configuration may contain buildings that have no picture yet.
    m_icon->SetEnabled(m_icon->ContentWidth() > 0);
    ShowState(*m_price, data.isAffordable ? "affordable" : "dear");
    m_animated->SetScale(1);
}

}
