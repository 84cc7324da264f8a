#include "Game/Level/Screen/GameplayAreaLayoutView.h"

#include "Engine/Interface/Canvas.h"

namespace Game::Level {

RECORD_MEMBERS(GameplayAreaLayoutView, "GameplayAreaLayoutView")

Services::Windows::GameplayWindowParameters GameplayAreaLayoutView::RequestGameplayWindowParameters() const {
    const Engine::Canvas* outermost = nullptr;
    for (const auto* object = &Owner(); object; object = object->Parent()) {
        if (const auto* canvas = object->Get<Engine::Canvas>()) outermost = canvas;
    }
    if (!outermost) return {};
    const Engine::Rect window = outermost->Owner().Get<Engine::Area>()->WindowRect();
    const float scale = outermost->ScaleFactor();
    return {.canvasHeight = window.height / scale,
            .gameAreaLowerBorderOffsetY = (m_lowerBorder->WindowRect().Bottom() - window.Bottom()) / scale,
            .gameAreaUpperBorderOffsetY = (m_upperBorder->WindowRect().Top() - window.Top()) / scale,
            .stackBorderOffsetY = (m_stackBorder->WindowRect().Bottom() - window.Bottom()) / scale};
}

}
