#pragma once

#include <string>
#include <string_view>

namespace Game::Services::Texts {

// The text in capital letters, in every script that has them.
std::string ToCapitals(std::string_view text);

}
