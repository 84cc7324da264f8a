#include "Engine/Drawing/Texture.h"

#include "Engine/Drawing/TextureStore.h"

#include <algorithm>
#include <atomic>
#include <bit>
#include <cassert>
#include <cstring>

#include <GLES3/gl3.h>

namespace Engine::Drawing {

// Textures are made on any thread, and their versions are compared across all of them.
static std::uint64_t NewVersion() {
    static std::atomic<std::uint64_t> last = 0;
    return ++last;
}

// Opaque pixels are looked for in squares of this size.
static constexpr int squareSize = 8;

static std::vector<std::uint32_t> CountOpaque(const Image& image) {
    const int columns = image.Width() / squareSize, rows = image.Height() / squareSize;
    std::vector<std::uint32_t> counts(static_cast<std::size_t>((columns + 1) * (rows + 1)));
    std::vector<std::uint32_t> common(static_cast<std::size_t>(columns));
    for (int row = 0; row < rows; ++row) {
        std::ranges::fill(common, ~0u);
        for (int y = row * squareSize; y < (row + 1) * squareSize; ++y) {
            const std::uint8_t* pixels = image.At(0, y);
            for (std::uint32_t& square : common) {
                std::uint32_t both[squareSize];
                std::memcpy(both, pixels, sizeof both);
                for (const std::uint32_t pixel : both) square &= pixel;
                pixels += sizeof both;
            }
        }
        auto above = counts.begin() + row * (columns + 1), here = above + columns + 1;
        std::uint32_t inRow = 0;
        for (int column = 0; column < columns; ++column) {
            inRow += common[static_cast<std::size_t>(column)] >> 24 == 255;
            *++here = *++above + inRow;
        }
    }
    return counts;
}

Texture::Texture(Image image, Mipmaps mipmaps)
    : m_width(image.Width()), m_height(image.Height()), m_format(image.Format()), m_mipmaps(mipmaps),
      m_version(NewVersion()) {
    m_waiting.push_back({0, 0, std::move(image)});
}

Texture::Texture(int width, int height, std::function<Image()> make)
    : m_width(width), m_height(height), m_format(PixelFormat::Rgba), m_mipmaps(Mipmaps::Yes), m_version(NewVersion()),
      m_make(std::move(make)) {}

Texture::~Texture() {
    if (const auto abandoned = m_abandoned.lock()) abandoned->push_back(m_id);
}

void Texture::Change(int x, int y, const Image& part) {
    assert(part.Format() == m_format && x >= 0 && y >= 0 && x + part.Width() <= m_width && y + part.Height() <= m_height);
    if (part.IsEmpty()) return;
    m_waiting.push_back({x, y, part});
    m_version = NewVersion();
}

void Texture::Make() const {
    const auto make = std::exchange(m_make, nullptr);
    if (!make) return;
    Image image = make();
    assert(image.Width() == m_width && image.Height() == m_height && image.Format() == m_format);
    m_opaque = CountOpaque(image);
    m_waiting.insert(m_waiting.begin(), {0, 0, std::move(image)});
}

bool Texture::IsOpaque(Vector2 from, Vector2 to) const {
    Make();
    if (m_opaque.empty()) return false;
    const int columns = m_width / squareSize + 1;
    const auto square = [](float part, int size) {
        return std::clamp(static_cast<int>(part * static_cast<float>(size)), 0, size - 1) / squareSize;
    };
    const int left = square(std::min(from.x, to.x), m_width), right = square(std::max(from.x, to.x), m_width) + 1;
    const int top = square(std::min(from.y, to.y), m_height), bottom = square(std::max(from.y, to.y), m_height) + 1;
    if (right >= columns || bottom > m_height / squareSize) return false;
    const auto until = [&](int x, int y) { return m_opaque[static_cast<std::size_t>(y * columns + x)]; };
    return until(right, bottom) - until(left, bottom) - until(right, top) + until(left, top) ==
           static_cast<std::uint32_t>((right - left) * (bottom - top));
}

static Image Halved(const Image& image) {
    const int width = image.Width() / 2, height = image.Height() / 2;
    Image half(width, height);
    for (int y = 0; y < height; ++y) {
        const std::uint8_t *upper = image.At(0, 2 * y), *lower = image.At(0, 2 * y + 1);
        std::uint8_t* result = half.At(0, y);
        for (int x = 0; x < width; ++x, upper += 8, lower += 8, result += 4) {
            for (int i = 0; i < 4; ++i)
                result[i] = static_cast<std::uint8_t>((upper[i] + upper[i + 4] + lower[i] + lower[i + 4] + 2) / 4);
        }
    }
    return half;
}

void TextureStore::Bind(const Texture& texture) {
    texture.Make();
    if (texture.m_waiting.empty()) {
        glBindTexture(GL_TEXTURE_2D, texture.m_id);
        return;
    }

    // Three halvings are as far as the transparent space between the sprites of a page reaches.
    const auto larger = static_cast<unsigned>(std::max(texture.m_width, texture.m_height));
    const int levelCount = std::min(4, static_cast<int>(std::bit_width(larger)));
    const bool isRgba = texture.m_format == PixelFormat::Rgba;
    const GLenum format = isRgba ? GL_RGBA : GL_RED;
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    if (texture.m_id == 0) {
        glGenTextures(1, &texture.m_id);
        texture.m_abandoned = m_abandoned;
        glBindTexture(GL_TEXTURE_2D, texture.m_id);
        const bool hasMipmaps = texture.m_mipmaps == Mipmaps::Yes;
        glTexStorage2D(GL_TEXTURE_2D, hasMipmaps ? levelCount : 1, isRgba ? GL_RGBA8 : GL_R8, texture.m_width,
                       texture.m_height);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, hasMipmaps ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    } else {
        assert(texture.m_abandoned.lock() == m_abandoned && "a texture belongs to one window");
        glBindTexture(GL_TEXTURE_2D, texture.m_id);
    }
    const auto put = [&](int level, int x, int y, const Image& image) {
        glTexSubImage2D(GL_TEXTURE_2D, level, x, y, image.Width(), image.Height(), format, GL_UNSIGNED_BYTE,
                        image.Pixels().data());
    };
    for (const auto& [x, y, image] : texture.m_waiting) put(0, x, y, image);
    if (texture.m_mipmaps == Mipmaps::Yes) {
        const Image& whole = texture.m_waiting.front().image;
        const bool isWhole = whole.Width() == texture.m_width && whole.Height() == texture.m_height;
        if (isRgba && isWhole && texture.m_waiting.size() == 1 && std::min(whole.Width(), whole.Height()) >= 8) {
            // A driver may first compile a program for this, which takes longer than all pages of a screen do here.
            Image smaller = Halved(whole);
            for (int level = 1; level < levelCount; ++level) {
                put(level, 0, 0, smaller);
                smaller = Halved(smaller);
            }
        } else {
            glGenerateMipmap(GL_TEXTURE_2D);
        }
    }
    texture.m_waiting.clear();
    texture.m_waiting.shrink_to_fit();
}

void TextureStore::FreeAbandoned() {
    if (m_abandoned->empty()) return;
    glDeleteTextures(static_cast<GLsizei>(m_abandoned->size()), m_abandoned->data());
    m_abandoned->clear();
}

}
