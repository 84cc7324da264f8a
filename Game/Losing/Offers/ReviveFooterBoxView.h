#pragma once

#include "Game/Losing/Offers/OfferBoxes.h"
#include "Game/Services/Interface/Ui/Paginator/PaginatorView.h"

namespace Game::Losing {

using Services::Revive::ReviveFooterBox;
using Services::Revive::ReviveFooterBoxContent;

// Shows offers below the panel of a window.
class ReviveFooterBoxView : public BaseView {
public:
    void Show(const ReviveFooterBoxContent& content, const OfferBoxTools& tools, bool isAnimated);
    void Hide();

private:
    bool HasView(const ReviveFooterBox& box) const;
    Object& AddBox(Object& pages, const ReviveFooterBox& box, const OfferBoxTools& tools);
    void MovePanel(std::string_view clip);

    Control<Services::Ui::PaginatorView> m_paginator{this, "Pages"};
    Control<Animator> m_animator{this, ""};
};

}
