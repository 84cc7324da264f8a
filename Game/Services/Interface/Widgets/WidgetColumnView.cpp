#include "Game/Services/Interface/Widgets/WidgetColumnView.h"

#include <algorithm>

namespace Game::Services::Widgets {

using Configuration::OverflowMode;

RECORD_MEMBERS(WidgetColumnView, "WidgetColumn", window, scrollRect, content, arrowBottom, arrowTop, slotHeight)

void WidgetColumnView::OnAwake() {
    m_scrolled = scrollRect->moved.Subscribe([this] { ShowArrows(); });
}

void WidgetColumnView::Show(int32_t totalActive, int32_t maxSlots, OverflowMode overflowMode) {
    m_totalActive = totalActive;
    m_maxSlots = maxSlots;
    m_overflowMode = overflowMode;
    window->Owner().SetActive(totalActive > 0);
    scrollRect->SetEnabled(overflowMode == OverflowMode::Scroll);
    OnResized();
    ShowArrows();
}

void WidgetColumnView::OnResized() {
    const float room = Owner().Get<Engine::Area>()->LocalRect().height;
    window->size.y = std::min(room, static_cast<float>(m_maxSlots) * slotHeight);
}

void WidgetColumnView::ShowArrows() {
    constexpr float MinEndPosition = 0.02f;
    const bool hasMore = m_maxSlots < m_totalActive;
    const float end = scrollRect->End();
    const bool isAtEnd =
        m_overflowMode == OverflowMode::Scroll && end > 0 && 1 - scrollRect->Position() / end <= MinEndPosition;
    arrowBottom->SetActive(hasMore && !isAtEnd);
    arrowTop->SetActive(hasMore && isAtEnd);
}

}
