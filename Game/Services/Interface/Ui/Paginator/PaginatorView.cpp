#include "Game/Services/Interface/Ui/Paginator/PaginatorView.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "Engine/Frame/Frame.h"

namespace Game::Services::Ui {

using Engine::Object;

RECORD_MEMBERS(PaginatorView, "Paginator", dotsContainer, dotPrefab, activeDotColor, inactiveDotColor, snapSpeed,
               snapThreshold, loopSnapThresholdEase, loop)

namespace {

constexpr float ArrivalDistance = 0.001f;

}

void PaginatorView::Initialize(int32_t pageCount, std::function<Object&(Object& content, int32_t page)> make) {
    m_pageCount = std::max(0, pageCount);
    m_taps.clear();
    m_overlays.clear();
    m_pendingRedirect.reset();
    Object& content = Scroll().content->Owner();
    while (!content.Children().empty()) content.Children().back()->Destroy();

    const int32_t slots = IsLooping() ? m_pageCount + 2 * Copies : m_pageCount;
    for (int32_t slot = 0; slot < slots; ++slot) {
        const int32_t page = IsLooping() ? (slot - Copies + 2 * m_pageCount) % m_pageCount : slot;
        Object& object = make(content, page);
        if (IsLooping()) AddOverlay(object, slot);
    }
    Begin(slots);
}

void PaginatorView::InitializeFromContent() {
    m_taps.clear();
    const auto& pages = Scroll().content->Owner().Children();
    m_pageCount = static_cast<int32_t>(std::ranges::count_if(pages, [](const auto& page) { return page->IsActiveSelf(); }));
    Begin(m_pageCount);
}

void PaginatorView::Begin(int32_t slots) {
    m_pages.Initialize(slots);
    RefreshEnabled();
    MakeDots();
    JumpToPage(SlotOf(0));
}

void PaginatorView::AddOverlay(Object& slot, int32_t index) {
    Object& overlay = slot.AddChild("PeekClickOverlay");
    auto& area = overlay.Add<Engine::Area>(m_interface);
    area.anchor = {{0, 0}, {1, 1}};
    area.size = {};
    overlay.Add<Engine::Image>(m_interface).color = {0, 0, 0, 0};
    auto& button = overlay.Add<Engine::Button>(m_tweens);
    button.pressedScale = 1;
    m_taps.push_back(button.clicked.Subscribe([this, index] { GoToPage(index); }));
    m_overlays.emplace_back(overlay);
}

void PaginatorView::MakeDots() {
    m_dots.clear();
    if (!dotsContainer || dotPrefab.empty()) {
        if (m_pageCount > 0) throw std::logic_error("PaginatorView requires dotsContainer and dotPrefab.");
        return;
    }
    while (!dotsContainer->Children().empty()) dotsContainer->Children().back()->Destroy();
    for (int32_t page = 0; page < m_pageCount; ++page) {
        Object& dot = m_templates.Create(dotPrefab, *dotsContainer);
        m_dots.emplace_back(dot.GetInChildren<Engine::Image>());
        if (auto* button = dot.GetInChildren<Engine::Button>()) {
            m_taps.push_back(button->clicked.Subscribe([this, page] { GoToPage(SlotOf(page)); }));
        }
    }
}

void PaginatorView::SetEnabled(bool isEnabled) {
    m_isEnabledRequested = isEnabled;
    RefreshEnabled();
}

void PaginatorView::RefreshEnabled() {
    const bool isOn = m_isEnabledRequested && m_pages.PageCount() > 1;
    if (!isOn) m_isSnapping = false;
    Scroll().SetEnabled(isOn);
    SetDotsVisible(isOn);
}

void PaginatorView::SetDotsVisible(bool isVisible) {
    if (dotsContainer) dotsContainer->SetActive(isVisible);
}

int32_t PaginatorView::CurrentPage() const {
    if (!IsLooping()) return m_pages.CurrentPage();
    const int32_t page = m_pages.CurrentPage() - Copies;
    return page < 0 ? m_pageCount - 1 : page >= m_pageCount ? 0 : page;
}

void PaginatorView::ShowCurrent() {
    for (size_t i = 0; i < m_dots.size(); ++i) {
        if (m_dots[i]) m_dots[i]->color = static_cast<int32_t>(i) == CurrentPage() ? activeDotColor : inactiveDotColor;
    }
    for (size_t i = 0; i < m_overlays.size(); ++i) {
        if (m_overlays[i]) m_overlays[i]->SetActive(static_cast<int32_t>(i) != m_pages.CurrentPage());
    }
}

float PaginatorView::Position() const {
    const float end = Scroll().End();
    return end > 0 ? Scroll().Position() / end : 0;
}

void PaginatorView::SetPosition(float position) {
    Scroll().content->LayOut();
    Scroll().SetPosition(position * Scroll().End());
}

// If the slot is a copy, returns the slot to which the view jumps from there. A copy on the left leads to the last
// page, and a copy on the right to the first page.
std::optional<int32_t> PaginatorView::TwinOf(int32_t slot) const {
    if (!IsLooping()) return std::nullopt;
    if (slot < Copies) return SlotOf(m_pageCount - 1);
    return slot >= m_pageCount + Copies ? std::optional(SlotOf(0)) : std::nullopt;
}

void PaginatorView::GoToPage(int32_t slot) {
    if (!m_pages.TrySelectPage(slot)) return;
    m_pendingRedirect = TwinOf(slot);
    m_targetPosition = m_pages.PagePositions()[static_cast<size_t>(slot)];
    m_isSnapping = true;
    ShowCurrent();
}

void PaginatorView::JumpToPage(int32_t slot) {
    slot = TwinOf(slot).value_or(slot);
    if (!m_pages.TrySelectPage(slot)) return;
    m_pendingRedirect.reset();
    m_isSnapping = false;
    SetPosition(m_pages.PagePositions()[static_cast<size_t>(slot)]);
    ShowCurrent();
}

void PaginatorView::Update() {
    if (!m_isSnapping) return;
    const float position = Position();
    if (std::abs(m_targetPosition - position) > ArrivalDistance) {
        const float part = std::clamp(static_cast<float>(m_frame.Delta()) * snapSpeed, 0.0f, 1.0f);
        SetPosition(position + (m_targetPosition - position) * part);
        return;
    }
    SetPosition(m_targetPosition);
    m_isSnapping = false;
    if (const auto redirect = std::exchange(m_pendingRedirect, std::nullopt)) JumpToPage(*redirect);
}

void PaginatorView::OnBeginDrag(const Engine::Pointer&) {
    m_isSnapping = false;
    m_pendingRedirect.reset();
    m_dragStartPosition = Position();
}

void PaginatorView::OnEndDrag(const Engine::Pointer&) {
    if (!Scroll().IsEnabled()) return;
    float threshold = snapThreshold;
    if (IsLooping()) threshold *= loopSnapThresholdEase / static_cast<float>(m_pages.PageCount() - 1);
    GoToPage(m_pages.ResolveTargetPage(Position(), m_dragStartPosition, threshold));
}

void PaginatorView::OnEnable() {
    AreaPart::OnEnable();
    m_update = m_frame.OnPhase(Engine::FramePhase::Update, [this] { Update(); });
}

void PaginatorView::OnDisable() {
    m_update.End();
    AreaPart::OnDisable();
}

}
