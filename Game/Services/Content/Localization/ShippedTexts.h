#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace Game::Services::Localization {

// The texts of one language as they stand in Assets/Texts, by their keys. `folder` is "En", "De", ...
std::map<std::string, std::string, std::less<>> ReadShippedTexts(std::string_view folder);

// The codes of the languages that have texts, such as "de".
std::vector<std::string> ShippedLocales();

// All texts for a locale such as "de". What has not been translated is there in English.
std::map<std::string, std::string, std::less<>> ShippedTextsFor(std::string_view localeCode);

}
