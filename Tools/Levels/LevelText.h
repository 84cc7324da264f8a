#pragma once

#include "Game/Core/Levels/Level.h"

#include <filesystem>
#include <string>
#include <vector>

// Levels as people write them; Assets/Levels/README.md tells how.
namespace Tools::Levels {

struct WordText {
    std::string text;  // an emoji when it is a picture
    bool isPicture = false;
    bool isCut = false;  // a picture that comes as two halves
};

struct CategoryText {
    std::string name;
    std::vector<WordText> words;
    bool isOrdered = false;
};

struct LevelText {
    std::string place;  // file and line, for messages
    int number = 0;
    Game::Core::Levels::LevelDifficulty difficulty = Game::Core::Levels::LevelDifficulty::Easy;
    bool isTutorial = false;
    int lockers = 0;  // number of the locker pattern, counted from 1; 0: no lockers
    int moves = 0;    // 0: the tool finds them
    std::vector<CategoryText> categories;

    // Where the cards lie, the open one first. Empty: the tool deals them.
    std::vector<std::vector<std::string>> stacks;
    std::vector<std::string> stock;
};

// All levels of a file. Throws std::runtime_error with file and line of what is wrong.
std::vector<LevelText> ReadLevels(const std::filesystem::path& file);

// A text as it stands on a card, which is also the card's id: in capitals, with soft hyphens in long words.
std::string ToCard(std::string_view text);

// The words of the first line, such as "super hard", by the difficulty that they mean.
std::string_view NameOf(Game::Core::Levels::LevelDifficulty difficulty);

}
