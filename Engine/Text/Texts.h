#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Events/Signal.h"

namespace Engine {

// The words of the interface in the language that the player reads, by their keys: "Settings/Language". A label that was
// given a key follows when the language changes.
class Texts {
public:
    using Table = std::map<std::string, std::string, std::less<>>;

    // From now on the words are these, in the language of a code such as "de".
    void Speak(std::string locale, Table table);
    // Fired then.
    Signal<> changed;

    // Empty as long as there are no words.
    const std::string& Locale() const { return m_locale; }
    bool Has(std::string_view key) const { return m_table.contains(key); }
    // The text of a key, with its values filled in; the key itself if there is none, so that it is seen.
    std::string Say(std::string_view key, const std::vector<std::string>& values = {}) const;

private:
    std::string m_locale;
    Table m_table;
};

// Fills values into a text: "{0}" is the first one. "{0|card|cards}" is the first word where the value is 1 and the second
// one everywhere else, and "{0:D2}" has at least two digits. What names no value stays as it is.
std::string FillIn(std::string_view text, const std::vector<std::string>& values);

}
