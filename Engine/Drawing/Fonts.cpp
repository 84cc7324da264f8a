#include "Engine/Drawing/Fonts.h"

#include "Engine/Drawing/GlyphPages.h"

namespace Engine::Drawing {

Fonts::Fonts() : m_pages(std::make_unique<GlyphPages>()) {}
Fonts::~Fonts() = default;

Font& Fonts::Load(const std::filesystem::path& file, float thickening) {
    std::unique_ptr<Font>& font = m_fonts[{file, thickening}];
    if (!font) font.reset(new Font(file, thickening, *m_pages));
    return *font;
}

}
