#pragma once

#include <cstdint>
#include <filesystem>
#include <span>
#include <vector>

namespace Engine::Drawing {

// Coverage has one byte per pixel. It is used for the distance fields of glyphs.
enum class PixelFormat { Rgba, Coverage };

// Rows run from the top to the bottom; colours are premultiplied with their alpha.
class Image {
public:
    Image() = default;

    Image(int width, int height, PixelFormat format = PixelFormat::Rgba);

    int Width() const { return m_width; }
    int Height() const { return m_height; }
    PixelFormat Format() const { return m_format; }
    int BytesPerPixel() const { return m_format == PixelFormat::Rgba ? 4 : 1; }
    bool IsEmpty() const { return m_pixels.empty(); }

    std::span<std::uint8_t> Pixels() { return m_pixels; }
    std::span<const std::uint8_t> Pixels() const { return m_pixels; }
    std::uint8_t* At(int x, int y) { return m_pixels.data() + Offset(x, y); }
    const std::uint8_t* At(int x, int y) const { return m_pixels.data() + Offset(x, y); }

    // Throws std::runtime_error if the file can't be written.
    void WritePng(const std::filesystem::path& file) const;

private:
    std::size_t Offset(int x, int y) const {
        return (static_cast<std::size_t>(y) * static_cast<std::size_t>(m_width) + static_cast<std::size_t>(x)) *
               static_cast<std::size_t>(BytesPerPixel());
    }

    int m_width = 0;
    int m_height = 0;
    PixelFormat m_format = PixelFormat::Rgba;
    std::vector<std::uint8_t> m_pixels;
};

}
