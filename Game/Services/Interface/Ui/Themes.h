#pragma once

#include <array>
#include <string>
#include <vector>

#include "Engine/Interface/Image.h"
#include "Engine/Objects/Reference.h"
#include "Game/Services/Content/Levels/ThemeDifficulty.h"

// Components that change the look of a window depending on the difficulty of a level.
namespace Game::Services::Ui {

using Levels::ThemeDifficultyViewType;

// Derived classes have a list with one value for each ThemeDifficultyViewType. If a value is missing, nothing changes.
class ThemeSwapComponentBase : public Engine::AreaPart {
public:
    virtual void SwapTheme(ThemeDifficultyViewType type) = 0;
};

class ThemeGraphicColorSwapComponent : public ThemeSwapComponentBase {
public:
    std::vector<Engine::Color> colors;
    std::vector<Engine::Reference<Engine::Graphic>> graphics;
    RECORD(ThemeGraphicColorSwapComponent);
    void SwapTheme(ThemeDifficultyViewType type) override;
};

class ThemeImageSpriteSwapComponent : public ThemeSwapComponentBase {
public:
    std::vector<std::string> sprites;
    std::vector<Engine::Reference<Engine::Image>> images;
    RECORD(ThemeImageSpriteSwapComponent);
    void SwapTheme(ThemeDifficultyViewType type) override;
};

// Activates the object for the current difficulty and deactivates the others.
class ThemeObjectStatusSwapComponent : public ThemeSwapComponentBase {
public:
    std::vector<Engine::Reference<Engine::Object>> objects;
    RECORD(ThemeObjectStatusSwapComponent);
    void SwapTheme(ThemeDifficultyViewType type) override;
};

// Applies the difficulty of a level to all theme components on this object and its children.
class ThemeDifficultyComponentsOrchestrator : public Engine::AreaPart {
public:
    RECORD(ThemeDifficultyComponentsOrchestrator);
    void ApplyTheme(Core::Levels::LevelDifficulty difficulty);
};

}
