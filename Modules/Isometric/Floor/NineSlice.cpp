#include "Modules/Isometric/Floor/NineSlice.h"

#include <cmath>

#include "Modules/Graphics/SpriteMesh.h"

namespace Velmora::Isometric::inline Floor {

using Engine::Vector2;
using Engine::Vector3;
using Engine::Drawing::Sprite;
using Graphics::TextureHandle;

namespace {

constexpr float Epsilon = 1e-4f;
// A quad that is cut by four lines has at most eight corners.
constexpr size_t MostCorners = 8;
// If a side of the floor, or the area inside, would need this many sprites, it stays empty. No mesh has room for so
// many. It also stays empty if the calculated number of sprites is NaN.
constexpr float MostPieces = UINT16_MAX;

float SideOf(const ClipPlane& plane, Vector2 point) {
    const float beyond = Dot(plane.normal, point) - plane.bound;
    return plane.keepGreater ? beyond : -beyond;
}

class NineSlice {
public:
    NineSlice(Graphics::Mesh& mesh, std::vector<TextureHandle>& textures, Vector2 size, int32_t variantSeed,
              const FloorProjection& floor)
        : m_mesh(mesh), m_textures(textures), m_size(size), m_seed(variantSeed), m_floor(floor) {}

    void AddEdges(const NineSlicePictures& all) {
        const Vector2 bottom{}, right{m_size.x, 0}, left{0, m_size.y};
        const Vector2 alongU{1, 0}, alongV{0, 1};
        AddEdge(all.edgeBottomRight, bottom, alongU, m_size.x, all.cornerBottom, all.cornerRight, all.cornerInset);
        AddEdge(all.edgeTopLeft, left, alongU, m_size.x, all.cornerLeft, all.cornerTop, all.cornerInset);
        AddEdge(all.edgeBottomLeft, bottom, alongV, m_size.y, all.cornerBottom, all.cornerLeft, all.cornerInset);
        AddEdge(all.edgeTopRight, right, alongV, m_size.y, all.cornerRight, all.cornerTop, all.cornerInset);
    }

    void AddCorners(const NineSlicePictures& all) {
        Add(all.cornerBottom, {}, {});
        Add(all.cornerRight, {m_size.x, 0}, {});
        Add(all.cornerTop, m_size, {});
        Add(all.cornerLeft, {0, m_size.y}, {});
    }

    // Fills the floor with rows of tiles, beginning with the lowest row. The tiles are upright on the screen, and are
    // cut at the edges of the floor.
    void AddCenter(const std::vector<NineSlicePicture>& tiles) {
        const auto variants = WithSprites(tiles);
        if (variants.empty()) return;
        const Vector2 tile = variants.front().sprite->Size();
        if (tile.x <= Epsilon || tile.y <= Epsilon) return;
        const ClipPlane planes[] = {
            {{1, 0}, 0, true}, {{1, 0}, m_size.x, false}, {{0, 1}, 0, true}, {{0, 1}, m_size.y, false}};
        const float rows = std::ceil((m_size.x + m_size.y) * m_floor.sine / tile.y - Epsilon);
        const float first = std::floor(Epsilon - m_floor.cosine * m_size.y / tile.x);
        const float end = std::ceil(m_floor.cosine * m_size.x / tile.x - Epsilon);
        if (!(rows * (end - first) < MostPieces)) return;
        int64_t variant = m_seed;
        for (float row = 0; row < rows; ++row) {
            for (float column = first; column < end; ++column) {
                const Vector2 middle = tile * Vector2{column + 0.5f, row + 0.5f};
                Add(Variant(variants, variant++), m_floor.ToFloor(middle), planes);
            }
        }
    }

private:
    static std::vector<NineSlicePicture> WithSprites(const std::vector<NineSlicePicture>& pictures) {
        std::vector<NineSlicePicture> found;
        for (const auto& picture : pictures) {
            if (picture.sprite) found.push_back(picture);
        }
        return found;
    }

    static const NineSlicePicture& Variant(const std::vector<NineSlicePicture>& variants, int64_t index) {
        const auto count = static_cast<int64_t>(variants.size());
        return variants[static_cast<size_t>((index % count + count) % count)];
    }

    // Returns the line at which a side ends, so that there is room for the sprite of the corner at `at`. The line is
    // vertical on the screen.
    ClipPlane Miter(Vector2 at, const NineSlicePicture& corner, Vector2 middle, float inset) const {
        const bool isLeft = at.x - at.y <= middle.x - middle.y;
        const float half = corner.sprite ? corner.sprite->Size().x / 2 / m_floor.cosine : 0;
        return {{1, -1}, at.x - at.y + (isLeft ? half + inset : -half - inset), isLeft};
    }

