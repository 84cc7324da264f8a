#include "Tools/Levels/CardWords.h"

#include <pugixml.hpp>
#include <stdexcept>

#include "Engine/Records/RecordValue.h"
#include "Game/Services/Foundation/Texts/Hyphenation.h"

namespace Tools::Levels {

// Words below this fraction of their usual size are hard to read on a phone.
static constexpr float SmallestPart = 0.7f;

CardWords::CardWords(const std::filesystem::path& assets, const std::filesystem::path& fonts)
    : m_styles(fonts, m_noPictures) {
    m_styles.Read(assets / "Settings/TextStyles.xml");
    m_word = ReadPrint(assets / "Templates/Board/WordCard.xml", "Front");
    m_wordStrip = ReadPrint(assets / "Templates/Board/WordCard.xml", "Strip");
    m_category = ReadPrint(assets / "Templates/Board/CategoryCard.xml", "Front");
    m_categoryStrip = ReadPrint(assets / "Templates/Board/CategoryCard.xml", "Strip");
}

CardWords::Print CardWords::ReadPrint(const std::filesystem::path& card, const std::string& part) const {
    pugi::xml_document document;
    document.load_file(card.c_str());
    const std::string path = "//object[@name='" + part + "']//object[@name='Word']/TextRenderer";
    const pugi::xml_node word = document.select_node(path.c_str()).node();
    std::string style = word.attribute("style").value();
    if (const size_t look = style.find("$look"); look != std::string::npos) style.replace(look, 5, "classic");
    Print print{.style = m_styles.Find(style)};
    float shrinksTo = 1;
    const bool isRead =
        Engine::SetFromText(Engine::ValueTypeOf<Engine::Vector2>, word.attribute("size").value(), &print.size) &&
        Engine::SetFromText(Engine::ValueTypeOf<float>, word.attribute("shrinksTo").value(), &shrinksTo);
    if (!isRead) throw std::runtime_error(card.string() + ": \"Word\" has no valid size or shrinksTo");
    print.style.size = word.attribute("fontSize").as_float(print.style.size);
    print.style.wraps = word.attribute("wraps").as_bool(print.style.wraps);
    print.style.smallestSize = shrinksTo * print.style.size;
    return print;
}

float CardWords::ShrinksTo(std::string_view text, const Print& print) {
    using namespace Game::Services::Texts;
    const std::string lines = Hyphenate(ToCard(text), CardLines::Broken);
    Engine::Drawing::TextStyle style = print.style;
    Engine::Drawing::TextLayout layout;
    layout.Set(lines, style, Engine::Rect::Around({}, print.size));
    if (layout.FontSize() == style.smallestSize) {
        // The text may be too long even for the smallest size. This second layout may shrink it further, to find the
        // size at which it fits.
        style.size = style.smallestSize;
        style.smallestSize *= 0.01f;
        layout.Set(lines, style, Engine::Rect::Around({}, print.size));
    }
    return layout.FontSize() / print.style.size;
}

bool CardWords::IsWiderThan(const Print& strip, std::string_view text) {
    using namespace Game::Services::Texts;
    Engine::Drawing::TextLayout layout;
    layout.Set(Hyphenate(ToCard(text), CardLines::One), strip.style, Engine::Rect::Around({}, strip.size));
    return layout.Bounds().width > 1.01f * strip.size.x;
}

std::vector<std::string> CardWords::FindSmall(const LevelText& level) {
    std::vector<std::string> small;
    for (const CategoryText& category : level.categories) {
        if (ShrinksToAsCategory(category.name) < SmallestPart || IsWiderThan(m_categoryStrip, category.name)) {
            small.push_back(category.name);
        }
        for (const WordText& word : category.words) {
            if (word.isPicture) continue;
            if (ShrinksTo(word.text) < SmallestPart || IsWiderThan(m_wordStrip, word.text)) small.push_back(word.text);
        }
    }
    return small;
}

}
