#include "Engine/Drawing/DrawList.h"

#include <algorithm>
#include <cmath>

namespace Engine::Drawing {

PixelRect PixelRect::Intersect(const PixelRect& other) const {
    const int left = std::max(x, other.x), bottom = std::max(y, other.y);
    const int right = std::min(x + width, other.x + other.width), top = std::min(y + height, other.y + other.height);
    return {left, bottom, std::max(0, right - left), std::max(0, top - bottom)};
}

PixelRect PixelRect::Around(const PixelRect& other) const {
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
    auto first = static_cast<std::uint32_t>(m_vertices.size());
    const std::span<Vertex> added = AddShape(texture, count * 4, count * 6);
    for (std::size_t i = m_indices.size() - count * 6; i < m_indices.size(); i += 6, first += 4) {
        const std::uint32_t corners[6] = {first, first + 1, first + 2, first + 2, first + 1, first + 3};
        std::copy_n(corners, 6, m_indices.begin() + static_cast<std::ptrdiff_t>(i));
    }
    return added;
}

std::span<Vertex> DrawList::AddTriangles(const Texture* texture, std::size_t vertexCount,
                                         std::span<const std::uint16_t> indices) {
    const auto first = static_cast<std::uint32_t>(m_vertices.size());
    const std::span<Vertex> added = AddShape(texture, vertexCount, indices.size());
    std::transform(indices.begin(), indices.end(), m_indices.end() - static_cast<std::ptrdiff_t>(indices.size()),
                   [&](std::uint16_t index) { return first + index; });
    return added;
}

std::span<Vertex> DrawList::AddShape(const Texture* texture, std::size_t vertexCount, std::size_t indexCount) {
    m_shapes.push_back({.texture = texture,
                        .clip = m_clip,
                        .masking = m_masking,
                        .firstVertex = m_vertices.size(),
                        .firstIndex = m_indices.size()});
    m_indices.resize(m_indices.size() + indexCount);
    m_vertices.resize(m_vertices.size() + vertexCount);
    return std::span(m_vertices).last(vertexCount);
}

void DrawList::Measure() {
    for (Shape& shape : m_shapes) {
        const std::span<const Vertex> corners = VerticesOf(shape);
        shape.bounds = {};
        if (corners.empty() || shape.clip.IsEmpty()) continue;
        Vector2 low = corners[0].position, high = low;
        for (const Vertex& corner : corners) {
            low = {std::min(low.x, corner.position.x), std::min(low.y, corner.position.y)};
            high = {std::max(high.x, corner.position.x), std::max(high.y, corner.position.y)};
        }
        // In this order, what is no number becomes an edge of the clip.
        const auto within = [](float value, int from, int length) {
            return std::min(static_cast<float>(from + length), std::max(static_cast<float>(from), value));
        };
        const PixelRect& clip = shape.clip;
        const int left = static_cast<int>(std::floor(within(low.x, clip.x, clip.width)));
        const int bottom = static_cast<int>(std::floor(within(low.y, clip.y, clip.height)));
        shape.bounds = {left, bottom, static_cast<int>(std::ceil(within(high.x, clip.x, clip.width))) - left,
                        static_cast<int>(std::ceil(within(high.y, clip.y, clip.height))) - bottom};
    }
}

std::span<const Vertex> DrawList::VerticesOf(const Shape& shape) const {
    const bool isLast = &shape == &m_shapes.back();
    const std::size_t end = isLast ? m_vertices.size() : (&shape + 1)->firstVertex;
    return std::span(m_vertices).subspan(shape.firstVertex, end - shape.firstVertex);
}

std::span<const std::uint32_t> DrawList::IndicesOf(const Shape& shape) const {
    const bool isLast = &shape == &m_shapes.back();
    const std::size_t end = isLast ? m_indices.size() : (&shape + 1)->firstIndex;
    return std::span(m_indices).subspan(shape.firstIndex, end - shape.firstIndex);
}

}
