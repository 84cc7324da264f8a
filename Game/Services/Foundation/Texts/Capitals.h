#pragma once

#include <string>
#include <string_view>

namespace Game::Services::Texts {

// Supports Latin, Greek and Cyrillic letters.
std::string ToCapitals(std::string_view text);

}
