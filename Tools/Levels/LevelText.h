#pragma once

#include "Game/Core/Levels/Level.h"

#include <filesystem>
#include <string>
#include <vector>

// Levels as they are written in text files. Assets/Levels/README.md describes the format.
namespace Tools::Levels {

struct WordText {
    std::string text;  // an emoji if the card has a picture
    bool isPicture = false;
    bool isCut = false;  // true: the picture is cut into two halves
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
    int moves = 0;    // 0: the tool chooses the number; must not be 0 if `stacks` is set
    std::vector<CategoryText> categories;

    // The cards on each stack, beginning with the open one. Empty: the tool deals them.
    std::vector<std::vector<std::string>> stacks;
    std::vector<std::string> stock;
};

// Throws std::runtime_error with file and line of a fault.
std::vector<LevelText> ReadLevels(const std::filesystem::path& file);

// The text as it is printed on a card: in capitals, with a soft hyphen for each "|". It is also the card's id.
std::string ToCard(std::string_view text);

// For comparing texts: the same as ToCard, but without soft hyphens, so it does not matter where a word may break.
std::string ToUnbrokenCard(std::string_view text);

// The name of a difficulty in level files, such as "super hard".
std::string_view NameOf(Game::Core::Levels::LevelDifficulty difficulty);

}
