#include "Game/Gallery/Scenes/IsometricModels.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Game::Gallery::inline Scenes {

using Engine::Color;
using Engine::Vector3;
using Velmora::Graphics::Mesh;

namespace {

constexpr Color Wood = Color::Hex(0xC98A4B), DarkWood = Color::Hex(0x8A5A34), Red = Color::Hex(0xE5605A),
                Cream = Color::Hex(0xFFF1D8), Gold = Color::Hex(0xFFC84D), Bread = Color::Hex(0xE8A85C),
                Iron = Color::Hex(0x5B5672), Glass = Color::Hex(0x9ADCF5), Sky = Color::Hex(0x4F9BE0);

Vector3 Cross(Vector3 a, Vector3 b) { return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x}; }
float Dot(Vector3 a, Vector3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }

// Adds the faces of a convex solid to a mesh. The visible side of each face is the one that points away from the
// solid's middle.
class Solid {
public:
    Solid(Mesh& mesh, Vector3 middle, Color color) : m_mesh(mesh), m_middle(middle), m_color(color) {
        m_mesh.parts.emplace_back();
    }

    // The corners may go around the face in either direction. Without a normal for each corner, the face is shaded
    // flat.
    void Face(std::vector<Vector3> corners, std::vector<Vector3> normals = {}) {
        Vector3 normal = Cross(corners[1] - corners[0], corners[2] - corners[0]);
        if (normal.Length() == 0) return;
        normal = normal / normal.Length();
        if (Dot(normal, corners[0] - m_middle) < 0) {
            normal = -normal;
            std::ranges::reverse(corners);
            std::ranges::reverse(normals);
        }
        const auto first = static_cast<uint16_t>(m_mesh.points.size());
        for (size_t i = 0; i < corners.size(); ++i) {
            m_mesh.points.push_back(
                {.position = corners[i], .normal = normals.empty() ? normal : normals[i], .color = m_color});
        }
        for (uint16_t i = 1; i + 1u < corners.size(); ++i) {
            for (const int corner : {0, +i, i + 1}) m_mesh.parts.back().push_back(static_cast<uint16_t>(first + corner));
        }
    }

private:
    Mesh& m_mesh;
    Vector3 m_middle;
    Color m_color;
};

// Adds a box with bevelled edges, which catch the light. `topPart` is the size of its upper side relative to the lower
// one.
void AddBox(Mesh& mesh, Vector3 middle, Vector3 size, Color color, float cut = 0.02f, float topPart = 1) {
    Solid solid(mesh, middle, color);
    const auto half = size / 2;
    // The corner in the direction of `sign`. It is moved inwards by `cut` along every axis except the axis `kept`.
    const auto corner = [&](Vector3 sign, int kept) {
        const float part = sign.y > 0 ? topPart : 1;
        return middle + Vector3{sign.x * (half.x * part - (kept == 0 ? 0 : cut)), sign.y * (half.y - (kept == 1 ? 0 : cut)),
                                sign.z * (half.z * part - (kept == 2 ? 0 : cut))};
    };
    const auto along = [](int axis, float a, float b, float c) {
        return axis == 0 ? Vector3{a, b, c} : axis == 1 ? Vector3{c, a, b} : Vector3{b, c, a};
    };
    for (int axis = 0; axis < 3; ++axis) {
        const int next = (axis + 1) % 3, last = (axis + 2) % 3;
        for (const float a : {-1.0f, 1.0f}) {
            solid.Face({corner(along(axis, a, -1, -1), axis), corner(along(axis, a, 1, -1), axis),
                        corner(along(axis, a, 1, 1), axis), corner(along(axis, a, -1, 1), axis)});
            for (const float b : {-1.0f, 1.0f}) {
                solid.Face({corner(along(axis, -1, a, b), next), corner(along(axis, 1, a, b), next),
                            corner(along(axis, 1, a, b), last), corner(along(axis, -1, a, b), last)});
            }
        }
    }
    for (const float x : {-1.0f, 1.0f}) {
        for (const float y : {-1.0f, 1.0f}) {
            for (const float z : {-1.0f, 1.0f}) {
                solid.Face({corner({x, y, z}, 0), corner({x, y, z}, 1), corner({x, y, z}, 2)});
            }
        }
    }
}

// Adds a cylinder or cone with the given radii at both ends. Its axis is vertical or along x.
void AddRound(Mesh& mesh, Vector3 from, float length, float radius, float endRadius, Color color, bool isUpright,
              int sides = 16) {
    const auto point = [&](int i, float at, float r) {
        const float angle = static_cast<float>(i) * 2 * std::numbers::pi_v<float> / static_cast<float>(sides);
        const float a = std::cos(angle) * r, b = std::sin(angle) * r;
        return from + (isUpright ? Vector3{a, at, b} : Vector3{at, a, b});
    };
    const auto outwards = [&](int i) {
        const Vector3 normal = point(i, (radius - endRadius) / length, 1) - from;
        return normal / normal.Length();
    };
    Solid solid(mesh, from + (isUpright ? Vector3{0, length / 2, 0} : Vector3{length / 2, 0, 0}), color);
    std::vector<Vector3> begin, end;
    for (int i = 0; i < sides; ++i) {
        solid.Face(
            {point(i, 0, radius), point(i + 1, 0, radius), point(i + 1, length, endRadius), point(i, length, endRadius)},
            {outwards(i), outwards(i + 1), outwards(i + 1), outwards(i)});
        begin.push_back(point(i, 0, radius));
        end.push_back(point(i, length, endRadius));
    }
    solid.Face(begin);
    if (endRadius > 0) solid.Face(end);
}

}

