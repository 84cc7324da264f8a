#include "Game/Services/Interface/Ui/Paginator/PaginatorPeekFitter.h"

#include <algorithm>
#include <cmath>

namespace Game::Services::Ui {

RECORD_MEMBERS(PaginatorPeekFitter, "PaginatorPeekFitter", contentLayout, pageWidth)

void PaginatorPeekFitter::Apply() {
    const float width = Owner().Get<Engine::Area>()->LocalRect().width;
    if (!contentLayout || width <= 0) return;
    contentLayout->padding.left = contentLayout->padding.right = std::max(0.0f, std::nearbyint((width - pageWidth) * 0.5f));
}

}
