#pragma once

#include <array>
#include <string>
#include <vector>

#include "Engine/Interface/Image.h"
#include "Engine/Objects/Reference.h"
#include "Game/Services/Content/Levels/ThemeDifficulty.h"

// Parts of windows that say by their look how hard the next level is.
namespace Game::Services::Ui {

using Levels::ThemeDifficultyViewType;

// A value for each difficulty. One that is left out changes nothing.
class ThemeSwapComponentBase : public Engine::AreaPart {
public:
    virtual void SwapTheme(ThemeDifficultyViewType type) = 0;
};

class ThemeGraphicColorSwapComponent : public ThemeSwapComponentBase {
public:
    std::vector<Engine::Color> colors;  // for an easy, a hard and a very hard level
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

// Shows the object that belongs to the difficulty in place of the others.
class ThemeObjectStatusSwapComponent : public ThemeSwapComponentBase {
public:
    std::vector<Engine::Reference<Engine::Object>> objects;
    RECORD(ThemeObjectStatusSwapComponent);
    void SwapTheme(ThemeDifficultyViewType type) override;
};

// Has all such parts on its object and below it follow a level.
class ThemeDifficultyComponentsOrchestrator : public Engine::AreaPart {
public:
    RECORD(ThemeDifficultyComponentsOrchestrator);
    void ApplyTheme(Core::Levels::LevelDifficulty difficulty);
};

}
