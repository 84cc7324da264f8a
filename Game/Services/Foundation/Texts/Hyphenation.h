#pragma once

#include <string>
#include <string_view>

namespace Game::Services::Texts {

// Prepares the text of a card. The text marks its possible line breaks: <br> within a word, <nl> between two words.
// `Broken` breaks the text there and adds hyphens within words. In the result, each line break is a <br>. `One` puts
// the text on one line.
enum class CardLines { Broken, One };
std::string Hyphenate(std::string_view text, CardLines lines);

}
