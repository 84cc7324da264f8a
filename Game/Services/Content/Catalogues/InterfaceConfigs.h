#pragma once

#include <optional>

#include "Engine/Interface/Layout.h"
#include "Engine/Movement/Ease.h"

// Layout and transition settings for the interface. Not used yet.
namespace Game::Services::Catalogues {

// Settings for a RowLayout. Absent values do not change the row.
struct HorizontalLayoutConfig {
    std::optional<Engine::Insets> padding;
    std::optional<Engine::Vector2> spacing;
    std::optional<Engine::Vector2> align;
    std::optional<bool> setsWidth;
    std::optional<bool> setsHeight;
    std::optional<bool> expands;

    static HorizontalLayoutConfig ReadFrom(const Engine::RowLayout& row) {
        return {row.padding, row.spacing, row.align, row.setsWidth, row.setsHeight, row.expands};
    }
};

struct UiTransitionConfig {
    float duration = 0.5f;  // seconds
    Engine::Ease ease = Engine::Ease::InOutQuad;
};

}
