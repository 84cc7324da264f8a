#pragma once

#include <map>
#include <string>
#include <string_view>

namespace Game::Services::Localization {

// The texts of one language as they stand in Assets/Texts, by their keys. `folder` is "En", "De", ...
std::map<std::string, std::string, std::less<>> ReadShippedTexts(std::string_view folder);

// All texts for a locale such as "de". What has not been translated is there in English.
std::map<std::string, std::string, std::less<>> ShippedTextsFor(std::string_view localeCode);

}
