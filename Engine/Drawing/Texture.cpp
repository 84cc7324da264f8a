#include "Engine/Drawing/Texture.h"

#include "Engine/Drawing/TextureStore.h"

#include <algorithm>
#include <bit>
#include <cassert>

#include <GLES3/gl3.h>

namespace Engine::Drawing {

Texture::Texture(Image image, Mipmaps mipmaps)
    : m_width(image.Width()), m_height(image.Height()), m_format(image.Format()), m_mipmaps(mipmaps) {
    m_waiting.push_back({0, 0, std::move(image)});
}

Texture::~Texture() {
    if (const auto abandoned = m_abandoned.lock()) abandoned->push_back(m_id);
}

void Texture::Change(int x, int y, const Image& part) {
    assert(part.Format() == m_format && x >= 0 && y >= 0 && x + part.Width() <= m_width && y + part.Height() <= m_height);
    if (!part.IsEmpty()) m_waiting.push_back({x, y, part});
}

unsigned TextureStore::Send(const Texture& texture) {
    if (texture.m_waiting.empty()) return texture.m_id;

    const bool isRgba = texture.m_format == PixelFormat::Rgba;
    const GLenum format = isRgba ? GL_RGBA : GL_RED;
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    if (texture.m_id == 0) {
        glGenTextures(1, &texture.m_id);
        texture.m_abandoned = m_abandoned;
        glBindTexture(GL_TEXTURE_2D, texture.m_id);
        const bool hasMipmaps = texture.m_mipmaps == Mipmaps::Yes;
        // Three halvings are as far as the transparent space between the sprites of a page reaches.
        const auto larger = static_cast<unsigned>(std::max(texture.m_width, texture.m_height));
        const int levels = hasMipmaps ? std::min(4, static_cast<int>(std::bit_width(larger))) : 1;
        glTexStorage2D(GL_TEXTURE_2D, levels, isRgba ? GL_RGBA8 : GL_R8, texture.m_width, texture.m_height);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, hasMipmaps ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
        if (!isRgba) {
            // Coverage reads as premultiplied white, so that the shader needs to know no formats.
            for (const GLenum channel : {GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A}) {
                glTexParameteri(GL_TEXTURE_2D, channel, GL_RED);
            }
        }
    } else {
        assert(texture.m_abandoned.lock() == m_abandoned && "a texture belongs to one window");
        glBindTexture(GL_TEXTURE_2D, texture.m_id);
    }
    for (const auto& [x, y, image] : texture.m_waiting) {
        glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, image.Width(), image.Height(), format, GL_UNSIGNED_BYTE,
                        image.Pixels().data());
    }
    texture.m_waiting.clear();
    texture.m_waiting.shrink_to_fit();
    if (texture.m_mipmaps == Mipmaps::Yes) glGenerateMipmap(GL_TEXTURE_2D);
    return texture.m_id;
}

void TextureStore::FreeAbandoned() {
    if (m_abandoned->empty()) return;
    glDeleteTextures(static_cast<GLsizei>(m_abandoned->size()), m_abandoned->data());
    m_abandoned->clear();
}

}
