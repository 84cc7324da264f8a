#include "Engine/Drawing/TextMarkup.h"

#include "Engine/Drawing/Utf8.h"

#include <algorithm>
#include <charconv>

namespace Engine::Drawing {

namespace {

constexpr char32_t placeOfSprite = U'\uFFFC';

class MarkupReader {
public:
    MarkupReader(const TextStyle& style) : m_style(style) { m_result.spans.emplace_back(); }

    MarkedText Read(std::string_view text) {
        while (!text.empty()) {
            const std::size_t end = m_style.hasTags && text.front() == '<' ? text.find('>') : text.npos;
            if (end != text.npos && TakeTag(text.substr(1, end - 1))) {
                text.remove_prefix(end + 1);
            } else {
                m_result.characters.push_back(NextCharacter(text));
            }
        }
        return std::move(m_result);
    }

private:
    bool TakeTag(std::string_view tag) {
        const std::size_t equals = tag.find('=');
        std::string name(tag.substr(0, equals));
        std::ranges::transform(name, name.begin(), [](char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; });
        std::string_view value = equals == tag.npos ? std::string_view() : tag.substr(equals + 1);
        if (value.size() >= 2 && value.front() == '"' && value.back() == '"') value = value.substr(1, value.size() - 2);

        if (name == "br") {
            m_result.characters.push_back(U'\n');
        } else if (name == "color") {
            const std::optional<Color> color = Color::Parse(value);
            if (!color) return false;
            m_colors.push_back(*color);
        } else if (name == "size") {
            const std::optional<float> scale = ReadScale(value);
            if (!scale) return false;
            m_scales.push_back(*scale);
        } else if (name == "/color" && !m_colors.empty()) {
            m_colors.pop_back();
        } else if (name == "/size" && !m_scales.empty()) {
            m_scales.pop_back();
        } else if (name == "sprite" && m_style.sprites) {
            const Sprite* sprite = (*m_style.sprites)(value);
            if (!sprite) return false;
            StartSpan(sprite);
            m_result.characters.push_back(placeOfSprite);
        } else {
            return false;
        }
        StartSpan(nullptr);
        return true;
    }

    std::optional<float> ReadScale(std::string_view value) const {
        float number = 0;
        const auto [rest, error] = std::from_chars(value.data(), value.data() + value.size(), number);
        if (error != std::errc{} || !(number > 0) || number > 10000) return std::nullopt;
        if (std::string_view(rest, value.data() + value.size()) == "%") return number / 100;
        return rest == value.data() + value.size() ? std::optional(number / m_style.size) : std::nullopt;
    }

    void StartSpan(const Sprite* sprite) {
        if (m_result.spans.back().start < m_result.characters.size()) m_result.spans.emplace_back();
        m_result.spans.back() = {.start = m_result.characters.size(),
                                 .color = m_colors.empty() ? std::nullopt : std::optional(m_colors.back()),
                                 .scale = m_scales.empty() ? 1 : m_scales.back(),
                                 .sprite = sprite};
    }

    const TextStyle& m_style;
    MarkedText m_result;
    std::vector<Color> m_colors;
    std::vector<float> m_scales;
};

}

MarkedText ReadMarkup(std::string_view text, const TextStyle& style) { return MarkupReader(style).Read(text); }

}
