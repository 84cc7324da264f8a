#pragma once

#include <optional>

#include "Engine/Interface/Layout.h"

namespace Game::Services::Ui {

// Settings for a RowLayout. Missing values do not change the row. Not used yet.
struct HorizontalLayoutConfig {
    std::optional<Engine::Insets> padding;
    std::optional<float> spacing;
    std::optional<Engine::Vector2> childAlignment;
    std::optional<bool> childControlWidth;
    std::optional<bool> childControlHeight;
    std::optional<bool> childForceExpandWidth;
    RECORD(HorizontalLayoutConfig);

    void ReadFrom(const Engine::RowLayout& row);
};

void ApplyConfig(Engine::RowLayout& row, const HorizontalLayoutConfig& config);

}
