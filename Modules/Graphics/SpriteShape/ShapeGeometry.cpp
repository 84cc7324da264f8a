/*
 * Turns a spline and a profile of sprite names into points and triangles, and then into a mesh.
 * GenerateShape follows the spline, fills the area of a closed line, adds edges from knot to knot
 * and puts corner sprites at sharp bends. Each of these steps writes through a Segment, whose
 * indices count only its own points. TexturesOf must get the same profile and sprites as
 * GenerateShape, because spriteIndex is a position in its list. BuildMesh combines both results.
 */
#include "Modules/Graphics/SpriteShape/ShapeGeometry.h"

#include <algorithm>
#include <numbers>

#include "Modules/Graphics/SpriteMesh.h"

namespace Velmora::Graphics::inline SpriteShape {

RECORD_MEMBERS(AngleRange, "AngleRange", start, end, sprite)

using Engine::ISpriteSource;
using Engine::Drawing::Sprite;
using Engine::Math::Lerp;

namespace {

// A sprite without a texture or with an empty source area counts as missing. TexturesOf uses the
// same test, so no segment is created for a null texture.
const Sprite* Find(const ISpriteSource& sprites, const std::string& name) {
    const Sprite* sprite = name.empty() ? nullptr : sprites.FindSprite(name);
    return sprite && sprite->texture && sprite->source.width > 0 && sprite->source.height > 0 ? sprite : nullptr;
}

// Appends one ShapeSegment and counts its points and triangles. Finish one Segment before creating
// the next, because BuildMesh assigns points to segments by these counts alone.
class Segment {
public:
    Segment(ShapeGeometry& geometry, const Sprite& sprite, int32_t spriteIndex)
        : m_geometry(geometry), m_page(PagePartOf(sprite)), m_segment(geometry.segments.size()) {
        geometry.segments.push_back({.spriteIndex = spriteIndex});
    }

    // `part` is the position in the sprite, from its lower left corner (0, 0) to the upper right one (1, 1).
    uint16_t Add(Vector2 position, Vector2 part) {
        m_geometry.positions.emplace_back(position);
        m_geometry.texCoords.push_back(m_page.lowerLeft + (m_page.upperRight - m_page.lowerLeft) * part);
        return static_cast<uint16_t>(m_geometry.segments[m_segment].vertexCount++);
    }

