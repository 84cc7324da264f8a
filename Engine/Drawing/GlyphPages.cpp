#include "Engine/Drawing/GlyphPages.h"

#include <algorithm>

namespace Engine::Drawing {

GlyphPages::Place GlyphPages::Add(const Image& picture) {
    if (m_x + picture.Width() > size) {
        m_x = 0;
        m_rowTop = m_rowBottom;
    }
    if (m_pages.empty() || m_rowTop + picture.Height() > size) {
        m_pages.push_back(std::make_unique<Texture>(Image(size, size, PixelFormat::Coverage), Mipmaps::No));
        m_x = m_rowTop = m_rowBottom = 0;
    }
    const Place place{m_pages.back().get(), m_x, m_rowTop};
    m_pages.back()->Change(place.x, place.y, picture);
    m_x += picture.Width();
    m_rowBottom = std::max(m_rowBottom, m_rowTop + picture.Height());
    return place;
}

}
