#include "Game/Losing/Offers/ReviveFooterBoxView.h"

#include "Engine/Frame/Frame.h"
#include "Engine/Objects/World.h"

namespace Game::Losing {

template <class TData>
concept HasBoxView = requires(const TData& data) { ViewOf(data); };

void ReviveFooterBoxView::Show(const ReviveFooterBoxContent& content, const OfferBoxTools& tools, bool isAnimated) {
    std::vector<const ReviveFooterBox*> boxes;
    for (const auto& box : content.items) {
        if (HasView(box)) boxes.push_back(&box);
    }
    if (boxes.empty()) return Hide();

    Owner().SetActive(true);
    m_paginator->SetEnabled(content.paginatorEnabled);
    m_paginator->Initialize(static_cast<int32_t>(boxes.size()), [&](Object& pages, int32_t page) -> Object& {
        return AddBox(pages, *boxes[static_cast<size_t>(page)], tools);
    });
    m_animator->Play("show", isAnimated ? 0.0f : 1.0f);
    MovePanel("up");
}

void ReviveFooterBoxView::Hide() {
    if (!Owner().IsActiveSelf()) return;
    Owner().SetActive(false);
    MovePanel("down");
}

bool ReviveFooterBoxView::HasView(const ReviveFooterBox& box) const {
    return std::visit(
        [this]<class TData>(const TData&) {
            if (HasBoxView<TData>) return true;
            World().Frame().Errors().Report(std::make_exception_ptr(
                std::runtime_error("No footer registered for " + std::string(Engine::KeyOf<TData>()->name))));
            return false;
        },
        box);
}

Object& ReviveFooterBoxView::AddBox(Object& pages, const ReviveFooterBox& box, const OfferBoxTools& tools) {
    return std::visit(
        [&]<class TData>(const TData& data) -> Object& {
            if constexpr (HasBoxView<TData>) {
                using View = std::remove_pointer_t<decltype(ViewOf(data))>;
                auto& view = Add<View>(pages, View::Template);
                view.Initialize(data, tools);
                return view.Owner();
            } else {
                throw std::logic_error("this type of offer has no view");
            }
        },
        box);
}

void ReviveFooterBoxView::MovePanel(std::string_view clip) {
    if (auto* panel = Owner().Parent()->Get<Animator>()) panel->Play(clip);
}

}
