#pragma once

#include "Engine/Drawing/Font.h"

#include <map>

namespace Engine::Drawing {

// Fonts are never unloaded, because texts refer to them.
class Fonts {
public:
    Fonts();
    ~Fonts();

    // Throws std::runtime_error if the file can't be read. `thickening` makes strokes bolder, as a fraction of the font
    // size.
    Font& Load(const std::filesystem::path& file, float thickening = 0);

private:
    std::unique_ptr<GlyphPages> m_pages;
    std::map<std::pair<std::filesystem::path, float>, std::unique_ptr<Font>> m_fonts;
};

}
