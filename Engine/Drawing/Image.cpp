#include "Engine/Drawing/Image.h"

#include <fstream>
#include <stdexcept>
#include <string_view>

#include <zlib.h>

namespace Engine::Drawing {

namespace {

void AppendBigEndian(std::vector<std::uint8_t>& bytes, std::uint32_t value) {
    for (int shift = 24; shift >= 0; shift -= 8) bytes.push_back(static_cast<std::uint8_t>(value >> shift));
}

void AppendChunk(std::vector<std::uint8_t>& file, std::string_view type, std::span<const std::uint8_t> data) {
    AppendBigEndian(file, static_cast<std::uint32_t>(data.size()));
    const std::size_t start = file.size();
    file.insert(file.end(), type.begin(), type.end());
    file.insert(file.end(), data.begin(), data.end());
    AppendBigEndian(file, static_cast<std::uint32_t>(crc32(0, file.data() + start, static_cast<uInt>(file.size() - start))));
}

std::uint8_t Unmultiplied(int value, int alpha) {
    return alpha == 0 ? 0 : static_cast<std::uint8_t>(std::min(255, (value * 255 + alpha / 2) / alpha));
}

}

Image::Image(int width, int height, PixelFormat format) : m_width(width), m_height(height), m_format(format) {
    m_pixels.resize(Offset(0, height));
}

void Image::WritePng(const std::filesystem::path& file) const {
    const auto rowBytes = static_cast<std::size_t>(m_width * BytesPerPixel());
    std::vector<std::uint8_t> rows;
    rows.reserve((rowBytes + 1) * static_cast<std::size_t>(m_height));
    for (int y = 0; y < m_height; ++y) {
        // In a PNG file, each row starts with its filter type. 0 stores plain values, 2 stores the differences to the
        // row above. Differences compress better.
        rows.push_back(y == 0 ? 0 : 2);
        for (std::size_t i = 0; i < rowBytes; ++i) {
            const auto straight = [&](int row) {
                const std::uint8_t* pixels = At(0, row);
                return m_format == PixelFormat::Coverage || i % 4 == 3 ? pixels[i] : Unmultiplied(pixels[i], pixels[i | 3]);
            };
            rows.push_back(static_cast<std::uint8_t>(straight(y) - (y == 0 ? 0 : straight(y - 1))));
        }
    }
    uLongf packedSize = compressBound(static_cast<uLong>(rows.size()));
    std::vector<std::uint8_t> packed(packedSize);
    if (compress2(packed.data(), &packedSize, rows.data(), static_cast<uLong>(rows.size()), 3) != Z_OK) {
        throw std::runtime_error("PNG compression failed for " + file.string());
    }
    packed.resize(packedSize);

    std::vector<std::uint8_t> header;
    AppendBigEndian(header, static_cast<std::uint32_t>(m_width));
    AppendBigEndian(header, static_cast<std::uint32_t>(m_height));
    const std::uint8_t colourType = m_format == PixelFormat::Rgba ? 6 : 0;
    header.insert(header.end(), {8, colourType, 0, 0, 0});

    std::vector<std::uint8_t> png{0x89, 'P', 'N', 'G', '\r', '\n', 0x1A, '\n'};
    AppendChunk(png, "IHDR", header);
    AppendChunk(png, "IDAT", packed);
    AppendChunk(png, "IEND", {});

    std::ofstream out(file, std::ios::binary);
    out.write(reinterpret_cast<const char*>(png.data()), static_cast<std::streamsize>(png.size()));
    out.close();
    if (!out) throw std::runtime_error("cannot write " + file.string());
}

}
