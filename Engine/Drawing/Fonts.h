#pragma once

#include "Engine/Drawing/Font.h"

#include <map>

namespace Engine::Drawing {

// All fonts of an application and the pictures of their letters. They stay until the end, as texts refer to them.
class Fonts {
public:
    Fonts();
    ~Fonts();

    // A font file, loaded when first asked for; throws std::runtime_error when it can't be read. `thickening` makes
    // strokes heavier by that part of the size, for a fallback that is lighter than the letters it stands among.
    Font& Load(const std::filesystem::path& file, float thickening = 0);

private:
    std::unique_ptr<GlyphPages> m_pages;
    std::map<std::pair<std::filesystem::path, float>, std::unique_ptr<Font>> m_fonts;
};

}
