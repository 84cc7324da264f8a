#pragma once

#include <functional>
#include <optional>

#include "Engine/Interface/Button.h"
#include "Engine/Interface/Image.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Objects/Templates.h"
#include "Game/Services/Interface/Ui/Paginator/PaginatorController.h"

namespace Game::Services::Ui {

// Divides a horizontal scroll view into pages, with a dot for each. Add it to the object of the scroll view. The
// content must be a row. The template of a dot is an image with a button.
//
// With `loop`, the player can scroll on from the last page to the first one, and back. For this, the content has copies
// of two pages at each end. When the view stops at a copy on the left, it jumps to the last page. When it stops at a
// copy on the right, it jumps to the first page. A tap on a neighbouring page scrolls to it.
class PaginatorView : public Engine::AreaPart, public Engine::IPointerDrag {
public:
    PaginatorView(Engine::Frame& frame, Engine::Templates& templates, Engine::Interface& interface, Engine::Tweens& tweens)
        : m_frame(frame), m_templates(templates), m_interface(interface), m_tweens(tweens) {}

    Engine::Reference<Engine::Object> dotsContainer;
    std::string dotPrefab;
    Engine::Color activeDotColor{1, 1, 1, 1};
    Engine::Color inactiveDotColor{1, 1, 1, 0.35f};
    // The speed of the animation to a page is the remaining distance times `snapSpeed`, so the animation slows down
    // towards its end.
    float snapSpeed = 10;
    // A swipe turns the page if it is longer than this fraction of the scroll range. With `loop`, it must be longer
    // than `snapThreshold * loopSnapThresholdEase` page widths.
    float snapThreshold = 0.2f;
    float loopSnapThresholdEase = 0.5f;
    bool loop = false;
    RECORD(PaginatorView);

    // `make` must create the object of a page as a child of `content`. With `loop`, `make` is also called for the
    // copies.
    void Initialize(int32_t pageCount, std::function<Engine::Object&(Engine::Object& content, int32_t page)> make);
    // Uses the active objects that are already in the content as pages. Not supported with `loop`.
    void InitializeFromContent();

    // The view is disabled at first. While it is disabled or has a single page, the player cannot swipe, and there are
    // no dots.
    void SetEnabled(bool isEnabled);
    void SetDotsVisible(bool isVisible);

    void NextPage() { GoToPage(m_pages.CurrentPage() + 1); }
    void PreviousPage() { GoToPage(m_pages.CurrentPage() - 1); }
    // Like NextPage and PreviousPage, but without an animation.
    void JumpToNextPage() { JumpToPage(m_pages.CurrentPage() + 1); }
    void JumpToPreviousPage() { JumpToPage(m_pages.CurrentPage() - 1); }

    int32_t CurrentPage() const;

    bool CanDragTowards(Engine::Vector2 way) const override { return std::abs(way.x) > std::abs(way.y); }
    void OnBeginDrag(const Engine::Pointer& pointer) override;
    void OnDrag(const Engine::Pointer&) override {}
    void OnEndDrag(const Engine::Pointer& pointer) override;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    // Slots are the objects in the content: the pages and, with `loop`, two copies before and two after them.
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
