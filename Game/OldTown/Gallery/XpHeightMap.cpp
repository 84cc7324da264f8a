#include "Game/OldTown/Gallery/XpHeightMap.h"

#include <algorithm>

#include "Engine/Math/Vector2.h"

namespace Game::OldTown {

XpHeightMap::XpHeightMap(std::span<const Row> rows) {
    for (const Row& row : rows) m_totalHeight += row.height;
    float above = 0;
    for (const Row& row : rows) {
        m_points.push_back({row.xp, row.xp == 0 ? 0 : m_totalHeight - above - row.height / 2});
        above += row.height;
    }
    std::ranges::stable_sort(m_points, {}, &Point::xp);
}

float XpHeightMap::GetYByXp(int32_t xp) const {
    if (m_points.empty()) return 0;
    const auto next = std::ranges::lower_bound(m_points, xp, {}, &Point::xp);
    if (next == m_points.end()) return m_points.back().y;
    if (next == m_points.begin()) return next->y;
    const Point& before = *(next - 1);
    return Engine::Math::Lerp(before.y, next->y,
                              static_cast<float>(xp - before.xp) / static_cast<float>(next->xp - before.xp));
}

}
