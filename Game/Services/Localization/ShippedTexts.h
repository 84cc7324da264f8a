#pragma once

#include <map>
#include <string>
#include <string_view>

namespace Game::Services::Localization {

// The texts of one language as they stand in Assets/Texts, by their keys. `folder` is "En", "De", ...
std::map<std::string, std::string, std::less<>> ReadShippedTexts(std::string_view folder);

}
