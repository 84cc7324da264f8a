#pragma once

#include <cstdint>
#include <vector>

namespace Game::Services::Ui {

// Positions range from 0 (first page) to 1 (last page).
class PaginatorController {
public:
    int32_t CurrentPage() const { return m_currentPage; }
    int32_t PageCount() const { return static_cast<int32_t>(m_positions.size()); }
    const std::vector<float>& PagePositions() const { return m_positions; }

    void Initialize(int32_t pageCount);

    // If the swipe is longer than `snapThreshold`, returns the next or previous page. Otherwise returns the nearest
    // page.
    int32_t ResolveTargetPage(float currentPosition, float dragStartPosition, float snapThreshold) const;

    bool TrySelectPage(int32_t pageIndex);
    bool TryMoveNext() { return TrySelectPage(m_currentPage + 1); }
    bool TryMovePrevious() { return TrySelectPage(m_currentPage - 1); }

private:
    int32_t m_currentPage = 0;
    std::vector<float> m_positions;
};

}
