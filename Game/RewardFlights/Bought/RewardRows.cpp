#include "Game/RewardFlights/Bought/RewardRows.h"

#include <algorithm>

namespace Game::RewardFlights::Bought {

using Engine::Area;

RECORD_MEMBERS_OF(RewardRows, Engine::Layout, "RewardRows", mostInRow, few, scaleOfFew)

void RewardRows::Arrange() {
    const Engine::Rect inner = Inner();
    std::vector<std::vector<Area*>> rows;
    std::vector<Area*> others;
    for (Area* member : Members()) {
        if (member->size.x > inner.width / 2) {
            rows.push_back({member});
        } else {
            others.push_back(member);
        }
    }
    const auto isFew = rows.empty() && std::ssize(others) <= few;
    const float scale = isFew ? scaleOfFew : 1;
    // The items are spread evenly over the rows: seven become four and three.
    const size_t rowsOfOthers = (others.size() + static_cast<size_t>(mostInRow) - 1) / static_cast<size_t>(mostInRow);
    for (size_t i = 0, begin = 0; i < rowsOfOthers; ++i) {
        const size_t count = (others.size() - begin + rowsOfOthers - i - 1) / (rowsOfOthers - i);
        rows.emplace_back(others.begin() + static_cast<ptrdiff_t>(begin),
                          others.begin() + static_cast<ptrdiff_t>(begin + count));
        begin += count;
    }

    const auto heightOf = [&](const std::vector<Area*>& row) {
        return std::ranges::max(row, {}, [](const Area* member) { return member->size.y; })->size.y * scale;
    };
    float height = spacing.y * static_cast<float>(std::max<ptrdiff_t>(0, std::ssize(rows) - 1));
    for (const auto& row : rows) height += heightOf(row);
    float top = inner.Top() - (inner.height - height) * (1 - align.y);
    for (const auto& row : rows) {
        float width = spacing.x * static_cast<float>(row.size() - 1);
        for (const Area* member : row) width += member->size.x * scale;
        float left = inner.x + (inner.width - width) * align.x;
        for (Area* member : row) {
            const Engine::Vector2 size = member->size * scale;
            // `member->size` stays the same. The object is scaled instead, together with its contents.
            const Engine::Rect seen{left, top - size.y, size.x, size.y};
            Put(*member, Engine::Rect::Around(seen.At(member->pivot), member->size, member->pivot));
            member->Owner().SetScale(scale);
            left += size.x + spacing.x;
        }
        top -= heightOf(row) + spacing.y;
    }
}

}
