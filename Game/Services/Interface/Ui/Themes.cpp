#include "Game/Services/Interface/Ui/Themes.h"

namespace Game::Services::Ui {

RECORD_MEMBERS(ThemeGraphicColorSwapComponent, "ThemeGraphicColorSwap", colors, graphics)
RECORD_MEMBERS(ThemeImageSpriteSwapComponent, "ThemeImageSpriteSwap", sprites, images)
RECORD_MEMBERS(ThemeObjectStatusSwapComponent, "ThemeObjectStatusSwap", objects)
RECORD_MEMBERS(ThemeDifficultyComponentsOrchestrator, "ThemeDifficultyComponentsOrchestrator")

void ThemeGraphicColorSwapComponent::SwapTheme(ThemeDifficultyViewType type) {
    const auto index = static_cast<size_t>(type);
    if (index >= colors.size()) return;
    for (const auto& graphic : graphics) graphic->color = colors[index];
}

void ThemeImageSpriteSwapComponent::SwapTheme(ThemeDifficultyViewType type) {
    const auto index = static_cast<size_t>(type);
    if (index >= sprites.size()) return;
    for (const auto& image : images) image->SetSprite(sprites[index]);
}

void ThemeObjectStatusSwapComponent::SwapTheme(ThemeDifficultyViewType type) {
    const auto index = static_cast<size_t>(type);
    if (index >= objects.size()) return;
    for (const auto& object : objects) object->SetActive(false);
    objects[index]->SetActive(true);
}

void ThemeDifficultyComponentsOrchestrator::ApplyTheme(Core::Levels::LevelDifficulty difficulty) {
    const ThemeDifficultyViewType type = Levels::GetViewType(difficulty);
    Owner().ForEach<ThemeSwapComponentBase>([type](ThemeSwapComponentBase& part) { part.SwapTheme(type); });
}

}
