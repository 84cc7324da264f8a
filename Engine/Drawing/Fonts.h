#pragma once

#include "Engine/Drawing/Font.h"

#include <map>

namespace Engine::Drawing {

// All fonts of an application and their glyph pictures. Fonts are never unloaded, because texts refer to them.
class Fonts {
public:
    Fonts();
    ~Fonts();

    // Returns the font of a file, which is loaded at the first call. Throws std::runtime_error if it can't be read.
    // `thickening` makes strokes bolder, as a fraction of the font size. It is meant for fallbacks that are lighter than
    // the main font.
    Font& Load(const std::filesystem::path& file, float thickening = 0);

private:
    std::unique_ptr<GlyphPages> m_pages;
    std::map<std::pair<std::filesystem::path, float>, std::unique_ptr<Font>> m_fonts;
};

}
