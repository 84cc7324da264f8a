#pragma once

#include <string>
#include <string_view>

namespace Game::Services::Texts {

// The text of a card says where it may break: <br> inside a word, <nl> between two words. On a narrow place it is broken
// there, with a hyphen inside words; on a wide one it stands on one line.
enum class CardLines { Broken, One };
std::string Hyphenate(std::string_view text, CardLines lines);

}
