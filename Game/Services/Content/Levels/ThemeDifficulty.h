#pragma once

#include "Game/Core/Levels/Level.h"

namespace Game::Services::Levels {

// In which colours windows show that a level is hard.
enum class ThemeDifficultyViewType : int32_t { Default, Hard, SuperHard };

constexpr ThemeDifficultyViewType GetViewType(Core::Levels::LevelDifficulty difficulty) {
    using enum Core::Levels::LevelDifficulty;
    if (difficulty == SuperHard) return ThemeDifficultyViewType::SuperHard;
    return difficulty == Hard1 || difficulty == Hard2 ? ThemeDifficultyViewType::Hard : ThemeDifficultyViewType::Default;
}

}
