#include "Modules/Graphics/Optimizer/SpriteGridAtlas.h"

#include "Modules/Graphics/Optimizer/OptimizedSpriteRenderer.h"
#include "Tests/Modules/Graphics/GraphicsTest.h"

namespace Velmora::Graphics {
namespace {

struct SpriteGridAtlasTest : GraphicsTest {
    Engine::Drawing::Texture other = MakePage();
    SpriteGridAtlas atlas{.entries = {{.name = "left",
                                       .cellsW = 2,
                                       .pixelRect = {0, 0, 50, 50},
                                       .sprite = {.texture = &page, .source = {0, 0, 50, 50}}},
                                      {.name = "right",
                                       .cellX = 1,
                                       .cellsW = 3,
                                       .pixelRect = {50, 0, 50, 50},
                                       .sprite = {.texture = &other, .source = {0, 0, 45, 50}, .trimmed = {.left = 5}}}},
                          .sourceSize = {100, 50}};
};

TEST_F(SpriteGridAtlasTest, PartsOfAPictureAreFoundByNameAndCell) {
    const auto *left = &atlas.entries[0].sprite, *right = &atlas.entries[1].sprite;
    EXPECT_EQ(atlas.GetSpriteByName("right"), right);
    EXPECT_EQ(atlas.GetSpriteByName(""), nullptr);
    EXPECT_EQ(atlas.GetSpriteAt(1, 0), left);
    EXPECT_EQ(atlas.GetSpriteAt(3, 0), right);
    EXPECT_EQ(atlas.GetSpriteAt(4, 0), nullptr);
    EXPECT_EQ(atlas.GetSpriteAt(0, 1), nullptr);
}

TEST_F(SpriteGridAtlasTest, PartsOfAPictureAreDrawnAtTheirOriginalPositions) {
    auto& picture = world.Root().AddChild("picture").Add<OptimizedSpriteRenderer>(scene, graphics);
    picture.SetAtlas(&atlas);
    EXPECT_EQ(picture.mesh.bounds, (Rect{-0.5f, -0.25f, 1, 0.5f}));
    ASSERT_EQ(picture.materials.size(), 2u);
    EXPECT_EQ(picture.materials[1]->mainTexture.Get(), &other);
    EXPECT_NEAR(picture.mesh.points[4].position.x, 0.05f, 1e-6f);
    atlas.pivot = {0, 0};
    picture.SetFlipX(true);
    EXPECT_NEAR(picture.mesh.bounds.x, -1, 1e-6f);
    // Pieces are left out when the mesh is full.
    const SpriteGridAtlas crumbs{.entries = std::vector(17000, atlas.entries[0]), .sourceSize = {100, 50}};
    picture.SetAtlas(&crumbs);
    EXPECT_EQ(picture.mesh.points.size(), 65536u);
    EXPECT_EQ(picture.mesh.parts[0].size(), 65536u / 4 * 6);
    picture.SetAtlas(nullptr);
    EXPECT_TRUE(picture.mesh.points.empty());
}

TEST_F(SpriteGridAtlasTest, ABandIsOnlyDrawnWhereThePictureHasPixels) {
    // A picture with borders is stretched in bands. `source` is a band of the picture, `target` is the place where it
    // is drawn, and `content` is the part of the picture that has pixels. `expected` is the part of `target` that is
    // drawn, followed by the part of `source` that is drawn there.
    const struct {
        Span content, source, target;
        std::optional<SliceBand> expected;
    } cases[] = {
        {{0, 50}, {10, 90}, {10, 170}, SliceBand{10, 90, 10, 50}},
        {{50, 100}, {10, 90}, {10, 170}, SliceBand{90, 170, 50, 90}},
        {{0, 50}, {90, 100}, {170, 180}, {}},
        // This band is 0 pixels wide. If the picture has pixels at this place, their colour fills the whole target.
        {{0, 50}, {50, 50}, {20, 80}, SliceBand{20, 80, 50, 50}},
        {{0, 40}, {50, 50}, {20, 80}, {}},
        {{0, 50}, {50, 50}, {20, 20}, {}},
    };
    for (const auto& [content, source, target, expected] : cases) {
        EXPECT_EQ(ResolveSliceBand(content, source, target), expected) << &expected - &cases[0].expected;
    }
}

TEST_F(SpriteGridAtlasTest, AnImageFillsItsRectangleAndKeepsItsBorders) {
    const Rect rect{100, 0, 300, 100};
    const auto areaOf = [](const std::vector<PicturePart>& parts) {
        float area = 0;
        for (const PicturePart& part : parts) area += part.target.width * part.target.height;
        return area;
    };
    // The picture covers the whole rectangle except the trimmed columns.
    const auto stretched = Stretched(atlas, rect);
    EXPECT_NEAR(areaOf(stretched), 300 * 100 * 0.95f, 0.1f);
    EXPECT_EQ(stretched[1].target, (Rect{265, 0, 135, 100}));

    atlas.border = {.left = 10, .right = 10, .top = 20};
    const auto sliced = Sliced(atlas, rect, 0.5f);
    // There is no bottom border, so there are 2 rows. Each has 4 parts, because the middle column lies on both
    // textures. The borders are drawn at twice their size.
    EXPECT_EQ(sliced.size(), 8u);
    EXPECT_EQ(sliced[0].target, (Rect{100, 0, 20, 60}));
    EXPECT_EQ(sliced[1].target, (Rect{100, 60, 20, 40}));
    EXPECT_NEAR(sliced[0].upperRight.x, 10 / 64.0f, 1e-6f);
    EXPECT_NEAR(areaOf(sliced), 300 * 100 - 260 * 100 * 5 / 80.0f, 0.1f);

    // If there is not enough room, the left and right borders are reduced equally.
    for (const PicturePart& part : Sliced(atlas, {0, 0, 10, 100}, 1)) {
        EXPECT_TRUE(part.target.width == 0 || part.target.width == 5) << part.target.width;
    }
    EXPECT_EQ(PreserveAspectRatio(rect, {100, 50}, {1, 0.5f}), (Rect{200, 0, 200, 100}));
    EXPECT_EQ(PreserveAspectRatio({0, 0, 100, 100}, {100, 50}, {0.5f, 0.5f}), (Rect{0, 25, 100, 50}));
}

}
}
