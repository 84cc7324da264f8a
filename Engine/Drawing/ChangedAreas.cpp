#include "Engine/Drawing/ChangedAreas.h"

#include "Engine/Drawing/Texture.h"

#include <algorithm>
#include <bit>
#include <cstring>

namespace Engine::Drawing {

namespace {

// Larger squares redraw more unchanged pixels; smaller squares save hardly anything.
constexpr int squareSize = 32;

// Cost of one more area, as the number of pixels that could be drawn in the same time.
constexpr int areaCost = 16 * squareSize * squareSize;

std::uint64_t Mix(std::uint64_t hash, std::uint64_t more) { return std::rotl((hash ^ more) * 0x9E3779B97F4A7C15, 29); }

std::uint64_t Mix(std::uint64_t hash, const PixelRect& rect) {
    const auto pair = [](int a, int b) {
        return std::uint64_t{std::bit_cast<std::uint32_t>(a)} << 32 | std::bit_cast<std::uint32_t>(b);
    };
    return Mix(Mix(hash, pair(rect.x, rect.y)), pair(rect.width, rect.height));
}

// The clip is included through `bounds`, which are already clipped.
std::uint64_t HashOf(const DrawList& list, const Shape& shape) {
    static_assert(sizeof(Vertex) == 28, "Vertex must have no padding, because its bytes are hashed");
    std::uint64_t hash = Mix(shape.texture ? shape.texture->Version() : 0, shape.bounds);
    if (shape.table) hash = Mix(hash, shape.table->Version());
    hash = Mix(hash, static_cast<std::uint64_t>(shape.masking.action) << 8 | shape.masking.level);
    for (const Vertex& corner : list.VerticesOf(shape)) {
        std::uint64_t words[4] = {};
        std::memcpy(words, &corner, sizeof corner);
        for (const std::uint64_t word : words) hash = Mix(hash, word);
    }
    // The vertices of a mesh can form different triangles, so its indices are hashed, too.
    if (!shape.isMesh) return hash;
    const auto indices = list.IndicesOf(shape);
    const auto corner = [&](std::size_t i) { return std::uint64_t{indices[i]} - shape.firstVertex; };
    for (std::size_t i = 0; i + 2 < indices.size(); i += 3) {
        hash = Mix(hash, corner(i) | corner(i + 1) << 16 | corner(i + 2) << 32);
    }
    return hash;
}

}

std::span<const PixelRect> ChangedAreas::Find(const DrawList& list, int width, int height, Color background) {
    m_columns = (width + squareSize - 1) / squareSize;
    m_rows = (height + squareSize - 1) / squareSize;
    const PixelRect window{0, 0, width, height};
    m_squares.assign(static_cast<std::size_t>(m_columns * m_rows), Mix(background.Premultiplied(), window));
    HashSquares(list, window);

    m_areas.clear();
    const bool isFirst = m_last.size() != m_squares.size();
    const auto hasChanged = [&](int column, int row) {
        const auto square = static_cast<std::size_t>(row * m_columns + column);
        return isFirst || m_squares[square] != m_last[square];
    };
    for (int row = 0; row < m_rows; ++row) {
        for (int column = 0; column < m_columns; ++column) {
            const int first = column;
            while (column < m_columns && hasChanged(column, row)) ++column;
            if (column == first) continue;
            const PixelRect run{first * squareSize, row * squareSize, (column - first) * squareSize, squareSize};
            Add(run.Intersect(window));
        }
    }
    m_last.swap(m_squares);
    return m_areas;
}

void ChangedAreas::HashSquares(const DrawList& list, const PixelRect& window) {
    for (const Shape& shape : list.Shapes()) {
        const PixelRect& bounds = shape.bounds;
        if (bounds.IsEmpty() || shape.isCovered) continue;
        const std::uint64_t hash = HashOf(list, shape);
        const bool covers = !shape.cover.IsEmpty();
        const int right = std::min(m_columns - 1, (bounds.x + bounds.width - 1) / squareSize);
        const int top = std::min(m_rows - 1, (bounds.y + bounds.height - 1) / squareSize);
        for (int row = bounds.y / squareSize; row <= top; ++row) {
            for (int column = bounds.x / squareSize; column <= right; ++column) {
                auto& square = m_squares[static_cast<std::size_t>(row * m_columns + column)];
                // A shape that covers the whole square replaces the square's hash, because changes behind it are
                // invisible.
                const PixelRect place{column * squareSize, row * squareSize, squareSize, squareSize};
                square = Mix(covers && shape.cover.Contains(place.Intersect(window)) ? 0 : square, hash);
            }
        }
    }
}

void ChangedAreas::Add(const PixelRect& area) {
    PixelRect joined = area;
    for (std::size_t i = 0; i < m_areas.size();) {
        const PixelRect both = joined.Unite(m_areas[i]);
        if (both.Size() > joined.Size() + m_areas[i].Size() + areaCost) {
            ++i;
            continue;
        }
        // Start again from the first area: the larger rectangle may now be worth merging with areas that were too far
        // away.
        joined = both;
        m_areas.erase(m_areas.begin() + static_cast<std::ptrdiff_t>(i));
        i = 0;
    }
    m_areas.push_back(joined);
}

}
