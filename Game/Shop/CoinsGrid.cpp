#include "Game/Shop/CoinsGrid.h"

#include <algorithm>

namespace Game::Shop {

RECORD_MEMBERS_OF(CoinsGrid, Engine::GridLayout, "CoinsGrid", mostHeight)

void CoinsGrid::Arrange() {
    const Engine::Rect inner = Inner();
    const float least = cell.y;
    const float rows = (ContentHeight(inner.width) + spacing.y) / (least + spacing.y);
    cell.y = std::max(least, std::min(mostHeight, (inner.height + spacing.y) / std::max(1.0f, rows) - spacing.y));
    GridLayout::Arrange();
    cell.y = least;
}

}
