#include "Modules/Isometric/Models/ModelShader.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace Velmora::Isometric::inline Models {

using Engine::Matrix3x4;
using Engine::Rect;
using Engine::Vector2;
using Engine::Vector3;
using Graphics::PropertyBlock;
using Graphics::PropertyId;
using Graphics::Vector4;

namespace {

Vector4 ToVector(Color color) { return {color.r, color.g, color.b, color.a}; }
Color ToColor(const Vector4& vector) { return {vector[0], vector[1], vector[2], vector[3]}; }

template <class Look, class Function>
void ForEachValue(Look& look, Function function) {
    function("_IsoCos", look.floor.cosine);
    function("_IsoSin", look.floor.sine);
    function("_HeightScale", look.heightScale);
    function("_ModelPitch", look.modelPitch);
    function("_GroundYaw", look.groundYaw);
    function("_ModelRoll", look.modelRoll);
    function("_TopColor", look.light.top);
    function("_BottomColor", look.light.bottom);
    function("_SideXColor", look.light.sideX);
    function("_SideZColor", look.light.sideZ);
    function("_HighlightColorX", look.light.highlightColorX);
    function("_HighlightStrengthX", look.light.highlightStrengthX);
    function("_HighlightColorZ", look.light.highlightColorZ);
    function("_HighlightStrengthZ", look.light.highlightStrengthZ);
    function("_HighlightPos", look.light.highlightPosition);
    function("_HighlightWidth", look.light.highlightWidth);
    function("_FresnelStrength", look.light.fresnelStrength);
    function("_FresnelPower", look.light.fresnelPower);
    function("_FresnelMaxAngle", look.light.fresnelMaxAngle);
    function("_FresnelFalloff", look.light.fresnelFalloff);
}

constexpr struct {
    const char* name;
    Color PaletteEntry::* member;
} PaletteLists[] = {{"_PaletteKeys", &PaletteEntry::key},
                    {"_PaletteColors", &PaletteEntry::paint},
                    {"_PaletteFresnel", &PaletteEntry::fresnel}};

Matrix3x4 WholeTurn(const Matrix3x4& own, const ModelLook& look) {
    Matrix3x4 whole = Matrix3x4::Place({}, {look.modelPitch, look.groundYaw, look.modelRoll}) * own;
    whole.position = {};
    return whole;
}

Vector2 OnScreen(Vector3 place, const ModelLook& look) {
    return look.floor.ToWorld({place.z, place.x}) + Vector2{0, place.y * look.heightScale};
}

float Dot(Vector3 a, Vector3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }

const PaletteEntry& NearestTo(Color tag, const std::vector<PaletteEntry>& palette) {
    return *std::ranges::min_element(palette, {}, [&](const PaletteEntry& entry) {
        const Vector3 by{entry.key.r - tag.r, entry.key.g - tag.g, entry.key.b - tag.b};
        return Dot(by, by);
    });
}

Vector3 Cross(Vector3 a, Vector3 b) { return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x}; }

bool IsMirrored(const Matrix3x4& turn) { return Dot(Cross(turn.x, turn.y), turn.z) < 0; }

// Transforms a normal so that it stays perpendicular to its surface, even if the model is scaled unevenly or mirrored.
Vector3 TurnNormal(const Matrix3x4& turn, Vector3 normal) {
    const Vector3 turned =
        normal.x * Cross(turn.y, turn.z) + normal.y * Cross(turn.z, turn.x) + normal.z * Cross(turn.x, turn.y);
    const float length = IsMirrored(turn) ? -turned.Length() : turned.Length();
    return length != 0 ? turned / length : turned;
}

