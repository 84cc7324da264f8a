#include "Tools/Levels/CardWords.h"

#include <pugixml.hpp>
#include <stdexcept>

#include "Engine/Records/RecordValue.h"
#include "Game/Services/Foundation/Texts/Hyphenation.h"

namespace Tools::Levels {

// Smaller words can't be read at arm's length.
static constexpr float SmallestPart = 0.7f;

CardWords::CardWords(const std::filesystem::path& assets, const std::filesystem::path& fonts)
    : m_styles(fonts, m_noPictures) {
    m_styles.Read(assets / "Settings/TextStyles.xml");
    m_word = ReadPrint(assets / "Templates/Board/WordCard.xml");
    m_category = ReadPrint(assets / "Templates/Board/CategoryCard.xml");
}

// The word in the middle of the card stands before the one on its upper edge.
CardWords::Print CardWords::ReadPrint(const std::filesystem::path& card) const {
    pugi::xml_document document;
    document.load_file(card.c_str());
    const pugi::xml_node word = document.select_node("//object[@name='Front']//object[@name='Word']/TextRenderer").node();
    std::string style = word.attribute("style").value();
    if (const size_t look = style.find("$look"); look != std::string::npos) style.replace(look, 5, "classic");
    Print print{.style = m_styles.Find(style)};
    float shrinksTo = 1;
    const bool isRead =
        Engine::SetFromText(Engine::ValueTypeOf<Engine::Vector2>, word.attribute("size").value(), &print.size) &&
        Engine::SetFromText(Engine::ValueTypeOf<float>, word.attribute("shrinksTo").value(), &shrinksTo);
    if (!isRead) throw std::runtime_error(card.string() + ": there is no word on it");
    print.style.smallestSize = shrinksTo * print.style.size;
    return print;
}

float CardWords::ShrinksTo(std::string_view text, const Print& print) {
    using namespace Game::Services::Texts;
    Engine::Drawing::TextLayout layout;
    layout.Set(Hyphenate(ToCard(text), CardLines::Broken), print.style, Engine::Rect::Around({}, print.size));
    return layout.FontSize() / print.style.size;
}

std::vector<std::string> CardWords::FindSmall(const LevelText& level) {
    std::vector<std::string> small;
    for (const CategoryText& category : level.categories) {
        if (ShrinksToAsCategory(category.name) < SmallestPart) small.push_back(category.name);
        for (const WordText& word : category.words) {
            if (!word.isPicture && ShrinksTo(word.text) < SmallestPart) small.push_back(word.text);
        }
    }
    return small;
}

}
