#pragma once

#include <span>
#include <vector>

namespace Game::OldTown {

// Maps XP to positions in a list whose top row has the highest XP. A position is the distance from the bottom of the
// list. The XP of a row is at the middle of the row, except that 0 XP is at the bottom of the list. Positions between
// two rows are interpolated.
class XpHeightMap {
public:
    struct Row {
        int32_t xp = 0;
        float height = 0;
    };
    XpHeightMap() = default;
    explicit XpHeightMap(std::span<const Row> rows);

    float GetYByXp(int32_t xp) const;
    float GetNormalized(int32_t xp) const { return m_totalHeight > 0 ? GetYByXp(xp) / m_totalHeight : 0; }

private:
    struct Point {
        int32_t xp = 0;
        float y = 0;
    };
    std::vector<Point> m_points;  // sorted by XP, lowest first
    float m_totalHeight = 0;
};

}
