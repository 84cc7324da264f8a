#include "Engine/Drawing/Texture.h"

#include "Engine/Drawing/TextureStore.h"

#include <algorithm>
#include <atomic>
#include <bit>
#include <cassert>
#include <chrono>
#include <cstring>
#include <iterator>
#include <limits>

#include <GLES3/gl3.h>

namespace Engine::Drawing {

static std::uint64_t NewVersion() {
    static std::atomic<std::uint64_t> last = 0;
    return ++last;
}

static constexpr int opaqueSquareSize = 8;

static std::vector<std::uint32_t> CountOpaque(const Image& image) {
    const int columns = image.Width() / opaqueSquareSize, rows = image.Height() / opaqueSquareSize;
    std::vector<std::uint32_t> counts(static_cast<std::size_t>((columns + 1) * (rows + 1)));
    std::vector<std::uint32_t> common(static_cast<std::size_t>(columns));
    for (int row = 0; row < rows; ++row) {
        std::ranges::fill(common, ~0u);
        for (int y = row * opaqueSquareSize; y < (row + 1) * opaqueSquareSize; ++y) {
            const std::uint8_t* pixels = image.At(0, y);
            for (std::uint32_t& square : common) {
                std::uint32_t both[opaqueSquareSize];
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
    m_waiting.push_back({0, 0, 0, std::move(image)});
}

Texture::Texture(int width, int height, std::function<Image()> make, const ErrorReporter& errors)
    : m_width(width), m_height(height), m_format(PixelFormat::Rgba), m_mipmaps(Mipmaps::Yes), m_version(NewVersion()),
      m_errors(&errors), m_make(std::move(make)) {}

Texture::~Texture() {
    if (const auto abandoned = m_abandoned.lock()) abandoned->push_back(m_id);
}

void Texture::Change(int x, int y, const Image& part) {
    assert(part.Format() == m_format && x >= 0 && y >= 0 && x + part.Width() <= m_width && y + part.Height() <= m_height);
    if (part.IsEmpty()) return;
    m_waiting.push_back({0, x, y, part});
    m_version = NewVersion();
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

// With more than 4 levels, neighbouring sprites of an atlas page would mix, because there are only 4 free pixels around
// each sprite.
static int MipmapLevels(int width, int height) {
    return std::min(4, static_cast<int>(std::bit_width(static_cast<unsigned>(std::max(width, height)))));
}

// Creates the mipmaps on the CPU. If the graphics card creates them, the driver may have to compile a shader first.
// That takes longer than the CPU needs for all textures on a screen.
std::vector<Texture::Part> Texture::WithSmallerCopies(Image image) {
    std::vector<Part> parts;
    const int levels = std::min(image.Width(), image.Height()) < 8 ? 1 : MipmapLevels(image.Width(), image.Height());
    parts.push_back({0, 0, 0, std::move(image)});
    while (std::ssize(parts) < levels) {
        Image smaller = Halved(parts.back().image);
        parts.push_back({static_cast<int>(parts.size()), 0, 0, std::move(smaller)});
    }
    return parts;
}

Texture::Made Texture::MakeOnAnyThread(const std::function<Image()>& make) {
    Image image = make();
    auto opaque = CountOpaque(image);
    return {WithSmallerCopies(std::move(image)), std::move(opaque)};
}

bool Texture::MakeInBackground() const {
    // Pictures up to this size are created in a fraction of a millisecond, so they aren't worth a thread.
    constexpr int small = 256 * 256;
    if (m_width * m_height <= small) Make();
    if (m_make) m_making = std::async(std::launch::async, &MakeOnAnyThread, std::exchange(m_make, nullptr));
    if (m_making.valid() && m_making.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return false;
    Make();
    return true;
}

void Texture::Make() const {
    if (m_make) m_making = std::async(std::launch::deferred, &MakeOnAnyThread, std::exchange(m_make, nullptr));
    if (!m_making.valid()) return;
    Made made;
    try {
        made = m_making.get();
    } catch (...) {
        m_errors->Report(std::current_exception());
        made.parts = WithSmallerCopies(Image(m_width, m_height));
    }
    const Image& whole = made.parts.front().image;
    assert(whole.Width() == m_width && whole.Height() == m_height && whole.Format() == m_format);
    m_opaque = std::move(made.opaque);
    std::ranges::move(m_waiting, std::back_inserter(made.parts));
    m_waiting = std::move(made.parts);
}

bool Texture::IsOpaque(Vector2 from, Vector2 to) const {
    Make();
    if (m_opaque.empty()) return false;
    const int columns = m_width / opaqueSquareSize + 1;
    const auto square = [](float part, int size) {
        return std::clamp(static_cast<int>(part * static_cast<float>(size)), 0, size - 1) / opaqueSquareSize;
    };
    const int left = square(std::min(from.x, to.x), m_width), right = square(std::max(from.x, to.x), m_width) + 1;
    const int top = square(std::min(from.y, to.y), m_height), bottom = square(std::max(from.y, to.y), m_height) + 1;
    if (right >= columns || bottom > m_height / opaqueSquareSize) return false;
    const auto until = [&](int x, int y) { return m_opaque[static_cast<std::size_t>(y * columns + x)]; };
    return until(right, bottom) - until(left, bottom) - until(right, top) + until(left, top) ==
           static_cast<std::uint32_t>((right - left) * (bottom - top));
}

void TextureStore::Bind(const Texture& texture) {
    texture.Make();
    BindWithoutUpload(texture);
    int rest = std::numeric_limits<int>::max();
    Upload(texture, rest);
}

bool TextureStore::Prepare(const Texture& texture, int& pixels) {
    if (!texture.MakeInBackground()) return false;
    BindWithoutUpload(texture);
    Upload(texture, pixels);
    return Has(texture);
}

void TextureStore::BindWithoutUpload(const Texture& texture) {
    if (texture.m_id != 0) {
        assert((texture.m_waiting.empty() || texture.m_abandoned.lock() == m_abandoned) &&
               "a texture belongs to one window");
        return glBindTexture(GL_TEXTURE_2D, texture.m_id);
    }
    glGenTextures(1, &texture.m_id);
    texture.m_abandoned = m_abandoned;
    glBindTexture(GL_TEXTURE_2D, texture.m_id);
    const bool hasMipmaps = texture.m_mipmaps == Mipmaps::Yes;
    glTexStorage2D(GL_TEXTURE_2D, hasMipmaps ? MipmapLevels(texture.m_width, texture.m_height) : 1,
                   texture.m_format == PixelFormat::Rgba ? GL_RGBA8 : GL_R8, texture.m_width, texture.m_height);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, hasMipmaps ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
}

void TextureStore::Upload(const Texture& texture, int& pixels) {
    auto& waiting = texture.m_waiting;
    if (waiting.empty()) return;
    const bool isRgba = texture.m_format == PixelFormat::Rgba;
    const Image& first = waiting.front().image;
    if (waiting.size() == 1 && isRgba && texture.m_mipmaps == Mipmaps::Yes && waiting.front().level == 0 &&
        first.Width() == texture.m_width && first.Height() == texture.m_height) {
        waiting = Texture::WithSmallerCopies(std::move(waiting.front().image));
    }
    // `waiting` holds the picture (level 0), then its mipmaps, then later changes of the picture. If the last part has
    // level 0, the mipmaps are missing or outdated, and the graphics card creates them.
    const bool hasOldCopies = texture.m_mipmaps == Mipmaps::Yes && waiting.back().level == 0;

    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    auto part = waiting.begin();
    for (; part != waiting.end() && pixels > 0; ++part) {
        const Image& image = part->image;
        const int rows = std::min(image.Height() - part->rowsOnCard, std::max(1, pixels / image.Width()));
        glTexSubImage2D(GL_TEXTURE_2D, part->level, part->x, part->y + part->rowsOnCard, image.Width(), rows,
                        isRgba ? GL_RGBA : GL_RED, GL_UNSIGNED_BYTE, image.At(0, part->rowsOnCard));
        pixels -= rows * image.Width();
        part->rowsOnCard += rows;
        if (part->rowsOnCard < image.Height()) break;
    }
    waiting.erase(waiting.begin(), part);
    if (!waiting.empty()) return;
    waiting.shrink_to_fit();
    if (hasOldCopies) glGenerateMipmap(GL_TEXTURE_2D);
}

void TextureStore::FreeDestroyedTextures() {
    if (m_abandoned->empty()) return;
    glDeleteTextures(static_cast<GLsizei>(m_abandoned->size()), m_abandoned->data());
    m_abandoned->clear();
}

}
