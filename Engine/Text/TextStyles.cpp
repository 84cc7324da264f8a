#include "Engine/Text/TextStyles.h"

#include <algorithm>
#include <pugixml.hpp>

#include "Engine/Records/RecordValue.h"

namespace Engine {

TextStyles::TextStyles(std::filesystem::path fontFolder, const ISpriteSource& sprites)
    : m_fontFolder(std::move(fontFolder)),
      m_sprites([&sprites](std::string_view name) { return sprites.FindSprite(name); }) {
    m_unknown.font = &Font("Nunito-Black");
    m_unknown.color = Color::Hex(0xFF00FF);
    m_unknown.sprites = &m_sprites;
}

Drawing::Font& TextStyles::Font(const std::string& name) {
    // The East Asian font is drawn slightly bolder, to match the other fonts. Even bolder strokes would fill the gaps
    // in complex characters.
    const auto eastAsian = m_fontFolder / "EastAsian.ttc";
    if (name == "EastAsian") return m_fonts.Load(eastAsian, 0.01f);
    auto& font = m_fonts.Load(m_fontFolder / (name + ".ttf"));
    if (font.Version() == 0) {
        // A new font gets its fallbacks. Fredoka has no Cyrillic letters, and Nunito Black matches it best.
        if (name.starts_with("Fredoka")) font.AddFallback(m_fonts.Load(m_fontFolder / "Nunito-Black.ttf"));
        if (std::filesystem::exists(eastAsian)) font.AddFallback(Font("EastAsian"));
    }
    return font;
}

void TextStyles::Read(const std::filesystem::path& file) {
    m_file = file;
    m_changed = std::filesystem::last_write_time(file);
    pugi::xml_document document;
    const auto result = document.load_file(file.c_str());
    if (!result) throw std::runtime_error(file.string() + ": " + result.description());

    const auto read = [&](pugi::xml_node node, const char* name, auto& value) {
        const auto attribute = node.attribute(name);
        if (attribute && !SetFromText(ValueTypeOf<std::decay_t<decltype(value)>>, attribute.value(), &value)) {
            throw std::runtime_error(file.string() + ": in style '" + node.attribute("name").value() + "', " + name +
                                     " cannot be '" + attribute.value() + "'");
        }
    };
    for (const auto node : document.document_element().children("style")) {
        // A style can start as a copy of a previous one.
        Drawing::TextStyle style = m_unknown;
        style.color = Colors::White;
        if (const auto from = node.attribute("from")) style = Find(from.value());
        if (const auto font = node.attribute("font")) style.font = &Font(font.value());
        read(node, "size", style.size);
        read(node, "color", style.color);
        read(node, "lineHeight", style.lineHeight);
        read(node, "letterSpacing", style.letterSpacing);
        if (node.child("shadow")) style.shadows.clear();
        for (const auto child : node.children("shadow")) {
            auto& shadow = style.shadows.emplace_back();
            read(child, "offset", shadow.offset);
            read(child, "blur", shadow.blur);
            read(child, "color", shadow.color);
        }
        m_styles.insert_or_assign(node.attribute("name").value(), std::move(style));
    }
}

bool TextStyles::Refresh() {
    std::error_code error;
    if (std::filesystem::last_write_time(m_file, error) == m_changed || error) return false;
    Read(m_file);
    return true;
}

std::vector<std::string> TextStyles::Names() const {
    std::vector<std::string> names;
    for (const auto& [name, style] : m_styles) names.push_back(name);
    return names;
}

const Drawing::TextStyle& TextStyles::Find(std::string_view name) const {
    const auto found = m_styles.find(name);
    return found == m_styles.end() ? m_unknown : found->second;
}

}
