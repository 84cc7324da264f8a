/*
 * Checks how a lit isometric model gets its colours, its lighter edges and its place on the
 * screen. Single normals go directly to LightOn, while whole meshes, built as one square, go
 * through Shade, whose vertices and indices are compared. The component test changes fields
 * directly, calls NotifyChanged or Apply, and then reads the result back from the mesh properties
 * with ReadLook. The last test reads palette entries from text.
 */
#include <gtest/gtest.h>

#include <numeric>

#include "Modules/Isometric/Models/IsoCubeLight.h"
#include "Modules/Isometric/Models/IsoModelMesh.h"
#include "Modules/Isometric/Models/IsoModelRenderer.h"
#include "Tests/Modules/Graphics/GraphicsTest.h"

namespace Velmora::Isometric::inline Models {
namespace {

using Engine::Vector3;

// The length is close to 1, as 0.612² + 0.5² + 0.612² is about 0.999.
constexpr Vector3 Viewer{-0.612f, 0.5f, -0.612f};

struct ModelLightTest : Graphics::GraphicsTest {
    static Graphics::Mesh Square(Color tag) {
        Graphics::Mesh mesh;
        for (const Vector3 corner : {Vector3{0, 0, 0}, {1, 0, 0}, {1, 1, 0}, {0, 1, 0}}) {
            mesh.points.push_back({.position = corner, .normal = {0, 0, -1}, .color = tag});
        }
        // Two triangles share the diagonal from corner 0 to corner 2, which gives the six indices
        // that the projection test counts.
        mesh.parts = {{0, 2, 1, 0, 3, 2}};
        return mesh;
    }
};

TEST_F(ModelLightTest, EachDirectionHasItsColour) {
    const ModelLight light{.highlightStrengthX = 0, .highlightStrengthZ = 0, .fresnelStrength = 0};
    const struct {
        Vector3 normal;
        Color shade;
    } cases[] = {{{0, 1, 0}, light.top}, {{0, -1, 0}, light.bottom}, {{-1, 0, 0}, light.sideX}, {{0, 0, -1}, light.sideZ}};
    for (const auto& [normal, shade] : cases) EXPECT_EQ(LightOn(light, normal, Viewer).shade, shade);
    // 0.7071 is the sine and the cosine of 45 degrees, so the top and sideZ have equal parts in
    // this normal.
    EXPECT_NEAR(LightOn(light, {0, 0.7071f, -0.7071f}, Viewer).shade.r, 0.9f, 1e-3) << "between the top and the side";
}

TEST_F(ModelLightTest, EdgesAndTheRimAreLighter) {
    const ModelLight light;
    EXPECT_NEAR(LightOn(light, {0, 0.6f, -0.8f}, Viewer).highlight.r, 0.3f, 1e-4);
    EXPECT_EQ(LightOn(light, {0, 0, -1}, Viewer).highlight.r, 0);
    // The angle lies between the normal and the viewer on the Z axis. The rim is strongest at 90
    // degrees, where the surface is seen edge-on; half of it is left at 100 degrees and nothing at
    // 110.
    const auto rimAt = [&](float degrees) {
        const float angle = degrees * 0.0174533f;
        return LightOn(light, {std::sin(angle), 0, std::cos(angle)}, {0, 0, 1}).rim;
    };
    EXPECT_EQ(rimAt(0), 0);
    EXPECT_NEAR(rimAt(90), 0.5f, 1e-3);
    EXPECT_NEAR(rimAt(100), 0.25f, 1e-3);
    EXPECT_NEAR(rimAt(110), 0, 1e-3);
}

TEST_F(ModelLightTest, AModelHasTheLightOfItsParentAndTheColoursOfItsPalette) {
    Engine::Object& place = world.Root().AddChild("Place");
    Engine::Object& object = place.AddChild("Model");
    auto& mesh = object.Add<IsoModelMesh>(scene);
    mesh.mesh = Square({1, 0, 0, 1});
    auto& model = object.Add<IsoModelRenderer>();
    const auto look = [&] { return ReadLook(mesh.properties); };
    // The parent has no light yet, so the defaults of ModelLight are expected.
    EXPECT_EQ(look().light.sideX, ModelLight().sideX);

    auto& light = place.Add<IsoCubeLight>();
    light.sideZ = {0.5f, 0.5f, 0.5f, 1};
    light.fresnelStrength = 0;
    light.NotifyChanged();
    EXPECT_EQ(look().light.sideZ, light.sideZ);

    // The colour of the mesh is nearest to the key of the second entry.
    model.palette = {{{0, 0, 1, 1}, {1, 1, 0, 1}, {}}, {{0.8f, 0.1f, 0, 1}, {0, 1, 0.5f, 1}, {}}};
    model.Apply();
    const auto shaded = Shade(mesh.mesh, {}, look());
    // Red differs from the second key by 0.2 and 0.1, but from blue by 1 in two channels. The
    // replacement {0, 1, 0.5} is then halved by the grey sideZ, as the square faces -Z.
    EXPECT_EQ(shaded.vertices.front().color, (Color{0, 0.5f, 0.25f, 1}));

    // The look holds at most 16 entries, so a palette of 20 is cut. A shorter one arrives
    // unchanged.
    model.palette.resize(20);
    model.Apply();
    EXPECT_EQ(look().palette.size(), 16u);
    model.palette.resize(2);
    model.Apply();
    EXPECT_EQ(look().palette, model.palette);
}

TEST_F(ModelLightTest, AModelIsProjectedWithItsRotation) {
    const auto mesh = Square({});
    const FloorProjection floor;
    // On the screen, the lower edge of the square rises to the left. After a quarter turn, it rises to the right.
    const auto cornerAt = [&](float yaw) { return Shade(mesh, {}, {.groundYaw = yaw}).vertices[1].position; };
    // Vertex 1 is the corner {1, 0, 0}, the right end of the lower edge.
    EXPECT_LT(Distance(cornerAt(0), floor.ToWorld({0, 1})), 1e-5f);
    EXPECT_LT(Distance(cornerAt(-90), floor.ToWorld({1, 0})), 1e-5f);
    EXPECT_EQ(Shade(mesh, {}, {}).indices.size(), 6u);
    EXPECT_TRUE(Shade(mesh, {}, {.groundYaw = 180}).indices.empty()) << "seen from behind";

    // A scale of -1 reverses the winding of the triangles, yet they must not count as seen from
    // behind.
    const auto mirrored = Shade(mesh, Engine::Matrix3x4::Place({}, {}, {-1, 1, 1}), {});
    EXPECT_EQ(mirrored.indices.size(), 6u);
    EXPECT_EQ(mirrored.vertices.front().color, Shade(mesh, {}, {}).vertices.front().color);

    const auto corners = Shade(mesh, {}, {.groundYaw = 30}).vertices;
    for (const auto& corner : corners) {
        EXPECT_TRUE(BoundsOf(mesh, {}, {.groundYaw = 30}).Grown(1e-5f).Contains(corner.position));
    }
}

TEST(PaletteEntryTest, AnEntryIsReadFromTwoOrThreeColours) {
    PaletteEntry entry;
    EXPECT_TRUE(FromText("#FF0000 #00FF00", entry));
    // The missing third colour becomes opaque white.
    EXPECT_EQ(entry, (PaletteEntry{{1, 0, 0, 1}, {0, 1, 0, 1}, {1, 1, 1, 1}}));
    EXPECT_TRUE(FromText("#F00 #0F0 #0000FF00", entry));
    EXPECT_EQ(entry.fresnel, (Color{0, 0, 1, 0}));
    for (const char* wrong : {"", "#F00", "#F00 green", "#F00 #F00 #F00 #F00"})
        EXPECT_FALSE(FromText(wrong, entry)) << wrong;
}

}
}
