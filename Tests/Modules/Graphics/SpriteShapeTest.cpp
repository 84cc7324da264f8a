#include <numeric>

#include "Modules/Graphics/Recolouring/GradientRender.h"
#include "Modules/Graphics/SpriteShape/BakeSpriteShape.h"
#include "Tests/Modules/Graphics/GraphicsTest.h"

namespace Velmora::Graphics {
namespace {

// Twice the area of each triangle. Negative if it is seen from behind.
template <class At>
std::vector<float> AreasOf(std::span<const uint16_t> triangles, At at) {
    std::vector<float> areas;
    for (size_t i = 0; i < triangles.size(); i += 3) {
        const Vector2 a = at(triangles[i]), b = at(triangles[i + 1]) - a, c = at(triangles[i + 2]) - a;
        areas.push_back(b.y * c.x - b.x * c.y);
    }
    return areas;
}

float Sum(const std::vector<float>& values) { return std::accumulate(values.begin(), values.end(), 0.0f); }

struct SpriteShapeTest : GraphicsTest {
    SpriteShapeTest() {
        sprites["grass"] = {.texture = &page, .source = {0, 0, 10, 10}, .pixelsPerUnit = 10};
        sprites["fence"] = {.texture = &page, .source = {20, 0, 20, 5}, .pixelsPerUnit = 10};
        sprites["wall"] = {.texture = &other, .source = {0, 0, 20, 5}, .pixelsPerUnit = 10};
    }
    Engine::Drawing::Texture other = MakePage();

