#include "Game/Services/Interface/Ui/Layouts/HorizontalLayoutConfig.h"

namespace Game::Services::Ui {

RECORD_MEMBERS(HorizontalLayoutConfig, "HorizontalLayoutConfig", padding, spacing, childAlignment, childControlWidth,
               childControlHeight, childForceExpandWidth)

void HorizontalLayoutConfig::ReadFrom(const Engine::RowLayout& row) {
    *this = {row.padding, row.spacing.x, row.align, row.setsWidth, row.setsHeight, row.expands};
}

void ApplyConfig(Engine::RowLayout& row, const HorizontalLayoutConfig& config) {
    row.padding = config.padding.value_or(row.padding);
    row.spacing.x = config.spacing.value_or(row.spacing.x);
    row.align = config.childAlignment.value_or(row.align);
    row.setsWidth = config.childControlWidth.value_or(row.setsWidth);
    row.setsHeight = config.childControlHeight.value_or(row.setsHeight);
    row.expands = config.childForceExpandWidth.value_or(row.expands);
}

}
