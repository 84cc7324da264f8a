#pragma once

#include "Game/Core/Levels/Level.h"

namespace Game::Services::Levels {

// The colour scheme of windows that show the difficulty of a level.
enum class ThemeDifficultyViewType : int32_t { Default, Hard, SuperHard };

constexpr ThemeDifficultyViewType GetViewType(Core::Levels::LevelDifficulty difficulty) {
    using enum Core::Levels::LevelDifficulty;
    if (difficulty == SuperHard) return ThemeDifficultyViewType::SuperHard;
    return difficulty == Hard1 || difficulty == Hard2 ? ThemeDifficultyViewType::Hard : ThemeDifficultyViewType::Default;
}

}