    static Spline Read(const char* text) {
        Spline spline;
        EXPECT_TRUE(FromText(text, spline)) << text;
        return spline;
    }
};

TEST_F(SpriteShapeTest, TheWholeAreaIsFilledAndAllTrianglesFaceTheCamera) {
    const struct {
        const char* line;
        float area;
    } cases[] = {
        {"0 0, 4 0, 4 3, 0 3", 12},
        {"0 3, 4 3, 4 0, 0 0", 12},                                               // the same points in reverse order
        {"0 0, 4 0, 4 4, 2 1, 0 4", 10},                                          // with a concave corner
        {"0 0, 6 0, 6 6, 4 6, 4 2, 2 2, 2 6, 0 6", 28},                           // with a deep notch
        {"0 0, 2 0, 4 0, 4 3, 0 3", 12},                                          // with a point on a straight line
        {"-1 0 0 0.5523, 0 1 0.5523 0, 1 0 0 -0.5523, 0 -1 -0.5523 0", 3.1416f},  // round
    };
    for (const auto& [line, area] : cases) {
        SCOPED_TRACE(line);
        const ShapeGeometry shape = GenerateShape(Read(line), {.fill = "grass"}, *this);
        ASSERT_EQ(shape.segments.size(), 1u);
        EXPECT_LT(shape.segments[0].spriteIndex, 0);
        const auto areas = AreasOf(shape.indices, [&](uint16_t i) { return shape.positions[i].Flat(); });
        EXPECT_NEAR(Sum(areas) / 2, area, area * 0.01f);
        EXPECT_GE(std::ranges::min(areas), -1e-5f);
        // The mesh must stay small: at most 36 tiles with 5 points each, and 64 points for the outline.
        EXPECT_LT(shape.positions.size(), 5 * 36 + 64u);
        // All texture coordinates are inside the sprite.
        for (const Vector2 uv : shape.texCoords) {
            EXPECT_LE(std::max(uv.x, uv.y), 10 / 64.0f + 1e-6f);
            EXPECT_GE(std::min(uv.x, uv.y), -1e-6f);
        }
    }
}

TEST_F(SpriteShapeTest, EdgesKeepTheirWidthInBendsAndFaceTheCamera) {
    const struct {
        const char* line;
        float area;
    } cases[] = {
        {"open 0 0, 8 0", 4},
        {"open 8 0, 0 0", 4},
        {"0 0, 10 0, 10 10, 0 10", 20},
        {"-5 0 0 2.76, 0 5 2.76 0, 5 0 0 -2.76, 0 -5 -2.76 0", 15.7f},
    };
    for (const auto& [line, area] : cases) {
        SCOPED_TRACE(line);
        const ShapeGeometry shape = GenerateShape(Read(line), {.edges = {{.sprite = "fence"}}}, *this);
        const auto at = [&](uint16_t i) { return shape.positions[i].Flat(); };
        float sum = 0;
        size_t point = 0, index = 0;
        for (const ShapeSegment& segment : shape.segments) {
            const auto indices = std::span(shape.indices).subspan(index, static_cast<size_t>(segment.indexCount));
            const auto areas = AreasOf(indices, [&](uint16_t i) { return at(static_cast<uint16_t>(point + i)); });
            EXPECT_GT(std::ranges::min(areas), 0);
            sum += Sum(areas) / 2;
            point += static_cast<size_t>(segment.vertexCount);
            index += static_cast<size_t>(segment.indexCount);
        }
        EXPECT_NEAR(sum, area, area * 0.01f);
    }
    // This profile has a sprite only for edges that face up. Its fill sprite "none" does not exist.
    const SpriteShapeProfile roof{.fill = "none", .edges = {{-45, 45, "fence"}}};
    EXPECT_EQ(GenerateShape(Read("0 0, 10 0, 10 10, 0 10"), roof, *this).segments.size(), 1u);
    // The range of angles in which an edge is used can go beyond 180 degrees.
    const SpriteShapeProfile ground{.edges = {{135, 225, "fence"}}};
    EXPECT_EQ(GenerateShape(Read("0 0, 10 1, 10 10, 0 10"), ground, *this).segments.size(), 1u);
    EXPECT_EQ(GenerateShape(Read("0 1, 10 0, 10 10, 0 10"), ground, *this).segments.size(), 1u);
    EXPECT_TRUE(GenerateShape(Read("3 3"), roof, *this).segments.empty());
    EXPECT_TRUE(GenerateShape({}, roof, *this).segments.empty());
    EXPECT_TRUE(GenerateShape(Read("0 0, nan 0, 10 10"), roof, *this).segments.empty());
    // Four corners point outwards and one points inwards.
    const SpriteShapeProfile corners{.outerCorner = "grass", .innerCorner = "fence"};
    const ShapeGeometry bay = GenerateShape(Read("0 0, 4 0, 4 4, 2 1, 0 4"), corners, *this);
    ASSERT_EQ(bay.segments.size(), 5u);
    EXPECT_EQ(std::ranges::count(bay.segments, 1, &ShapeSegment::spriteIndex), 1);
    // On a very large area, the tiles are enlarged, so that the mesh does not need too many points.
    const SpriteShapeProfile land{.fill = "grass", .edges = {{.sprite = "fence"}}};
    const ShapeGeometry far = GenerateShape(Read("1e7 0, 1.1e7 0, 1.1e7 1e6, 1e7 1e6"), land, *this);
    EXPECT_LT(far.positions.size(), 65536u);
}

TEST_F(SpriteShapeTest, ABakedShapeDoesNotChangeUntilItIsBakedAgain) {
    Engine::Object& object = world.Root().AddChild("pond");
    auto& drawn = object.Add<SpriteShapeRenderer>(scene);
    auto& pond = object.Add<SpriteShapeController>(scene, graphics);
    pond.spline = Read("0 0, 4 0, 4 3, 0 3");
    pond.fill = "grass";
    pond.edge = "fence";
    pond.AfterLoad();
    EXPECT_FALSE(drawn.mesh.points.empty());

    auto& baked = object.Add<BakeSpriteShape>(scene, graphics);
    EXPECT_FALSE(drawn.IsEnabled());
    EXPECT_EQ(baked.mesh.points.size(), drawn.mesh.points.size());
    // The fill and the edge are on the same texture, so they share a material.
    EXPECT_EQ(baked.materials.size(), 1u);
    const Rect before = baked.mesh.bounds;
    pond.spline = Read("0 0, 8 0, 8 3, 0 3");
    pond.edge = "wall";
    pond.AfterLoad();
    EXPECT_EQ(baked.mesh.bounds, before);
    baked.Rebake();
    EXPECT_GT(baked.mesh.bounds.width, before.width);
    ASSERT_EQ(baked.materials.size(), 2u);
    EXPECT_EQ(baked.materials[0]->mainTexture.Get(), &page);
    EXPECT_EQ(baked.materials[1]->mainTexture.Get(), &other);

    // SpriteShapeRenderer can draw edges with sprites from two textures. BakeSpriteShape supports only one texture for
    // all edges, and warns once if there are more.
    pond.profile = {.edges = {{-45, 45, "fence"}, {-180, 180, "wall"}}};
    pond.AfterLoad();
    EXPECT_GT(drawn.materials.size(), 1u);
    baked.Rebake();
    baked.Rebake();
    EXPECT_EQ(baked.materials.size(), 1u);
    EXPECT_EQ(warnings.size(), 1u);

    baked.SetEnabled(false);
    EXPECT_TRUE(drawn.IsEnabled());
    EXPECT_TRUE(pond.modifiers.empty());
    baked.SetEnabled(true);
    EXPECT_FALSE(baked.mesh.points.empty());
    object.Destroy();
    world.FreeDestroyedObjects();

    // Baking also works without a SpriteShapeRenderer.
    Engine::Object& alone = world.Root().AddChild("path");
    auto& path = alone.Add<SpriteShapeController>(scene, graphics);
    path.spline = Read("open 0 0, 4 0");
    path.edge = "fence";
    EXPECT_FALSE(alone.Add<BakeSpriteShape>(scene, graphics).mesh.points.empty());
}

}
}
