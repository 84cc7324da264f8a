#include "Game/Services/Interface/Ui/Paginator/PaginatorController.h"

#include <algorithm>
#include <cmath>

namespace Game::Services::Ui {

void PaginatorController::Initialize(int32_t pageCount) {
    m_currentPage = 0;
    m_positions.assign(static_cast<size_t>(std::max(0, pageCount)), 0);
    for (int32_t i = 1; i < pageCount; ++i) {
        m_positions[static_cast<size_t>(i)] = static_cast<float>(i) / static_cast<float>(pageCount - 1);
    }
}

int32_t PaginatorController::ResolveTargetPage(float currentPosition, float dragStartPosition, float snapThreshold) const {
    const float moved = currentPosition - dragStartPosition;
    if (std::abs(moved) > snapThreshold) {
        return std::clamp(m_currentPage + (moved > 0 ? 1 : -1), 0, std::max(0, PageCount() - 1));
    }
    const auto nearest =
        std::ranges::min_element(m_positions, {}, [&](float position) { return std::abs(position - currentPosition); });
    return static_cast<int32_t>(nearest - m_positions.begin());
}

bool PaginatorController::TrySelectPage(int32_t pageIndex) {
    if (pageIndex < 0 || pageIndex >= PageCount()) return false;
    m_currentPage = pageIndex;
    return true;
}

}
