#pragma once

#include "Engine/Math/Rect.h"

#include <array>
#include <cstdint>
#include <span>
#include <vector>

namespace Engine::Drawing {

class Texture;

// What the graphics card gets for each corner of a shape.
struct Vertex {
    Vector2 position;
    Vector2 uv;
    std::uint32_t color = 0;
    // 1 for a picture. For a shape that is given by distances from its edge (letters, round corners): how steeply it
    // rises there.
    float sharpness = 1;
    // The place of its texture in the batch, or `noPage` for a shape that needs none: its uv then leads from the middle
    // of a round corner to its edge at length 1.
    std::uint8_t page = 0;
    std::uint8_t isSoft = 0;
    std::uint8_t unused[2] = {};

    static constexpr std::uint8_t noPage = 255;
};

// Whole pixels of the window, from its lower left corner.
struct PixelRect {
    int x = 0;
    int y = 0;
    int width = 0;
    int height = 0;

    bool operator==(const PixelRect&) const = default;
};

// How a batch meets the mask, which holds a level for each pixel: it touches only pixels of its own level, and shows
// there or moves them one level up or down.
struct Masking {
    enum class Action : std::uint8_t { Show, Raise, Lower };

    Action action = Action::Show;
    std::uint8_t level = 0;

    bool operator==(const Masking&) const = default;
};

// What goes to the card in one call: shapes that follow each other and share all of this.
struct Batch {
    static constexpr std::size_t maxPages = 4;

    std::array<const Texture*, maxPages> pages{};
    std::size_t pageCount = 0;
    PixelRect clip;
    Masking masking;
    std::size_t indexCount = 0;
};

// A frame as the graphics card will get it. Keeps its memory from frame to frame.
class DrawList {
public:
    void Clear();

    // Shapes that follow are cut to this and meet the mask like this.
    void SetClip(const PixelRect& clip) { m_clip = clip; }
    void SetMasking(Masking masking) { m_masking = masking; }
    const PixelRect& Clip() const { return m_clip; }

    // Makes room for quads of one texture (or none) and returns their corners to be filled in, four each: lower left,
    // lower right, upper left, upper right. Only `page` is set.
    std::span<Vertex> AddQuads(const Texture* texture, std::size_t count);

    // The same for any triangles; the indices count from the first of these vertices.
    std::span<Vertex> AddTriangles(const Texture* texture, std::size_t vertexCount, std::span<const std::uint16_t> indices);

    std::span<const Vertex> Vertices() const { return m_vertices; }
    std::span<const std::uint32_t> Indices() const { return m_indices; }
    std::span<const Batch> Batches() const { return m_batches; }

private:
    std::span<Vertex> AddVertices(const Texture* texture, std::size_t count, std::size_t indexCount);
    std::uint8_t PageFor(const Texture* texture);

    std::vector<Vertex> m_vertices;
    std::vector<std::uint32_t> m_indices;
    std::vector<Batch> m_batches;
    PixelRect m_clip;
    Masking m_masking;
};

}
