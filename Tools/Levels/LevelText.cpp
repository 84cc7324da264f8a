#include "Tools/Levels/LevelText.h"

#include "Engine/Drawing/Utf8.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <fstream>
#include <stdexcept>

namespace Tools::Levels {

using Game::Core::Levels::LevelDifficulty;

namespace {

constexpr std::string_view Scissors = "✂";
constexpr std::string_view SoftHyphen = "\u00AD";

constexpr std::array<std::pair<std::string_view, LevelDifficulty>, 5> Difficulties{{
    {"easy", LevelDifficulty::Easy},
    {"medium", LevelDifficulty::Medium},
    {"hard", LevelDifficulty::Hard1},
    {"very hard", LevelDifficulty::Hard2},
    {"super hard", LevelDifficulty::SuperHard},
}};

std::string_view Trim(std::string_view text) {
    const size_t start = text.find_first_not_of(" \t\r");
    return start == std::string_view::npos ? std::string_view()
                                           : text.substr(start, text.find_last_not_of(" \t\r") - start + 1);
}

std::vector<std::string> Split(std::string_view text, char separator) {
    std::vector<std::string> pieces;
    while (true) {
        const size_t end = text.find(separator);
        pieces.emplace_back(Trim(text.substr(0, end)));
        if (pieces.back().empty()) throw std::runtime_error("a word is missing before or after a separator");
        if (end == std::string_view::npos) return pieces;
        text.remove_prefix(end + 1);
    }
}

// In level files, all letters have code points below U+2190, and all emoji have larger ones.
bool IsEmoji(std::string_view text) { return Engine::Drawing::NextCharacter(text) >= U'\u2190'; }

WordText ToWord(std::string text) {
    WordText word;
    if (text.starts_with(Scissors)) {
        word.isCut = true;
        text.erase(0, Scissors.size());
        if (text.empty() || !IsEmoji(text)) throw std::runtime_error("only a picture can be cut in two");
    }
    word.isPicture = IsEmoji(text);
    word.text = std::move(text);
    return word;
}

// Converts a line such as "Fruit: 🍎, Pear", or "Growing up: Baby > Child > Adult" for an ordered category.
CategoryText ToCategory(std::string_view name, std::string_view words) {
    CategoryText category{.name = std::string(name), .isOrdered = words.find('>') != std::string_view::npos};
    for (std::string& text : Split(words, category.isOrdered ? '>' : ',')) {
        category.words.push_back(ToWord(std::move(text)));
    }
    return category;
}

// The number before or after a word: 3 for "lockers 3", 30 for "30 moves". 0 if there is none.
int ToNumber(std::string_view text, std::string_view word) {
    int number = 0;
    if (const size_t start = text.find(word); start != std::string_view::npos) {
        std::string_view digits = Trim(start == 0 ? text.substr(word.size()) : text.substr(0, start));
        const auto result = std::from_chars(digits.data(), digits.data() + digits.size(), number);
        if (result.ptr != digits.data() + digits.size()) number = 0;
    }
    return number;
}

// Converts a line such as "Level 12, hard, lockers 2, 30 moves".
LevelText ToLevel(std::string_view line) {
    LevelText level;
    const std::vector<std::string> words = Split(line, ',');
    level.number = ToNumber(words[0], "Level");
    if (level.number < 1) throw std::runtime_error("expected the number of the level");
    for (size_t i = 1; i < words.size(); ++i) {
        const std::string& word = words[i];
        const auto difficulty = std::ranges::find(Difficulties, word, &std::pair<std::string_view, LevelDifficulty>::first);
        if (difficulty != Difficulties.end()) {
            level.difficulty = difficulty->second;
        } else if (word == "tutorial") {
            level.isTutorial = true;
        } else if (const int lockers = ToNumber(word, "lockers")) {
            level.lockers = lockers;
        } else if (const int moves = ToNumber(word, "moves")) {
            level.moves = moves;
        } else {
            throw std::runtime_error("unknown property \"" + word + "\"");
        }
    }
    return level;
}

void ReadLine(std::string_view line, std::vector<LevelText>& levels) {
    if (line.starts_with("Level ")) {
        levels.push_back(ToLevel(line));
        return;
    }
    const size_t colon = line.find(": ");
    if (colon == std::string_view::npos) throw std::runtime_error("expected a category, a colon and its words");
    if (levels.empty()) throw std::runtime_error("expected \"Level 1\" before the first category");
    LevelText& level = levels.back();
    const std::string_view name = line.substr(0, colon);
    const std::string_view words = line.substr(colon + 2);
    if (name == "Stack") {
        level.stacks.push_back(Split(words, ','));
    } else if (name == "Stock") {
        level.stock = Split(words, ',');
    } else {
        level.categories.push_back(ToCategory(name, words));
    }
}

// Appends the character as a capital. `written` is the same character in UTF-8. Supports English, German and Spanish.
void AppendCapital(std::string& text, char32_t character, std::string_view written) {
    if (character >= U'a' && character <= U'z') {
        text += static_cast<char>(character - 32);
    } else if (character == U'ß') {
        text += "SS";
    } else if (character >= U'à' && character <= U'þ' && character != U'÷') {
        text += "\xC3";
        text += static_cast<char>(written[1] - 32);
    } else {
        text += written;
    }
}

}

std::vector<LevelText> ReadLevels(const std::filesystem::path& file) {
    std::ifstream stream(file);
    if (!stream) throw std::runtime_error(file.string() + ": could not be read");
    std::vector<LevelText> levels;
    std::string line;
    for (int number = 1; std::getline(stream, line); ++number) {
        const std::string_view content = Trim(line);
        if (content.empty() || content.starts_with('#')) continue;
        const std::string place = file.string() + ":" + std::to_string(number);
        const size_t count = levels.size();
        try {
            ReadLine(content, levels);
        } catch (const std::exception& error) {
            throw std::runtime_error(place + ": " + error.what());
        }
        if (levels.size() > count) levels.back().place = place;
    }
    return levels;
}

std::string ToCard(std::string_view text) {
    std::string card;
    while (!text.empty()) {
        const std::string_view rest = text;
        const char32_t character = Engine::Drawing::NextCharacter(text);
        if (character == U'|') {
            card += SoftHyphen;
        } else {
            AppendCapital(card, character, rest.substr(0, rest.size() - text.size()));
        }
    }
    return card;
}

std::string ToUnbrokenCard(std::string_view text) {
    std::string unbroken(text);
    std::erase(unbroken, '|');
    return ToCard(unbroken);
}

std::string_view NameOf(LevelDifficulty difficulty) {
    const auto found = std::ranges::find(Difficulties, difficulty, &std::pair<std::string_view, LevelDifficulty>::second);
    return found == Difficulties.end() ? std::string_view() : found->first;
}

}
