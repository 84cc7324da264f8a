#pragma once

#include <string>
#include <string_view>

// Codes of languages, for example "en" and "pt-BR". They are case-insensitive.
namespace Game::Services::Localization::LocaleCodes {

inline constexpr std::string_view DefaultCode = "en";

// Returns the two letters for the language of a code, for example "pt" for "pt-BR". Returns English if the language part
// does not have two letters.
std::string ToIso639Set1(std::string_view localeCode);

// Returns the code for the language of a device, or English if the language is unknown. `language` is its English name,
// for example "German".
std::string_view OfDeviceLanguage(std::string_view language);

}
