#pragma once

#include <cstdint>
#include <string>

namespace Game::Services::Texts {

// 1234567 becomes "1 234 567", with non-breaking spaces.
std::string ToGroupedString(int64_t value);

}
