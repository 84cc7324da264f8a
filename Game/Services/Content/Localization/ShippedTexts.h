#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace Game::Services::Localization {

// `folder` is "En", "De" and so on.
std::map<std::string, std::string, std::less<>> ReadShippedTexts(std::string_view folder);

// The codes of all languages that have texts, for example "de".
std::vector<std::string> ShippedLocales();

// All texts for a locale such as "de". Texts without a translation are in English.
std::map<std::string, std::string, std::less<>> ShippedTextsFor(std::string_view localeCode);

}
