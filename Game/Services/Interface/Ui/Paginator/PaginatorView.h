#pragma once

#include <functional>
#include <optional>

#include "Engine/Interface/Button.h"
#include "Engine/Interface/Image.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Objects/Templates.h"
#include "Game/Services/Interface/Ui/Paginator/PaginatorController.h"

namespace Game::Services::Ui {

// Turns a scroll view that goes sideways into pages, with a dot for each. It stands on the scroll view itself; the content is
// a row, the template of a dot a picture with a button.
//
// In a loop the first page follows the last one: copies of the pages at the other end lie beyond each end, and when the view
// has come to rest on one, it moves to the page itself. What is not in the middle answers a tap by moving there.
class PaginatorView : public Engine::AreaPart, public Engine::IPointerDrag {
public:
    PaginatorView(Engine::Frame& frame, Engine::Templates& templates, Engine::Interface& interface, Engine::Tweens& tweens)
        : m_frame(frame), m_templates(templates), m_interface(interface), m_tweens(tweens) {}

    Engine::Reference<Engine::Object> dotsContainer;
    std::string dotPrefab;
    Engine::Color activeDotColor{1, 1, 1, 1};
    Engine::Color inactiveDotColor{1, 1, 1, 0.35f};
    float snapSpeed = 10;        // the part of the rest of the way that is covered in a second
    float snapThreshold = 0.2f;  // a longer swipe turns the page
    float loopSnapThresholdEase = 0.5f;
    bool loop = false;
    RECORD(PaginatorView);

    // Shows so many pages, the first one open. `make` gives each a new object below the content, in a loop some of them twice.
    void Initialize(int32_t pageCount, std::function<Engine::Object&(Engine::Object& content, int32_t page)> make);
    // The same with what stands in the content already and is active. Not for a loop.
    void InitializeFromContent();

    // Until then, and with a single page, nothing can be swiped and there are no dots.
    void SetEnabled(bool isEnabled);
    void SetDotsVisible(bool isVisible);

    void NextPage() { GoToPage(m_pages.CurrentPage() + 1); }
    void PreviousPage() { GoToPage(m_pages.CurrentPage() - 1); }
    // The same without a movement.
    void JumpToNextPage() { JumpToPage(m_pages.CurrentPage() + 1); }
    void JumpToPreviousPage() { JumpToPage(m_pages.CurrentPage() - 1); }

    // The page that is open, counted from 0.
    int32_t CurrentPage() const;

    bool Follows(Engine::Vector2 way) const override { return std::abs(way.x) > std::abs(way.y); }
    void OnBeginDrag(const Engine::Pointer& pointer) override;
    void OnDrag(const Engine::Pointer&) override {}
    void OnEndDrag(const Engine::Pointer& pointer) override;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    // Slots are the objects of the content: the pages, and in a loop two copies before and two behind them.
    static constexpr int32_t Copies = 2;
    bool IsLooping() const { return loop && m_pageCount > 1; }
    int32_t SlotOf(int32_t page) const { return IsLooping() ? page + Copies : page; }

    Engine::ScrollView& Scroll() const { return *Owner().Get<Engine::ScrollView>(); }
    float Position() const;
    void SetPosition(float position);

    void Begin(int32_t slots);
    void GoToPage(int32_t slot);
    void JumpToPage(int32_t slot);
    std::optional<int32_t> TwinOf(int32_t slot) const;
    void AddOverlay(Engine::Object& slot, int32_t index);
    void MakeDots();
    void ShowCurrent();
    void RefreshEnabled();
    void Update();

    Engine::Frame& m_frame;
    Engine::Templates& m_templates;
    Engine::Interface& m_interface;
    Engine::Tweens& m_tweens;

    PaginatorController m_pages;
    int32_t m_pageCount = 0;
    std::vector<Engine::Handle<Engine::Object>> m_overlays;
    std::vector<Engine::Handle<Engine::Image>> m_dots;
    std::vector<Engine::Subscription> m_taps;
    Engine::Subscription m_update;
    bool m_isSnapping = false;
    float m_targetPosition = 0;
    float m_dragStartPosition = 0;
    bool m_isEnabledRequested = false;
    std::optional<int32_t> m_pendingRedirect;
};

}
