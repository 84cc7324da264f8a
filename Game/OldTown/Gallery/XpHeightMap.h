#pragma once

#include <span>
#include <vector>

namespace Game::OldTown {

// Where on a list that begins with the highest XP each amount of XP is, as a distance from its foot: level with the middle of the
// row that needs it, and evenly in between. 0 XP is the foot itself.
class XpHeightMap {
public:
    struct Row {
        int32_t xp = 0;
        float height = 0;
    };
    XpHeightMap() = default;
    explicit XpHeightMap(std::span<const Row> rows);

    float GetYByXp(int32_t xp) const;
    // The same as a part of the whole list.
    float GetNormalized(int32_t xp) const { return m_totalHeight > 0 ? GetYByXp(xp) / m_totalHeight : 0; }

private:
    struct Point {
        int32_t xp = 0;
        float y = 0;
    };
    std::vector<Point> m_points;  // from the lowest XP
    float m_totalHeight = 0;
};

}
