#pragma once

#include <filesystem>
#include <map>

#include "Engine/Text/StyledText.h"
#include "Tools/Levels/LevelText.h"

namespace Tools::Levels {

// Measures the words of levels as they appear on cards. Reads sizes and styles from the templates of the cards.
class CardWords {
public:
    CardWords(const std::filesystem::path& assets, const std::filesystem::path& fonts);

    // The scale at which a text fits on its card, from 0 to 1. Texts are written as in level files, such as
    // "Thermo|meter".
    float ShrinksTo(std::string_view word) { return ShrinksTo(word, m_word); }
    float ShrinksToAsCategory(std::string_view name) { return ShrinksTo(name, m_category); }

    // The texts of a level that are too small to read, such as "Donaudampfschiffe", or too wide for the strip at the
    // upper edge of a card, which stays visible when other cards cover the rest.
    std::vector<std::string> FindSmall(const LevelText& level);

private:
    struct NoPictures : Engine::ISpriteSource {
        const Engine::Drawing::Sprite* FindSprite(std::string_view) const override { return nullptr; }
    };
    struct Print {
        Engine::Drawing::TextStyle style;
        Engine::Vector2 size;
    };
    Print ReadPrint(const std::filesystem::path& card, const std::string& part) const;
    static float ShrinksTo(std::string_view text, const Print& print);
    static bool IsWiderThan(const Print& strip, std::string_view text);

    NoPictures m_noPictures;
    Engine::TextStyles m_styles;
    Print m_word;
    Print m_wordStrip;
    Print m_category;
    Print m_categoryStrip;
};

}
