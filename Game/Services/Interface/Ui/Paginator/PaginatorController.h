#pragma once

#include <cstdint>
#include <vector>

namespace Game::Services::Ui {

// Which page of several is open, and which one a swipe leads to. Positions go from 0, the first page, to 1, the last.
class PaginatorController {
public:
    int32_t CurrentPage() const { return m_currentPage; }
    int32_t PageCount() const { return static_cast<int32_t>(m_positions.size()); }
    const std::vector<float>& PagePositions() const { return m_positions; }

    void Initialize(int32_t pageCount);

    // A swipe longer than the threshold turns the page; a shorter one goes to the nearest.
    int32_t ResolveTargetPage(float currentPosition, float dragStartPosition, float snapThreshold) const;

    // False if there is no such page.
    bool TrySelectPage(int32_t pageIndex);
    bool TryMoveNext() { return TrySelectPage(m_currentPage + 1); }
    bool TryMovePrevious() { return TrySelectPage(m_currentPage - 1); }

private:
    int32_t m_currentPage = 0;
    std::vector<float> m_positions;
};

}
