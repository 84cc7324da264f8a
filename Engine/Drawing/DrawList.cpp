#include "Engine/Drawing/DrawList.h"

#include "Engine/Drawing/Texture.h"

#include <algorithm>
#include <cmath>
#include <ranges>

namespace Engine::Drawing {

// For shapes with fewer pixels, CoverOf and CutOut do nothing, because they would cost more time than they save.
static constexpr int leastCover = 64 * 64;

// Pictures are often transparent near their edge. So CoverOf leaves out a strip of this width, in pixels, and checks
// only whether the rest of the picture is opaque.
static constexpr float coverEdge = 16;

// Like coverEdge, but for the middle part of a box. A pixel is filled if its centre is inside, but CoverOf counts only
// pixels that are completely inside. So this negative value adds half a pixel on each side. 1/256 allows for rounding
// errors.
static constexpr float boxEdge = -0.5f - 1.0f / 256;

// Minimum area, in pixels, of pictures that are drawn without mipmaps. For smaller ones, that would save too little
// time to be worth another draw call.
static constexpr int leastWithoutMipmaps = 200 * 200;

static bool IsUpright(const Vertex& low, const Vertex& lowRight, const Vertex& upperLeft, const Vertex& high) {
    return lowRight.position == Vector2{high.position.x, low.position.y} &&
           upperLeft.position == Vector2{low.position.x, high.position.y};
}

static Vector2 UvAt(Vector2 position, const Vertex& low, const Vertex& high) {
    const Vector2 size = high.position - low.position, way = position - low.position;
    return low.uv + (high.uv - low.uv) * Vector2{way.x / size.x, way.y / size.y};
}

PixelRect PixelRect::Intersect(const PixelRect& other) const {
    const int left = std::max(x, other.x), bottom = std::max(y, other.y);
    const int right = std::min(x + width, other.x + other.width), top = std::min(y + height, other.y + other.height);
    return {left, bottom, std::max(0, right - left), std::max(0, top - bottom)};
}

PixelRect PixelRect::Unite(const PixelRect& other) const {
    const int left = std::min(x, other.x), bottom = std::min(y, other.y);
    const int right = std::max(x + width, other.x + other.width), top = std::max(y + height, other.y + other.height);
    return {left, bottom, right - left, top - bottom};
}

void DrawList::Clear() {
    m_shapes.clear();
    m_vertices.clear();
    m_indices.clear();
    m_masking = {};
}

std::span<Vertex> DrawList::AddQuads(const Texture* texture, std::size_t count) {
    const auto first = static_cast<std::uint32_t>(m_vertices.size());
    const std::span<Vertex> added = AddShape(texture, count * 4, 0);
    for (std::uint32_t i = 0; i < count; ++i) AddQuadIndices(first + 4 * i);
    m_shapes.back().indexCount = count * 6;
    return added;
}

void DrawList::AddQuadIndices(std::uint32_t first) {
    m_indices.insert(m_indices.end(), {first, first + 1, first + 2, first + 2, first + 1, first + 3});
}

std::span<Vertex> DrawList::AddTriangles(const Texture* texture, std::size_t vertexCount,
                                         std::span<const std::uint16_t> indices) {
    const auto first = static_cast<std::uint32_t>(m_vertices.size());
    const std::span<Vertex> added = AddShape(texture, vertexCount, indices.size());
    std::transform(indices.begin(), indices.end(), m_indices.end() - static_cast<std::ptrdiff_t>(indices.size()),
                   [&](std::uint16_t index) { return first + index; });
    return added;
}

std::span<Vertex> DrawList::AddMesh(const Texture* texture, const Texture* table, std::size_t vertexCount,
                                    std::span<const std::uint16_t> indices) {
    const std::span<Vertex> added = AddTriangles(texture, vertexCount, indices);
    m_shapes.back().table = table;
    m_shapes.back().isMesh = true;
    return added;
}

std::span<Vertex> DrawList::AddShape(const Texture* texture, std::size_t vertexCount, std::size_t indexCount) {
    m_shapes.push_back({.texture = texture,
                        .clip = m_clip,
                        .masking = m_masking,
                        .firstVertex = m_vertices.size(),
                        .vertexCount = vertexCount,
                        .firstIndex = m_indices.size(),
                        .indexCount = indexCount});
    m_indices.resize(m_indices.size() + indexCount);
    m_vertices.resize(m_vertices.size() + vertexCount);
    return std::span(m_vertices).last(vertexCount);
}

// Goes from front to back and skips covered shapes early, because CoverOf may have to load the picture of a shape.
void DrawList::Measure() {
    m_covers.clear();
    for (Shape& shape : std::views::reverse(m_shapes)) {
        const std::span<const Vertex> corners = VerticesOf(shape);
        shape.bounds = {};
        if (corners.empty() || shape.clip.IsEmpty()) continue;
        Vector2 low = corners[0].position, high = low;
        for (const Vertex& corner : corners) {
            low = {std::min(low.x, corner.position.x), std::min(low.y, corner.position.y)};
            high = {std::max(high.x, corner.position.x), std::max(high.y, corner.position.y)};
        }
        // With min and max in this order, NaN becomes an edge of the clip.
        const auto within = [](float value, int from, int length) {
            return std::min(static_cast<float>(from + length), std::max(static_cast<float>(from), value));
        };
        const PixelRect& clip = shape.clip;
        const int left = static_cast<int>(std::floor(within(low.x, clip.x, clip.width)));
        const int bottom = static_cast<int>(std::floor(within(low.y, clip.y, clip.height)));
        shape.bounds = {left, bottom, static_cast<int>(std::ceil(within(high.x, clip.x, clip.width))) - left,
                        static_cast<int>(std::ceil(within(high.y, clip.y, clip.height))) - bottom};
        const auto covers = [&](const PixelRect& cover) { return cover.Contains(shape.bounds); };
        shape.isCovered = shape.masking.action == Masking::Action::Show && std::ranges::any_of(m_covers, covers);
        if (shape.isCovered) continue;
        shape.cover = CoverOf(shape);
        shape.skipsMipmaps = SkipsMipmaps(shape);
        CutOut(shape);
        if (!shape.cover.IsEmpty() &&
            !std::ranges::any_of(m_covers, [&](const auto& cover) { return cover.Contains(shape.cover); }))
            m_covers.push_back(shape.cover);
    }
}

// Pictures that are drawn at more than 3/4 of their size don't need mipmaps. The shader has a mipmap bias of -0.5 (see
// GraphicsCard.cpp), so it would read only the largest level.
bool DrawList::SkipsMipmaps(const Shape& shape) const {
    if (!shape.texture || shape.vertexCount != 4 || shape.bounds.Size() < leastWithoutMipmaps) return false;
    const std::span<const Vertex> corners = VerticesOf(shape);
    const Vector2 page{static_cast<float>(shape.texture->Width()), static_cast<float>(shape.texture->Height())};
    const auto isEnlarged = [&](const Vertex& a, const Vertex& b) {
        return Math::Distance(a.position, b.position) > 0.75f * Math::Distance(a.uv * page, b.uv * page);
    };
    return isEnlarged(corners[0], corners[1]) && isEnlarged(corners[0], corners[2]);
}

// Removes the part of a quad that is hidden by an opaque shape.
void DrawList::CutOut(Shape& shape) {
    if (shape.isMesh || shape.vertexCount != 4 || shape.indexCount != 6 || shape.bounds.Size() < leastCover) return;
    // A mask affects the shapes in front of it, so it must be drawn completely.
    if (shape.masking.action != Masking::Action::Show) return;
    PixelRect hole;
    for (const PixelRect& cover : m_covers) {
        const PixelRect hidden = cover.Intersect(shape.bounds);
        if (!hidden.IsEmpty() && hidden.Size() > hole.Size()) hole = hidden;
    }
    if (hole.Size() * 4 < shape.bounds.Size()) return;

    const Vertex low = m_vertices[shape.firstVertex], high = m_vertices[shape.firstVertex + 3];
    for (const Vertex& corner : VerticesOf(shape)) {
        if (corner.color != low.color) return;
    }
    if (!IsUpright(low, m_vertices[shape.firstVertex + 1], m_vertices[shape.firstVertex + 2], high)) return;
    const auto [left, right] = std::minmax(low.position.x, high.position.x);
    const auto [bottom, top] = std::minmax(low.position.y, high.position.y);
    const float holeLeft = std::clamp(static_cast<float>(hole.x), left, right);
    const float holeRight = std::clamp(static_cast<float>(hole.x + hole.width), left, right);
    const float holeBottom = std::clamp(static_cast<float>(hole.y), bottom, top);
    const float holeTop = std::clamp(static_cast<float>(hole.y + hole.height), bottom, top);

    shape.firstIndex = m_indices.size();
    const auto add = [&](float x, float y, float endX, float endY) {
        if (x >= endX || y >= endY) return;
        AddQuadIndices(static_cast<std::uint32_t>(m_vertices.size()));
        for (const Vector2 position : {Vector2{x, y}, Vector2{endX, y}, Vector2{x, endY}, Vector2{endX, endY}}) {
            Vertex corner = low;
            corner.position = position;
            corner.uv = UvAt(position, low, high);
            m_vertices.push_back(corner);
        }
    };
    add(left, bottom, right, holeBottom);
    add(left, holeTop, right, top);
    add(left, holeBottom, holeLeft, holeTop);
    add(holeRight, holeBottom, right, holeTop);
    shape.indexCount = m_indices.size() - shape.firstIndex;
}

PixelRect DrawList::CoverOf(const Shape& shape) const {
    if (shape.isMesh || shape.masking != Masking{} || shape.bounds.Size() < leastCover) return {};
    const auto corners = VerticesOf(shape);
    // A box has 16 vertices. These four are the corners of its middle part.
    if (!shape.texture)
        return corners.size() == 16 ? CoverOf(shape, {&corners[5], &corners[6], &corners[9], &corners[10]}) : PixelRect();
    PixelRect largest;
    if (IndicesOf(shape).size() * 4 != corners.size() * 6) return largest;
    for (const Vertex* corner = corners.data(); corner != corners.data() + corners.size(); corner += 4) {
        const PixelRect cover = CoverOf(shape, {corner, corner + 1, corner + 2, corner + 3});
        if (cover.Size() > largest.Size()) largest = cover;
    }
    return largest;
}

PixelRect DrawList::CoverOf(const Shape& shape, const std::array<const Vertex*, 4>& quad) {
    const Vertex &low = *quad[0], &high = *quad[3];
    if (!IsUpright(low, *quad[1], *quad[2], high) || low.color >> 24 != 255 || high.color >> 24 != 255) return {};

    const PixelRect& bounds = shape.bounds;
    const float edge = shape.texture ? coverEdge : boxEdge;
    const auto inside = [edge](float from, float to, int start, int length, int& first, int& size) {
        first = static_cast<int>(std::ceil(std::max(from + edge, static_cast<float>(start))));
        size = static_cast<int>(std::min(to - edge, static_cast<float>(start + length))) - first;
    };
    PixelRect cover;
    inside(low.position.x, high.position.x, bounds.x, bounds.width, cover.x, cover.width);
    inside(low.position.y, high.position.y, bounds.y, bounds.height, cover.y, cover.height);
    if (cover.IsEmpty()) return {};
    if (!shape.texture) return cover;
    const auto onPage = [&](int x, int y) { return UvAt({static_cast<float>(x), static_cast<float>(y)}, low, high); };
    const bool isOpaque =
        shape.texture->IsOpaque(onPage(cover.x, cover.y), onPage(cover.x + cover.width, cover.y + cover.height));
    return isOpaque ? cover : PixelRect();
}

}
