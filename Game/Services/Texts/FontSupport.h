#pragma once

#include "Engine/Drawing/Font.h"

namespace Game::Services::Texts {

// Whether the font itself has every letter: prices come from the store in whatever writing it likes.
inline bool IsStringSupportedByFont(std::string_view text, const Engine::Drawing::Font& font) { return font.Has(text); }

}
