#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Events/Signal.h"

namespace Engine {

// The texts of the interface in the player's language, by key: "Settings/Language". Labels that show the text of a key
// are updated when the language changes.
class Texts {
public:
    using Table = std::map<std::string, std::string, std::less<>>;

    void SetLanguage(std::string locale, Table table);
    Signal<> changed;

    // Code of the language, such as "de". Empty until there are texts.
    const std::string& Locale() const { return m_locale; }
    bool Has(std::string_view key) const { return m_table.contains(key); }
    // If the key has no text, returns the key itself, so that the missing text is noticed.
    std::string Get(std::string_view key, const std::vector<std::string>& values = {}) const;

private:
    std::string m_locale;
    Table m_table;
};

// "{0}" is the first value. "{0|card|cards}" is the first word if the value is 1, otherwise the second word. "{0:D2}"
// is the value with at least two digits. Placeholders that are invalid or have no value stay as they are.
std::string FillIn(std::string_view text, const std::vector<std::string>& values);

}
