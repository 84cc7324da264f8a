#include "Modules/Graphics/CustomSpriteRenderer.h"

#include "Modules/Graphics/Recolouring/GradientRender.h"
#include "Modules/Graphics/Recolouring/LutRenderer.h"
#include "Tests/Modules/Graphics/GraphicsTest.h"

namespace Velmora::Graphics {
namespace {

// Twice the area of the triangle. Negative if it is seen from behind.
float Facing(const Mesh& mesh, size_t part, size_t triangle) {
    const uint16_t* i = &mesh.parts[part][triangle * 3];
    const Vector2 a = mesh.points[i[0]].position.Flat();
    const Vector2 b = mesh.points[i[1]].position.Flat() - a, c = mesh.points[i[2]].position.Flat() - a;
    return b.y * c.x - b.x * c.y;
}

TEST_F(GraphicsTest, MirroredSpritesKeepTheirPivotAndFaceTheCamera) {
    // 20 x 10 pixels, of which 4 columns on the left were trimmed.
    sprites["boat"] = {
        .texture = &page, .source = {8, 32, 16, 10}, .trimmed = {.left = 4}, .pivot = {0, 0}, .pixelsPerUnit = 10};
    auto& boat = world.Root().AddChild("boat").Add<CustomSpriteRenderer>(scene, graphics);
    boat.SetSprite("boat");
    const struct {
        bool flipX, flipY;
        Rect bounds;
    } cases[] = {{false, false, {0.4f, 0, 1.6f, 1}},
                 {true, false, {-2, 0, 1.6f, 1}},
                 {false, true, {0.4f, -1, 1.6f, 1}},
                 {true, true, {-2, -1, 1.6f, 1}}};
    for (const auto& [flipX, flipY, bounds] : cases) {
        boat.SetFlipX(flipX);
        boat.SetFlipY(flipY);
        EXPECT_NEAR(boat.mesh.bounds.x, bounds.x, 1e-5f);
        EXPECT_NEAR(boat.mesh.bounds.y, bounds.y, 1e-5f);
        EXPECT_NEAR(boat.mesh.bounds.width, bounds.width, 1e-5f);
        for (size_t i = 0; i < 2; ++i) EXPECT_NEAR(Facing(boat.mesh, 0, i), 1.6f, 1e-5f);
    }
    EXPECT_EQ(boat.mesh.points[0].uv, (Vector2{8 / 64.0f, 42 / 64.0f}));
}

TEST_F(GraphicsTest, TheMeshIsRebuiltWhenItsSpriteOrColourChanges) {
    auto& object = world.Root().AddChild("boat");
    auto& boat = object.Add<CustomSpriteRenderer>(scene, graphics);
    int rebuilt = 0;
    const auto subscription = boat.MeshRebuilt.Subscribe([&](Mesh&) { ++rebuilt; });
    boat.SetSprite("boat");
    EXPECT_EQ(rebuilt, 1);
    EXPECT_TRUE(boat.mesh.points.empty());

    sprites["boat"] = {.texture = &page, .source = {0, 0, 16, 16}};
    atlasesChanged.Fire();
    EXPECT_EQ(boat.mesh.points.size(), 4u);
    EXPECT_EQ(boat.SharedMaterial(), &graphics.materials.Get(nullptr, page));

    boat.SetColor({1, 1, 1, 0.999995f});
    EXPECT_EQ(rebuilt, 2);
    boat.SetColor({1, 0.5f, 0, 1});
    EXPECT_EQ(rebuilt, 3);
    EXPECT_EQ(boat.mesh.points[3].color, (Color{1, 128 / 255.0f, 0, 1}));

    object.SetActive(false);
    sprites.clear();
    atlasesChanged.Fire();
    EXPECT_EQ(rebuilt, 3);
    object.SetActive(true);
    EXPECT_EQ(rebuilt, 4);
    EXPECT_TRUE(boat.mesh.points.empty());

    // The mesh must not be rebuilt after the texture of its sprite has been destroyed.
    auto own = std::make_unique<Engine::Drawing::Texture>(Engine::Drawing::Image(8, 8));
    const Engine::Drawing::Sprite picture{.texture = own.get(), .source = {0, 0, 8, 8}};
    boat.SetSprite(&picture);
    EXPECT_EQ(rebuilt, 5);
    own.reset();
    atlasesChanged.Fire();
    EXPECT_EQ(rebuilt, 5);
    EXPECT_FALSE(boat.materials.front());
}

TEST_F(GraphicsTest, SpritesWithEqualGradientsShareAMaterial) {
    sprites["coat"] = {.texture = &page, .source = {0, 0, 16, 16}};
    const auto make = [&](const char* text) -> GradientRender& {
        Engine::Object& object = world.Root().AddChild("coat");
        // Does the same as a template: adds all components first, and then enables them in the same order.
        object.SetActive(false);
        auto& colors = object.Add<GradientRender>(graphics);
        Gradient gradient;
        EXPECT_TRUE(FromText(text, gradient));
        colors.SetGradient(gradient);
        auto& coat = object.Add<CustomSpriteRenderer>(scene, graphics);
        coat.material = "Gradient";
        coat.sprite = "coat";
        object.SetActive(true);
        return colors;
    };
    const auto materialOf = [](const Engine::Component& component) {
        return component.Owner().Get<MeshRenderer>()->SharedMaterial();
    };
    auto& red = make("0 #000, 1 #f00");
    EXPECT_EQ(materialOf(red), materialOf(make("0 #000000, 1 #ff0000ff")));
    EXPECT_NE(materialOf(red), materialOf(make("0 #000, 1 #ff0000fe")));
    const Material* base = &graphics.materials.Get(graphics.materials.FindTemplate("Gradient"), page);
    EXPECT_NE(materialOf(red), base);
    red.SetEnabled(false);
    EXPECT_EQ(materialOf(red), base);
    EXPECT_TRUE(warnings.empty());

    // The default material supports no gradients. There is only one warning about that.
    auto* coat = red.Owner().Get<CustomSpriteRenderer>();
    red.SetEnabled(true);
    coat->material = "Default";
    coat->Rebuild();
    coat->Rebuild();
    EXPECT_EQ(materialOf(red), &graphics.materials.Get(nullptr, page));
    ASSERT_EQ(warnings.size(), 1u);
    EXPECT_NE(warnings[0].find("GradientRender 'coat': material 'Default (texture"), std::string::npos);
}

TEST_F(GraphicsTest, ARebuiltMeshKeepsItsRowOfTheLookupTable) {
    sprites["coat"] = {.texture = &page, .source = {0, 0, 16, 16}};
    const Engine::Drawing::Texture table = MakePage(256, 4);
    graphics.materials.AddTemplate("Coats", Shader::Lookup).properties.Set(LutId, TextureHandle(table));
    Engine::Object& object = world.Root().AddChild("coat");
    auto& coat = object.Add<CustomSpriteRenderer>(scene, graphics);
    coat.material = "Coats";
    auto& colors = object.Add<LutRenderer>(graphics);
    colors.SetLutIndex(3);
    coat.SetSprite("coat");
    EXPECT_EQ(coat.mesh.points.back().uv1, (Vector2{3, 0}));
    const auto look = [&] { return *LookOf(*coat.SharedMaterial(), coat.properties); };
    EXPECT_EQ(look().table, &table);
    const Material* before = coat.SharedMaterial();
    colors.SetLut(page);
    EXPECT_EQ(look().table, &page);
    const Engine::Drawing::Texture noRows = MakePage(256, 0);
    colors.SetLut(noRows);
    EXPECT_EQ(look().table, nullptr);
    colors.SetLut({});
    EXPECT_EQ(coat.SharedMaterial(), before);
    colors.SetEnabled(false);
    EXPECT_EQ(coat.mesh.points.back().uv1, Vector2());

    // The object "plain" has no component that builds a mesh. On such an object, LutRenderer and GradientRender set
    // properties of the MeshRenderer, and don't change its mesh or materials.
    Engine::Object& plain = world.Root().AddChild("plain");
    auto& renderer = plain.Add<MeshRenderer>(scene);
    plain.Add<LutRenderer>(graphics).SetLutIndex(2);
    EXPECT_EQ(*renderer.properties.Find<float>(LutIndexId), 2);
    auto& ramp = plain.Add<GradientRender>(graphics);
    EXPECT_EQ(*renderer.properties.Find<TextureHandle>(GradientTexId), TextureHandle(graphics.ramps.Get(&ramp.gradient)));
}

}
}