// Indices of the mesh's parts in drawing order. Part A is behind part B if a plane perpendicular to one of the model's
// own axes separates them, and the viewer is on B's side.
std::vector<size_t> FromBackToFront(const Graphics::Mesh& mesh, const Matrix3x4& whole, Vector3 toViewer) {
    const float towards[] = {Dot(TurnNormal(whole, {1, 0, 0}), toViewer), Dot(TurnNormal(whole, {0, 1, 0}), toViewer),
                             Dot(TurnNormal(whole, {0, 0, 1}), toViewer)};
    struct Part {
        size_t index;
        // The range of the part along each axis. Larger numbers are nearer to the viewer.
        std::array<float, 3> from, to;
        float nearness;
    };
    std::vector<Part> left;
    for (size_t i = 0; i < mesh.parts.size(); ++i) {
        if (mesh.parts[i].empty()) continue;
        constexpr float Most = std::numeric_limits<float>::max();
        Part part{.index = i, .from = {Most, Most, Most}, .to = {-Most, -Most, -Most}, .nearness = 0};
        for (const uint16_t corner : mesh.parts[i]) {
            const Vector3 at = mesh.points[corner].position;
            const float along[] = {at.x, at.y, at.z};
            for (size_t axis = 0; axis < 3; ++axis) {
                const float reach = towards[axis] < 0 ? -along[axis] : along[axis];
                part.from[axis] = std::min(part.from[axis], reach);
                part.to[axis] = std::max(part.to[axis], reach);
            }
        }
        for (size_t axis = 0; axis < 3; ++axis) {
            part.nearness += (part.from[axis] + part.to[axis]) * std::abs(towards[axis]);
        }
        left.push_back(part);
    }
    const auto isBehind = [&](const Part& a, const Part& b) {
        for (size_t axis = 0; axis < 3; ++axis) {
            if (a.to[axis] <= b.from[axis] + 1e-4f && std::abs(towards[axis]) > 1e-4f) return true;
        }
        return false;
    };

    std::vector<size_t> order;
    std::ranges::sort(left, {}, &Part::nearness);
    while (!left.empty()) {
        // Of the parts that have no other part behind them, draw the furthest. If each part has another one behind it,
        // there is a cycle: draw the furthest of all remaining parts.
        auto next = std::ranges::find_if(left, [&](const Part& part) {
            return std::ranges::none_of(
                left, [&](const Part& other) { return &part != &other && isBehind(other, part) && !isBehind(part, other); });
        });
        if (next == left.end()) next = left.begin();
        order.push_back(next->index);
        left.erase(next);
    }
    return order;
}

}

bool FromText(std::string_view text, PaletteEntry& value) {
    Color* const parts[] = {&value.key, &value.paint, &value.fresnel};
    size_t count = 0;
    while (!text.empty()) {
        const size_t space = std::min(text.find(' '), text.size());
        if (space > 0) {
            const auto color = Color::Parse(text.substr(0, space));
            if (!color || count == std::size(parts)) return false;
            *parts[count++] = *color;
        }
        text.remove_prefix(std::min(space + 1, text.size()));
    }
    return count >= 2;
}

void WriteLook(const ModelLook& look, PropertyBlock& properties) {
    ForEachValue(look, [&](const char* name, const auto& value) {
        if constexpr (std::is_same_v<decltype(value), const float&>) {
            properties.Set(PropertyId(name), value);
        } else {
            properties.Set(PropertyId(name), ToVector(value));
        }
    });
    const size_t count = std::min(look.palette.size(), ModelLook::MaxPalette);
    for (const auto& [name, member] : PaletteLists) {
        // Only the first `count` entries are used. The others keep their former values.
        const auto* former = properties.Find<std::vector<Vector4>>(PropertyId(name));
        auto list = former ? *former : std::vector<Vector4>(ModelLook::MaxPalette);
        for (size_t i = 0; i < count; ++i) list[i] = ToVector(look.palette[i].*member);
        properties.Set(PropertyId(name), std::move(list));
    }
    properties.Set(PropertyId("_PaletteCount"), static_cast<float>(count));
}