Mesh CartModel() {
    Mesh mesh;
    for (const float z : {-0.26f, 0.27f}) {
        for (const float x : {-0.26f, 0.2f}) AddRound(mesh, {x, 0.11f, z}, 0.06f, 0.11f, 0.11f, Iron, false);
    }
    AddBox(mesh, {0, 0.17f, 0}, {0.4f, 0.1f, 0.98f}, DarkWood);
    AddBox(mesh, {0, 0.41f, 0.27f}, {0.4f, 0.38f, 0.36f}, Red, 0.03f);
    for (const float x : {-0.215f, 0.215f}) AddBox(mesh, {x, 0.44f, 0.27f}, {0.02f, 0.15f, 0.2f}, Glass, 0.005f);
    for (const float z : {0.075f, 0.465f}) AddBox(mesh, {0, 0.44f, z}, {0.26f, 0.15f, 0.02f}, Glass, 0.005f);
    AddBox(mesh, {0, 0.63f, 0.27f}, {0.46f, 0.06f, 0.4f}, Cream);
    AddBox(mesh, {0, 0.31f, -0.2f}, {0.44f, 0.18f, 0.52f}, Wood);
    for (const float z : {-0.34f, -0.2f, -0.06f}) {
        AddBox(mesh, {-0.09f, 0.455f, z}, {0.15f, 0.11f, 0.11f}, Bread, 0.035f);
        AddBox(mesh, {0.09f, 0.455f, z}, {0.15f, 0.11f, 0.11f}, Bread, 0.035f);
    }
    for (const float x : {-0.13f, 0.13f}) AddBox(mesh, {x, 0.28f, 0.47f}, {0.07f, 0.07f, 0.03f}, Gold, 0.01f);
    return mesh;
}

Mesh WindmillModel() {
    Mesh mesh;
    AddRound(mesh, {0, 0, 0}, 0.16f, 0.74f, 0.72f, Color::Hex(0xC9BBB0), true, 24);
    AddRound(mesh, {0, 0.16f, 0}, 1.5f, 0.62f, 0.42f, Cream, true, 24);
    AddRound(mesh, {0, 1.66f, 0}, 0.1f, 0.5f, 0.5f, Wood, true, 24);
    AddRound(mesh, {0, 1.76f, 0}, 0.72f, 0.48f, 0, Red, true, 24);
    AddBox(mesh, {-0.63f, 0.42f, 0}, {0.08f, 0.52f, 0.3f}, DarkWood);
    AddBox(mesh, {-0.55f, 1.1f, 0}, {0.06f, 0.26f, 0.22f}, Sky);
    return mesh;
}

Mesh HillModel() {
    Mesh mesh;
    AddRound(mesh, {0, -0.5f, 0}, 0.36f, 1.5f, 1.86f, Color::Hex(0xB07F55), true, 32);
    AddRound(mesh, {0, -0.14f, 0}, 0.14f, 1.92f, 1.86f, Color::Hex(0x8FD27A), true, 32);
    return mesh;
}

Mesh SailsModel() {
    Mesh mesh;
    for (int i = 0; i < 4; ++i) {
        const float angle = static_cast<float>(i) * std::numbers::pi_v<float> / 2 + 0.3f;
        const auto turned = [&](float x, float y, float z) {
            return Vector3{x * std::cos(angle) - y * std::sin(angle), x * std::sin(angle) + y * std::cos(angle), z};
        };
        const auto board = [&](float left, float right, float from, float to, float z, Color color) {
            Solid solid(mesh, turned((left + right) / 2, (from + to) / 2, z), color);
            const auto face = [&](float depth) {
                solid.Face({turned(left, from, depth), turned(right, from, depth), turned(right, to, depth),
                            turned(left, to, depth)});
            };
            face(z - 0.015f);
            face(z + 0.015f);
            solid.Face({turned(left, from, z - 0.015f), turned(left, to, z - 0.015f), turned(left, to, z + 0.015f),
                        turned(left, from, z + 0.015f)});
            solid.Face({turned(right, from, z - 0.015f), turned(right, to, z - 0.015f), turned(right, to, z + 0.015f),
                        turned(right, from, z + 0.015f)});
        };
        board(0.02f, 0.26f, 0.25f, 0.98f, 0.03f, Cream);
        board(-0.025f, 0.025f, 0, 1.02f, 0, DarkWood);
    }
    AddBox(mesh, {0, 0, -0.03f}, {0.16f, 0.16f, 0.1f}, Gold);
    return mesh;
}

}
