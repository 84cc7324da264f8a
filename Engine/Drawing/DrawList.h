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
    // Of its texture. Without one it leads from the middle of a round corner to its edge at length 1.
    Vector2 uv;
    std::uint32_t color = 0;
    union {
        // Of letters and round corners, which are given by distances from their edge: how steeply it rises there.
        float sharpness = 1;
        // Of a picture that has its colours from a table: the row of it, counted from the top.
        float row;
    };
    // 1 if an edge rises gently, as that of a shadow.
    float softness = 0;
};

// Whole pixels of the window, from its lower left corner.
struct PixelRect {
    int x = 0;
    int y = 0;
    int width = 0;
    int height = 0;

    bool operator==(const PixelRect&) const = default;
    bool IsEmpty() const { return width <= 0 || height <= 0; }
    bool Contains(const PixelRect& other) const { return Intersect(other) == other; }
    int Size() const { return width * height; }
    // What both have in common, and the smallest rectangle around both.
    PixelRect Intersect(const PixelRect& other) const;
    PixelRect Around(const PixelRect& other) const;
};

// How a shape meets the mask, which holds a level for each pixel: it touches only pixels of its own level, and shows there
// or moves them one level up or down.
struct Masking {
    enum class Action : std::uint8_t { Show, Raise, Lower };

    Action action = Action::Show;
    std::uint8_t level = 0;

    bool operator==(const Masking&) const = default;
};

// Triangles that were added together.
struct Shape {
    const Texture* texture = nullptr;
    // Colours in place of the texture's own, whose red says how far along a row of this table they lie.
    const Texture* table = nullptr;
    PixelRect clip;
    Masking masking;
    std::size_t firstVertex = 0;
    std::size_t vertexCount = 0;
    std::size_t firstIndex = 0;
    std::size_t indexCount = 0;
    // What it may change: the part of the window that it covers, as far as its clip lets it.
    PixelRect bounds;
    // The part of it behind which nothing can be seen.
    PixelRect cover;
    // Whether it lies all behind such a part of another one.
    bool isCovered = false;
    // Whether it has any form. Of others one can tell from their corners what they cover.
    bool isMesh = false;
    // Whether it is a large picture whose pixels are all drawn at least as large as they are.
    bool isEnlarged = false;

    // Whether both can go to the card in one call.
    bool GoesWith(const Shape& other) const {
        return texture == other.texture && table == other.table && clip == other.clip && masking == other.masking &&
               isEnlarged == other.isEnlarged;
    }
};

// A frame as the graphics card will get it: all shapes from the back to the front. What is seen depends on this list and
// the pixels of its textures alone. Keeps its memory from frame to frame.
class DrawList {
public:
    void Clear();

    // Shapes that follow are cut to this and meet the mask like this.
    void SetClip(const PixelRect& clip) { m_clip = clip; }
    void SetMasking(Masking masking) { m_masking = masking; }
    const PixelRect& Clip() const { return m_clip; }

    // Makes room for quads of one texture (or none) and returns their corners to be filled in, four each: lower left,
    // lower right, upper left, upper right.
    std::span<Vertex> AddQuads(const Texture* texture, std::size_t count);

    // The same for any triangles; the indices count from the first of these vertices.
    std::span<Vertex> AddTriangles(const Texture* texture, std::size_t vertexCount, std::span<const std::uint16_t> indices);

    // The same for a mesh, which may have a table of colours.
    std::span<Vertex> AddMesh(const Texture* texture, const Texture* table, std::size_t vertexCount,
                              std::span<const std::uint16_t> indices);

    // Finds what all shapes touch and cover. Call once their corners are filled in.
    void Measure();

    std::span<const Shape> Shapes() const { return m_shapes; }
    std::span<const Vertex> Vertices() const { return m_vertices; }
    std::span<const Vertex> VerticesOf(const Shape& shape) const {
        return Vertices().subspan(shape.firstVertex, shape.vertexCount);
    }
    std::span<const std::uint32_t> IndicesOf(const Shape& shape) const {
        return std::span(m_indices).subspan(shape.firstIndex, shape.indexCount);
    }

private:
    PixelRect CoverOf(const Shape& shape) const;
    static PixelRect CoverOf(const Shape& shape, const std::array<const Vertex*, 4>& quad);
    bool IsEnlarged(const Shape& shape) const;
    void CutOut(Shape& shape);
    std::span<Vertex> AddShape(const Texture* texture, std::size_t vertexCount, std::size_t indexCount);
    void AddQuadIndices(std::uint32_t firstVertex);

    std::vector<Shape> m_shapes;
    std::vector<PixelRect> m_covers;
    std::vector<Vertex> m_vertices;
    std::vector<std::uint32_t> m_indices;
    PixelRect m_clip;
    Masking m_masking;
};

}