ModelLook ReadLook(const PropertyBlock& properties) {
    ModelLook look;
    ForEachValue(look, [&]<class T>(const char* name, T& value) {
        if constexpr (std::is_same_v<T, float>) {
            if (const auto* found = properties.Find<float>(PropertyId(name))) value = *found;
        } else {
            if (const auto* found = properties.Find<Vector4>(PropertyId(name))) value = ToColor(*found);
        }
    });
    const auto* count = properties.Find<float>(PropertyId("_PaletteCount"));
    look.palette.resize(count ? static_cast<size_t>(std::clamp(*count, 0.0f, 1.0f * ModelLook::MaxPalette)) : 0);
    for (const auto& [name, member] : PaletteLists) {
        const auto* list = properties.Find<std::vector<Vector4>>(PropertyId(name));
        for (size_t i = 0; list && i < std::min(look.palette.size(), list->size()); ++i) {
            look.palette[i].*member = ToColor((*list)[i]);
        }
    }
    return look;
}

Rect BoundsOf(const Graphics::Mesh& mesh, const Matrix3x4& turn, const ModelLook& look) {
    if (mesh.points.empty()) return {};
    const Matrix3x4 whole = WholeTurn(turn, look);
    Vector2 min = OnScreen(whole * mesh.points.front().position, look), max = min;
    for (const auto& point : mesh.points) {
        const Vector2 at = OnScreen(whole * point.position, look);
        min = {std::min(min.x, at.x), std::min(min.y, at.y)};
        max = {std::max(max.x, at.x), std::max(max.y, at.y)};
    }
    return Rect::Between(min, max);
}

ShadedModel Shade(const Graphics::Mesh& mesh, const Matrix3x4& turn, const ModelLook& look) {
    const Matrix3x4 whole = WholeTurn(turn, look);
    // The floor's angle determines how steeply the viewer looks down.
    const float up = std::min(look.floor.sine / look.floor.cosine, 1.0f), across = std::sqrt((1 - up * up) / 2);
    const Vector3 toViewer{-across, up, -across};

    ShadedModel shaded;
    std::vector<float> nearness;
    for (const Graphics::MeshPoint& point : mesh.points) {
        const Vector3 place = whole * point.position;
        const PaletteEntry own{.paint = point.color};
        const PaletteEntry& region = look.palette.empty() ? own : NearestTo(point.color, look.palette);
        const auto [shade, highlight, rim] = LightOn(look.light, TurnNormal(whole, point.normal), toViewer);
        const float ownRim = rim * region.fresnel.a;
        const auto lit = [&](float Color::* channel) {
            return region.paint.*channel * shade.*channel + highlight.*channel + ownRim * region.fresnel.*channel;
        };
        shaded.vertices.push_back(
            {.position = OnScreen(place, look), .color = {lit(&Color::r), lit(&Color::g), lit(&Color::b), region.paint.a}});
        nearness.push_back(Dot(place, toViewer));
    }

    struct Triangle {
        std::array<uint16_t, 3> corners;
        float nearness;
    };
    std::vector<Triangle> seen;
    const bool isMirrored = IsMirrored(whole);
    for (const size_t i : FromBackToFront(mesh, whole, toViewer)) {
        const auto& part = mesh.parts[i];
        seen.clear();
        for (size_t first = 0; first + 2 < part.size(); first += 3) {
            const std::array<uint16_t, 3> corners{part[first], part[first + 1], part[first + 2]};
            const auto at = [&](size_t corner) { return shaded.vertices[corners[corner]].position; };
            const Vector2 one = at(1) - at(0), other = at(2) - at(0);
            const float area = one.x * other.y - one.y * other.x;
            if (isMirrored ? area >= 0 : area <= 0) continue;
            seen.push_back({corners, nearness[corners[0]] + nearness[corners[1]] + nearness[corners[2]]});
        }
        std::ranges::stable_sort(seen, {}, &Triangle::nearness);
        for (const Triangle& triangle : seen) {
            shaded.indices.insert(shaded.indices.end(), triangle.corners.begin(), triangle.corners.end());
        }
    }
    return shaded;
}

}
