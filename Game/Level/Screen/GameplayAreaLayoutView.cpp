#include "Game/Level/Screen/GameplayAreaLayoutView.h"

#include "Engine/Interface/Canvas.h"

namespace Game::Level {

RECORD_MEMBERS(GameplayAreaLayoutView, "GameplayAreaLayoutView")

Services::Windows::GameplayWindowParameters GameplayAreaLayoutView::RequestGameplayWindowParameters() const {
    // Finds the outermost canvas, which covers the whole window.
    const Engine::Canvas* canvas = nullptr;
    for (const auto* object = &Owner(); object; object = object->Parent()) {
        if (const auto* above = object->Get<Engine::Canvas>()) canvas = above;
    }
    if (!canvas) return {};
    const Engine::Rect window = canvas->Owner().Get<Engine::Area>()->WindowRect();
    const float scale = canvas->ScaleFactor();
    return {.canvasHeight = window.height / scale,
            .gameAreaLowerBorderOffsetY = (m_lowerBorder->WindowRect().Bottom() - window.Bottom()) / scale,
            .gameAreaUpperBorderOffsetY = (m_upperBorder->WindowRect().Top() - window.Top()) / scale,
            .stackBorderOffsetY = (m_stackBorder->WindowRect().Bottom() - window.Bottom()) / scale};
}

}
