#pragma once

#include <string>
#include <string_view>

// Languages go by codes such as "en" and "pt-BR", in letters of any size.
namespace Game::Services::Localization::LocaleCodes {

inline constexpr std::string_view DefaultCode = "en";

// The two letters of a code's language: "pt" for "pt-BR". English if it has none of two letters.
std::string ToIso639Set1(std::string_view localeCode);

// The code for the language of a device, by its English name.
std::string_view OfDeviceLanguage(std::string_view language);

}
