#include "Engine/Drawing/Fonts.h"

#include "Engine/Drawing/GlyphPages.h"

namespace Engine::Drawing {

Fonts::Fonts() : m_pages(std::make_unique<GlyphPages>()) {}
Fonts::~Fonts() = default;

Font& Fonts::Load(const std::filesystem::path& file, float thickening) {
    const auto known = m_fonts.find(file);
    if (known != m_fonts.end()) return *known->second;
    return *m_fonts.emplace(file, std::unique_ptr<Font>(new Font(file, thickening, *m_pages))).first->second;
}

} // namespace Engine::Drawing
