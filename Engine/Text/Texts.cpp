#include "Engine/Text/Texts.h"

#include <charconv>

namespace Engine {

namespace {

bool AppendPlaceholder(std::string_view betweenBraces, const std::vector<std::string>& values, std::string& filled) {
    size_t index = 0;
    const auto [end, error] = std::from_chars(betweenBraces.data(), betweenBraces.data() + betweenBraces.size(), index);
    if (error != std::errc() || index >= values.size()) return false;
    const std::string& value = values[index];
    const std::string_view rest = betweenBraces.substr(static_cast<size_t>(end - betweenBraces.data()));
    if (rest.empty()) {
        filled += value;
    } else if (rest[0] == '|') {
        const size_t second = rest.find('|', 1);
        if (second == std::string_view::npos) return false;
        filled += value == "1" ? rest.substr(1, second - 1) : rest.substr(second + 1);
    } else if (rest.size() == 3 && rest.starts_with(":D") && rest[2] >= '1' && rest[2] <= '9') {
        const auto digits = static_cast<size_t>(rest[2] - '0');
        if (value.size() < digits) filled.append(digits - value.size(), '0');
        filled += value;
    } else {
        return false;
    }
    return true;
}

}

std::string FillIn(std::string_view text, const std::vector<std::string>& values) {
    std::string filled;
    while (!text.empty()) {
        const size_t open = text.find('{');
        const size_t close = open == std::string_view::npos ? open : text.find('}', open);
        filled += text.substr(0, open);
        if (close == std::string_view::npos) {
            if (open != std::string_view::npos) filled += text.substr(open);
            break;
        }
        if (!AppendPlaceholder(text.substr(open + 1, close - open - 1), values, filled)) {
            filled += text.substr(open, close - open + 1);
        }
        text.remove_prefix(close + 1);
    }
    return filled;
}

void Texts::SetLanguage(std::string locale, Table table) {
    m_locale = std::move(locale);
    m_table = std::move(table);
    changed.Fire();
}

std::string Texts::Get(std::string_view key, const std::vector<std::string>& values) const {
    const auto found = m_table.find(key);
    return found == m_table.end() ? std::string(key) : FillIn(found->second, values);
}

}
