#pragma once

#include <cstdint>
#include <string>

namespace Game::Services::Texts {

// 1234567 as "1 234 567", with spaces at which no line breaks.
std::string ToGroupedString(int64_t value);

}