    // Adds a row of sprites that is longer than the side, and is cut at both corners.
    void AddEdge(const std::vector<NineSlicePicture>& pictures, Vector2 start, Vector2 along, float length,
                 const NineSlicePicture& startCorner, const NineSlicePicture& endCorner, float inset) {
        const auto variants = WithSprites(pictures);
        if (variants.empty()) return;
        const float step = variants.front().sprite->Size().x / m_floor.cosine;
        if (step <= Epsilon) return;
        const Vector2 end = start + along * length, middle = (start + end) / 2;
        const ClipPlane planes[] = {Miter(start, startCorner, middle, inset), Miter(end, endCorner, middle, inset)};
        const float count = std::ceil(length / step) + 2;
        if (!(count < MostPieces)) return;
        int64_t variant = int64_t{m_seed} - 2;
        for (float i = -2; i <= count; ++i) {
            Add(Variant(variants, variant++), start + along * (i * step), planes);
        }
    }

    void Add(const NineSlicePicture& picture, Vector2 anchor, std::span<const ClipPlane> planes) {
        if (!picture.sprite || !picture.sprite->texture || m_mesh.points.size() + MostCorners > UINT16_MAX) return;
        const Sprite& sprite = *picture.sprite;

        const Vector2 at = m_floor.ToWorld(anchor) + Vector2{0, picture.offsetY * 0.01f};
        const float unit = 1 / sprite.pixelsPerUnit;
        const auto& trimmed = sprite.trimmed;
        const Engine::Rect area =
            Engine::Rect::Around(at, sprite.Size())
                .Inside({trimmed.left * unit, trimmed.bottom * unit, trimmed.right * unit, trimmed.top * unit});
        const auto [lowerLeft, upperRight] = Graphics::PagePartOf(sprite);
        std::array<ClipVert, MostCorners> piece{{
            {m_floor.ToFloor(area.Min()), lowerLeft},
            {m_floor.ToFloor({area.Right(), area.Bottom()}), {upperRight.x, lowerLeft.y}},
            {m_floor.ToFloor(area.Max()), upperRight},
            {m_floor.ToFloor({area.Left(), area.Top()}), {lowerLeft.x, upperRight.y}},
        }};
        size_t count = 4;
        for (const ClipPlane& plane : planes) {
            std::array<ClipVert, MostCorners> cut;
            count = ClipHalfPlane(std::span(piece).first(count), cut, plane);
            if (count < 3) return;
            piece = cut;
        }

        if (m_textures.empty() || m_textures.back().Get() != sprite.texture) {
            m_textures.emplace_back(sprite.texture);
            m_mesh.parts.emplace_back();
        }
        const auto base = static_cast<uint16_t>(m_mesh.points.size());
        for (size_t i = 0; i < count; ++i) {
            m_mesh.points.push_back({.position = Vector3(m_floor.ToWorld(piece[i].floor)), .uv = piece[i].uv});
        }
        for (uint16_t i = 0; i + 2u < count; ++i) {
            for (const int corner : {0, i + 2, i + 1}) {
                m_mesh.parts.back().push_back(static_cast<uint16_t>(base + corner));
            }
        }
    }

    Graphics::Mesh& m_mesh;
    std::vector<TextureHandle>& m_textures;
    Vector2 m_size;
    int32_t m_seed;
    FloorProjection m_floor;
};

}

size_t ClipHalfPlane(std::span<const ClipVert> piece, std::span<ClipVert> cut, const ClipPlane& plane) {
    size_t count = 0;
    for (size_t i = 0; i < piece.size(); ++i) {
        const ClipVert &from = piece[i], &to = piece[(i + 1) % piece.size()];
        const float side = SideOf(plane, from.floor), nextSide = SideOf(plane, to.floor);
        if (side >= 0) cut[count++] = from;
        if ((side >= 0) != (nextSide >= 0)) {
            const float t = side / (side - nextSide);
            cut[count++] = {Lerp(from.floor, to.floor, t), Lerp(from.uv, to.uv, t)};
        }
    }
    return count;
}

void AddNineSlice(Graphics::Mesh& mesh, std::vector<TextureHandle>& textures, const NineSlicePictures& pictures,
                  Vector2 size, int32_t variantSeed, const FloorProjection& floor) {
    if (!(size.x > Epsilon && size.y > Epsilon)) return;
    NineSlice slice(mesh, textures, size, variantSeed, floor);
    slice.AddEdges(pictures);
    slice.AddCorners(pictures);
    slice.AddCenter(pictures.centerTiles);
}

}
