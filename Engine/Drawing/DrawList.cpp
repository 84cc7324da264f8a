#include "Engine/Drawing/DrawList.h"

#include <algorithm>

namespace Engine::Drawing {

void DrawList::Clear() {
    m_vertices.clear();
    m_indices.clear();
    m_batches.clear();
    m_masking = {};
}

std::span<Vertex> DrawList::AddQuads(const Texture* texture, std::size_t count) {
    auto first = static_cast<std::uint32_t>(m_vertices.size());
    const std::span<Vertex> added = AddVertices(texture, count * 4, count * 6);
    for (std::size_t i = m_indices.size() - count * 6; i < m_indices.size(); i += 6, first += 4) {
        const std::uint32_t corners[6] = {first, first + 1, first + 2, first + 2, first + 1, first + 3};
        std::copy_n(corners, 6, m_indices.begin() + static_cast<std::ptrdiff_t>(i));
    }
    return added;
}

std::span<Vertex> DrawList::AddTriangles(const Texture* texture, std::size_t vertexCount,
                                         std::span<const std::uint16_t> indices) {
    const auto first = static_cast<std::uint32_t>(m_vertices.size());
    const std::span<Vertex> added = AddVertices(texture, vertexCount, indices.size());
    std::transform(indices.begin(), indices.end(), m_indices.end() - static_cast<std::ptrdiff_t>(indices.size()),
                   [&](std::uint16_t index) { return first + index; });
    return added;
}

std::span<Vertex> DrawList::AddVertices(const Texture* texture, std::size_t count, std::size_t indexCount) {
    const std::uint8_t page = PageFor(texture);
    m_batches.back().indexCount += indexCount;
    m_indices.resize(m_indices.size() + indexCount);
    m_vertices.resize(m_vertices.size() + count);
    const std::span<Vertex> added = std::span(m_vertices).last(count);
    for (Vertex& vertex : added) vertex.page = page;
    return added;
}

// Puts what follows into the last batch if it fits there, and else into a new one.
std::uint8_t DrawList::PageFor(const Texture* texture) {
    if (m_batches.empty() || m_batches.back().clip != m_clip || m_batches.back().masking != m_masking) {
        m_batches.push_back({.clip = m_clip, .masking = m_masking});
    }
    if (!texture) return Vertex::noPage;

    const auto place = [&](const Batch& batch) {
        return static_cast<std::size_t>(std::find(batch.pages.begin(), batch.pages.begin() + batch.pageCount, texture) -
                                        batch.pages.begin());
    };
    std::size_t page = place(m_batches.back());
    if (page == Batch::maxPages) {
        m_batches.push_back({.clip = m_clip, .masking = m_masking});
        page = 0;
    }
    Batch& batch = m_batches.back();
    if (page == batch.pageCount) batch.pages[batch.pageCount++] = texture;
    return static_cast<std::uint8_t>(page);
}

}
