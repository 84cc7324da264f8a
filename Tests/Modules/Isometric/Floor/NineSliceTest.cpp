#include "Modules/Isometric/Floor/NineSlice.h"

#include <algorithm>

#include "Modules/Isometric/Floor/IsoNineSliceRenderer.h"
#include "Tests/Modules/Graphics/GraphicsTest.h"

namespace Velmora::Isometric::inline Floor {
namespace {

using Engine::Vector2;

struct NineSliceTest : Graphics::GraphicsTest {
    // A sprite whose size is given in pixels. 100 pixels are one unit. `x` is the sprite's position on the texture.
    Engine::Drawing::Sprite Picture(float width, float height, float x = 0) const {
        return {.texture = &page, .source = {x, 0, width, height}};
    }

    Graphics::Mesh Build(const NineSlicePictures& pictures, Vector2 size, int32_t seed = 0) const {
        Graphics::Mesh mesh;
        std::vector<Graphics::TextureHandle> textures;
        AddNineSlice(mesh, textures, pictures, size, seed, FloorProjection());
        EXPECT_EQ(textures.size(), mesh.parts.size());
        return mesh;
    }

    // Sum of the areas of all triangles, in floor units. The triangles must all face the same way.
    static float AreaOf(const Graphics::Mesh& mesh) {
        float area = 0;
        const auto& part = mesh.parts.front();
        for (size_t i = 0; i < part.size(); i += 3) {
            const auto at = [&](size_t corner) {
                return FloorProjection().ToFloor(mesh.points[part[i + corner]].position.Flat());
            };
            const Vector2 a = at(1) - at(0), b = at(2) - at(0);
            const float twice = a.y * b.x - a.x * b.y;
            EXPECT_GE(twice, -1e-4f);
            area += twice / 2;
        }
        return area;
    }

    static std::vector<Vector2> FloorPoints(const Graphics::Mesh& mesh) {
        std::vector<Vector2> points;
        for (const auto& point : mesh.points) points.push_back(FloorProjection().ToFloor(point.position.Flat()));
        return points;
    }
};

TEST_F(NineSliceTest, TilesFillFloorsOfAnySizeExactly) {
    const auto tile = Picture(60, 40);
    for (const Vector2 size : {Vector2{1, 1}, {4, 3}, {0.3f, 7}, {2.5f, 2.5f}}) {
        const auto mesh = Build({.centerTiles = {{&tile}}}, size);
        EXPECT_NEAR(AreaOf(mesh), size.x * size.y, 1e-2f);
        for (const Vector2 point : FloorPoints(mesh)) {
            EXPECT_TRUE(point.x > -1e-3f && point.x < size.x + 1e-3f && point.y > -1e-3f && point.y < size.y + 1e-3f);
        }
    }
    EXPECT_NEAR(AreaOf(Build({.centerTiles = {{&tile}}}, {4, 3}, INT32_MAX)), 12, 1e-2f);
    // Nothing is drawn for invalid sizes, or for floors that need more points than a mesh can have.
    for (const Vector2 nothing : {Vector2{0, 5}, {-3, 5}, {NAN, 1}, {1e9f, 1e9f}}) {
        EXPECT_TRUE(Build({.edgeTopLeft = {{&tile}}, .centerTiles = {{&tile}}}, nothing).points.empty());
    }
}

TEST_F(NineSliceTest, TheSidesEndWhereTheCornersBegin) {
    const auto edge = Picture(30, 10), corner = Picture(40, 40);
    const auto acrossOf = [&](float inset, bool hasCorner) {
        NineSlicePictures pictures{.edgeBottomRight = {{&edge}}, .cornerInset = inset};
        if (hasCorner) pictures.cornerBottom = {&corner};
        auto mesh = Build(pictures, {4, 3});
        // Removes the corner, whose points are the last four.
        if (hasCorner) mesh.points.resize(mesh.points.size() - 4);
        std::vector<float> across;
        for (const auto& point : mesh.points) across.push_back(point.position.x);
        return std::pair(std::ranges::min(across), std::ranges::max(across));
    };
    const float right = FloorProjection().ToWorld({4, 0}).x, inset = 0.1f * FloorProjection().cosine;
    EXPECT_NEAR(acrossOf(0, false).first, 0, 1e-4);
    EXPECT_NEAR(acrossOf(0, false).second, right, 1e-4);
    EXPECT_NEAR(acrossOf(0, true).first, 0.2f, 1e-4);
    EXPECT_NEAR(acrossOf(0.1f, true).first, 0.2f + inset, 1e-4) << "a positive inset leaves a gap";
    EXPECT_NEAR(acrossOf(-0.1f, true).first, 0.2f - inset, 1e-4) << "a negative inset puts the side under the corner";
    EXPECT_NEAR(acrossOf(0.1f, true).second, right - inset, 1e-4);
}

TEST_F(NineSliceTest, TheSeedChoosesTheFirstVariant) {
    const Engine::Drawing::Sprite all[] = {Picture(10, 10, 0), Picture(10, 10, 20), Picture(10, 10, 40)};
    const NineSlicePictures pictures{.edgeBottomRight = {{&all[0]}, {}, {&all[1]}, {&all[2]}}};
    for (const int seed : {0, 1, 2, -1}) {
        // The side's first sprite is centred on the corner of the floor, so only its right half is drawn. On the
        // texture, this half begins at 5, 25 or 45.
        const float left = Build(pictures, {3, 3}, seed).points.front().uv.x * 64;
        const int variant = static_cast<int>(left) / 20;
        EXPECT_EQ(variant, (seed + 3) % 3) << seed;
    }
}

TEST_F(NineSliceTest, ANewTextureStartsANewPartOfTheMesh) {
    const Engine::Drawing::Texture other = MakePage();
    const auto edge = Picture(30, 10), corner = Picture(20, 20);
    auto tile = Picture(60, 40);
    tile.texture = &other;
    const auto mesh = Build({.cornerTop = {&corner}, .edgeTopLeft = {{&edge}}, .centerTiles = {{&tile}}}, {3, 3});
    EXPECT_EQ(mesh.parts.size(), 2u);
}

TEST_F(NineSliceTest, TheMeshFollowsChangesOfTheProfileAndTheSize) {
    sprites["tile"] = Picture(60, 40);
    Engine::Object& object = world.Root().AddChild("Lawn");
    auto& profile = object.Add<IsoNineSliceProfile>();
    ASSERT_TRUE(FromText("tile 5", profile.centerTiles.emplace_back()));
    auto& lawn = object.Add<IsoNineSliceRenderer>(scene, graphics);
    EXPECT_TRUE(lawn.mesh.points.empty());
    lawn.SetProfile(&profile);
    EXPECT_NEAR(AreaOf(lawn.mesh), 12, 1e-2);
    lawn.SetSizeU(2);
    EXPECT_NEAR(AreaOf(lawn.mesh), 6, 1e-2);
    lawn.SetSizeV(-3);
    EXPECT_EQ(lawn.SizeV(), 0);
    EXPECT_TRUE(lawn.mesh.points.empty());
}

}
}