    void AddTriangle(int a, int b, int c) {
        for (const int index : {a, b, c}) m_geometry.indices.push_back(static_cast<uint16_t>(index));
        m_geometry.segments[m_segment].indexCount += 3;
    }

private:
    ShapeGeometry& m_geometry;
    PagePart m_page;
    size_t m_segment;
};

// BuildMesh takes at most 65536 points in all, so this limit leaves at least 45536 for edges and
// corners.
constexpr size_t mostFillPoints = 20000;

// The area has to be cut into tiles, because a sprite that shares its texture with others cannot repeat.
bool Fill(ShapeGeometry& geometry, const std::vector<std::vector<Vector2>>& parts, const Sprite& sprite, const Rect& bounds,
          Vector2 tile) {
    Segment segment(geometry, sprite, -1);
    const auto count = [](float length, float step) { return static_cast<int>(std::min(std::ceil(length / step), 100.0f)); };
    const int columns = count(bounds.width, tile.x), rows = count(bounds.height, tile.y);
    for (const auto& part : parts) {
        for (int x = 0; x < columns; ++x) {
            const float left = bounds.x + static_cast<float>(x) * tile.x;
            // The second cut is negated to keep the points below a limit: with left = 2 and tile.x
            // = 1, it demands -x >= -3, so x <= 3.
            const auto column = CutOff(CutOff(part, {1, 0}, left), {-1, 0}, -(left + tile.x));
            for (int y = 0; y < rows && column.size() > 2; ++y) {
                const float low = bounds.y + static_cast<float>(y) * tile.y;
                const auto piece = CutOff(CutOff(column, {0, 1}, low), {0, -1}, -(low + tile.y));
                if (piece.size() < 3) continue;
                // The geometry is incomplete after this return, so the caller has to clear it.
                if (geometry.positions.size() + piece.size() > mostFillPoints) return false;
                int first = 0;
                for (size_t k = 0; k < piece.size(); ++k) {
                    const int added = segment.Add(piece[k], {(piece[k].x - left) / tile.x, (piece[k].y - low) / tile.y});
                    if (k == 0) first = added;
                    // A convex piece becomes a fan around its first point: five points give (0, 1,
                    // 2), (0, 2, 3) and (0, 3, 4).
                    if (k >= 2) segment.AddTriangle(first, added - 1, added);
                }
            }
        }
    }
    return true;
}

// Fills the outline with a sprite. The tiles are enlarged if there would be too many.
void Fill(ShapeGeometry& geometry, const std::vector<Vector2>& outline, const Sprite& sprite) {
    // The loop below would never end if even a single large tile had more than `mostFillPoints` points. Such a tile can
    // have three times as many points as the outline, because the area is cut into triangles.
    if (outline.size() * 3 > mostFillPoints) return;
    const auto parts = ConvexParts(outline);
    if (parts.empty()) return;
    const auto [left, right] = std::ranges::minmax(outline, {}, &Vector2::x);
    const auto [low, high] = std::ranges::minmax(outline, {}, &Vector2::y);
    const Rect bounds{left.x, low.y, right.x - left.x, high.y - low.y};
    const Vector2 size = sprite.Size();
    // Both directions get the same factor, so the sprite keeps its proportions. A sprite of 1 x 1
    // in an area of 250 x 50 gets the factor 2.5, which makes 100 x 20 tiles.
    Vector2 tile = size * std::max({1.0f, bounds.width / size.x / 100, bounds.height / size.y / 100});
    // The reset drops all geometry, so nothing else may be generated before the fill.
    for (; !Fill(geometry, parts, sprite, bounds, tile); tile *= 2) geometry = {};
}

// Needs at least two points. With distances 0, 2 and 5, a distance of 3 is a third of the way
// between the last two points.
LinePoint At(const std::vector<LinePoint>& line, float distance) {
    size_t from = 0;
    while (from + 2 < line.size() && line[from + 1].distance <= distance) ++from;
    const LinePoint &a = line[from], &b = line[from + 1];
    // Points at the same place have equal distances, which would lead to a division by zero.
    const float t = b.distance > a.distance ? (distance - a.distance) / (b.distance - a.distance) : 0;
    return {Lerp(a.position, b.position, t), Lerp(a.outwards, b.outwards, t), Lerp(a.height, b.height, t), distance};
}

// Adds the edge between two points of the spline. It has a whole number of tiles, which bend with the line.
void AddEdge(ShapeGeometry& geometry, std::vector<LinePoint> line, const Sprite& sprite, int32_t index) {
    // Two edges normally meet in a slanted cut. At a very sharp corner, each edge is cut off at a right angle instead.
    const auto end = [](LinePoint& point, Vector2 straight) {
        // Follow makes `outwards` just long enough for this product to be 1, unless it limits the
        // length. At a turn of 120 degrees, the length is 1.6 instead of 2 and the product is 0.8,
        // so the edge ends straight. `line` is a copy, so the next edge still gets the original
        // vector.
        if (Engine::Math::Dot(point.outwards, straight) < 0.99f) point.outwards = straight;
    };
    end(line.front(), LeftOf(line[0].position, line[1].position));
    end(line.back(), LeftOf(line[line.size() - 2].position, line.back().position));

    const float start = line.front().distance, length = line.back().distance - start;
    // A length of 7.4 with a sprite that is 2 wide gives round(3.7) = 4 tiles, each 1.85 long.
    const float tiles = std::clamp(std::round(length / sprite.Size().x), 1.0f, 400.0f);
    Segment segment(geometry, sprite, index);
    const auto add = [&](const LinePoint& point, float part) {
        const Vector2 up = point.outwards * (sprite.Size().y * point.height);
        segment.Add(point.position - up * sprite.pivot.y, {part, 0});
        return segment.Add(point.position + up * (1 - sprite.pivot.y), {part, 1});
    };
    const auto join = [&](int added) {
        segment.AddTriangle(added - 3, added - 2, added - 1);
        segment.AddTriangle(added - 1, added - 2, added);
    };
    size_t next = 1;
    for (float tile = 0; tile < tiles; ++tile) {
        const float from = start + length * tile / tiles, to = start + length * (tile + 1) / tiles;
        // Each tile starts with its own pair of points, because `part` jumps from 1 back to 0
        // between tiles.
        add(At(line, from), 0);
        while (next + 1 < line.size() && line[next].distance <= from) ++next;
        for (; next + 1 < line.size() && line[next].distance < to; ++next) {
            join(add(line[next], (line[next].distance - from) / (to - from)));
        }
        // Uses the last point itself, since a rounded `to` could miss it and leave a gap to the
        // next edge.
        join(add(tile + 1 < tiles ? At(line, to) : line.back(), 1));
    }
}

void AddCorner(ShapeGeometry& geometry, const LinePoint& point, const Sprite& sprite, int32_t index) {
    Segment segment(geometry, sprite, index);
    // `outwards` is longer than 1 in bends. Without normalizing it, the corner sprite would grow
    // with the sharpness of the bend.
    const Vector2 up = point.outwards.Normalized() * point.height, right{up.y, -up.x};
    const auto add = [&](float x, float y) {
        const Vector2 from = (Vector2{x, y} - sprite.pivot) * sprite.Size();
        segment.Add(point.position + right * from.x + up * from.y, {x, y});
    };
    add(0, 0);
    add(0, 1);
    add(1, 0);
    add(1, 1);
    segment.AddTriangle(0, 1, 2);
    segment.AddTriangle(2, 1, 3);
}

}

ShapeGeometry GenerateShape(const Spline& spline, const SpriteShapeProfile& profile, const ISpriteSource& sprites) {
    ShapeGeometry geometry;
    const std::vector<LinePoint> line = Follow(spline);
    if (line.empty()) return geometry;
    const Sprite* fill = spline.isOpen ? nullptr : Find(sprites, profile.fill);
    if (fill) {
        std::vector<Vector2> outline = OutlineOf(line);
        outline.pop_back();
        Fill(geometry, outline, *fill);
    }
    const auto isKnot = [](const LinePoint& point) { return point.knot != nullptr; };
    for (auto first = line.begin(); first + 1 != line.end();) {
        // The line begins and ends with a knot, so this always finds one.
        const auto last = std::find_if(first + 1, line.end(), isKnot);
        const Vector2 way = last->position - first->position;
        // A line to the right has the angle 0 and its left side faces up. A line upwards has 90
        // and faces left. These are the directions that AngleRange uses.
        const float angle = std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>;
        const auto faces = [angle](const AngleRange& edge) {
            // The remainder lies between -180 and 180, so a range may pass 180. For 135 to 225 and
            // an angle of -170, the difference of -350 becomes 10, which is within the half width
            // of 45.
            return std::abs(std::remainder(angle - (edge.start + edge.end) / 2, 360.0f)) <= (edge.end - edge.start) / 2;
        };
        const auto range = std::ranges::find_if(profile.edges, faces);
        const Sprite* edge = range == profile.edges.end() ? nullptr : Find(sprites, range->sprite);
        if (edge) AddEdge(geometry, {first, last + 1}, *edge, static_cast<int32_t>(range - profile.edges.begin()));
        first = last;
    }
    // An open line has no corners at its ends. A closed line ends at its first point, so the corner there is added
    // last.
    for (size_t i = 1; i < (spline.isOpen ? line.size() - 1 : line.size()); ++i) {
        const size_t next = i + 1 < line.size() ? i + 1 : 1;
        const Vector2 in = LeftOf(line[i - 1].position, line[i].position);
        const Vector2 out = LeftOf(line[next - 1].position, line[next].position);
        constexpr float smooth = 0.87f;
        // 0.87 is the cosine of about 30 degrees, so gentler turns get no corner sprite.
        if (!line[i].knot || Engine::Math::Dot(in, out) > smooth) continue;
        // True for a turn to the right: with `in` = (0, 1) and `out` = (1, 0), 0 < 1 holds. On a
        // clockwise line, such a corner sticks out of the area.
        const bool isCape = in.x * out.y < in.y * out.x;
        const Sprite* corner = Find(sprites, isCape ? profile.outerCorner : profile.innerCorner);
        // With two edges, the outer corner has index 2 and the inner one 3, as in the list from
        // TexturesOf.
        if (corner) AddCorner(geometry, line[i], *corner, static_cast<int32_t>(profile.edges.size()) + !isCape);
    }
    return geometry;
}

ShapeTextures TexturesOf(const SpriteShapeProfile& profile, const ISpriteSource& sprites) {
    const auto textureOf = [&](const std::string& name) {
        const Sprite* sprite = Find(sprites, name);
        return sprite ? TextureHandle(*sprite->texture) : TextureHandle();
    };
    ShapeTextures textures{.fill = textureOf(profile.fill), .edges = {}};
    // Missing sprites still take up an entry, so that the indices of later ones stay right.
    for (const AngleRange& edge : profile.edges) textures.edges.push_back(textureOf(edge.sprite));
    textures.edges.push_back(textureOf(profile.outerCorner));
    textures.edges.push_back(textureOf(profile.innerCorner));
    return textures;
}

void BuildMesh(const ShapeGeometry& geometry, Color color, const ShapeTextures& from, Mesh& mesh,
               std::vector<TextureHandle>& textures) {
    size_t firstIndex = 0;
    for (const ShapeSegment& segment : geometry.segments) {
        const size_t firstPoint = mesh.points.size(), count = static_cast<size_t>(segment.vertexCount);
        // Indices have 16 bits. The loop stops instead of skipping a segment, because each point
        // must have the same index in the mesh as in the geometry.
        if (firstPoint + count > 0x10000) break;
        for (size_t i = firstPoint; i < firstPoint + count; ++i) {
            mesh.points.push_back(
                {.position = geometry.positions[i], .uv = geometry.texCoords[i], .color = EightBit(color)});
        }
        // The points were added anyway, which keeps the positions of later segments in step.
        if (segment.indexCount == 0) continue;
        const TextureHandle& texture =
            segment.spriteIndex < 0 ? from.fill : from.edges.at(static_cast<size_t>(segment.spriteIndex));
        // `textures` and mesh.parts grow together, so `textures` must be empty at the start too.
        if (textures.empty() || textures.back() != texture) {
            textures.push_back(texture);
            mesh.parts.emplace_back();
        }
        for (const uint16_t index :
             std::span(geometry.indices).subspan(firstIndex, static_cast<size_t>(segment.indexCount))) {
            mesh.parts.back().push_back(static_cast<uint16_t>(firstPoint + index));
        }
        firstIndex += static_cast<size_t>(segment.indexCount);
    }
}

}
