#pragma once

#include "Engine/Math/Rect.h"

#include <array>
#include <cstdint>
#include <span>
#include <vector>

namespace Engine::Drawing {

class Texture;

struct Vertex {
    Vector2 position;
    // Texture coordinates. For a box, which has no texture: the horizontal and vertical distance from its middle part,
    // divided by the radius of its corners.
    Vector2 uv;
    std::uint32_t color = 0;
    union {
        // For letters and boxes: how steeply the alpha rises at their edge.
        float sharpness = 1;
        // For textures with a colour table: row in that table, counted from the top.
        float row;
    };
    // 1 for a soft edge, as shadows have. 0 for a sharp one.
    float softness = 0;
};

// The origin is the window's lower left corner.
struct PixelRect {
    int x = 0;
    int y = 0;
    int width = 0;
    int height = 0;

    bool operator==(const PixelRect&) const = default;
    bool IsEmpty() const { return width <= 0 || height <= 0; }
    bool Contains(const PixelRect& other) const { return Intersect(other) == other; }
    int Size() const { return width * height; }
    PixelRect Intersect(const PixelRect& other) const;
    PixelRect Unite(const PixelRect& other) const;
};

// How a shape uses the stencil buffer, which holds a level for each pixel. The shape affects only pixels whose level is
// `level`: it is drawn there, or it raises or lowers their level by one. Each mask raises the level of the pixels that
// it shows. So a shape within two nested masks is drawn at level 2.
struct Masking {
    enum class Action : std::uint8_t { Show, Raise, Lower };

    Action action = Action::Show;
    std::uint8_t level = 0;

    bool operator==(const Masking&) const = default;
};

struct Shape {
    const Texture* texture = nullptr;
    // Colour table, or null.
    const Texture* table = nullptr;
    PixelRect clip;
    Masking masking;
    std::size_t firstVertex = 0;
    std::size_t vertexCount = 0;
    std::size_t firstIndex = 0;
    std::size_t indexCount = 0;
    // The pixels that the shape may change: its bounding box, clipped.
    PixelRect bounds;
    // A part of the shape that is known to be opaque.
    PixelRect cover;
    bool isCovered = false;
    bool isMesh = false;
    bool skipsMipmaps = false;

    bool CanBatchWith(const Shape& other) const {
        return texture == other.texture && table == other.table && clip == other.clip && masking == other.masking &&
               skipsMipmaps == other.skipsMipmaps;
    }
};

// All shapes of a frame, from back to front.
class DrawList {
public:
    void Clear();

    // Clip and masking of all shapes that are added from now on.
    void SetClip(const PixelRect& clip) { m_clip = clip; }
    void SetMasking(Masking masking) { m_masking = masking; }
    const PixelRect& Clip() const { return m_clip; }

    // Adds quads with one texture (or null) and returns their vertices, which the caller fills in. Each quad has four:
    // lower left, lower right, upper left, upper right.
    std::span<Vertex> AddQuads(const Texture* texture, std::size_t count);

    // Like AddQuads, but the caller also chooses the triangles. `indices` are relative to the first of the returned
    // vertices. Only for boxes and for Painter::DrawSector. ChangedAreas doesn't compare the indices of these shapes,
    // because the same vertices always form the same triangles.
    std::span<Vertex> AddTriangles(const Texture* texture, std::size_t vertexCount, std::span<const std::uint16_t> indices);

    // Like AddTriangles, but for any shape.
    std::span<Vertex> AddMesh(const Texture* texture, const Texture* table, std::size_t vertexCount,
                              std::span<const std::uint16_t> indices);

    // Calculates which pixels each shape changes and covers, and removes hidden parts of shapes. Call this after all
    // vertices have been filled in.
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
    bool SkipsMipmaps(const Shape& shape) const;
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
