#pragma once

#include <optional>

#include "Engine/Interface/Layout.h"
#include "Engine/Movement/Ease.h"

// Looks and movements that several places of the interface share.
namespace Game::Services::Catalogues {

// How a row stands. What is absent stays as the row has it.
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
