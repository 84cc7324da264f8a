#pragma once

#include <optional>

#include "Engine/Interface/Layout.h"

namespace Game::Services::Ui {

// How a row stands on a certain kind of screen. What is absent stays as it is.
struct HorizontalLayoutConfig {
    std::optional<Engine::Insets> padding;
    std::optional<float> spacing;
    std::optional<Engine::Vector2> childAlignment;
    std::optional<bool> childControlWidth;
    std::optional<bool> childControlHeight;
    std::optional<bool> childForceExpandWidth;
    RECORD(HorizontalLayoutConfig);

    // Takes over all that a row has.
    void ReadFrom(const Engine::RowLayout& row);
};

void ApplyConfig(Engine::RowLayout& row, const HorizontalLayoutConfig& config);

}
