#include "Modules/Graphics/MaterialStorage.h"

#include "Tests/Modules/Graphics/GraphicsTest.h"

namespace Velmora::Graphics {
namespace {

TEST_F(GraphicsTest, EqualRequestsGetTheSameMaterialUntilItsTextureIsDestroyed) {
    MaterialStorage& storage = graphics.materials;
    const Material& plain = storage.DefaultTemplate();
    auto first = std::make_unique<Engine::Drawing::Texture>(Engine::Drawing::Image(8, 8));
    const TextureHandle a = *first, b = page;

    EXPECT_EQ(&storage.Get(nullptr, {}), &plain);
    const Material* own = &storage.Get(&plain, a);
    EXPECT_EQ(&storage.Get(nullptr, a), own);
    EXPECT_NE(&storage.Get(nullptr, b), own);

    // Removing a property returns the same material as before the property was set.
    const Material* ramp = storage.GetVariant(own, GradientTexId, b);
    EXPECT_NE(ramp, own);
    EXPECT_EQ(ramp->mainTexture, a);
    EXPECT_EQ(*ramp->properties.Find<TextureHandle>(GradientTexId), b);
    EXPECT_EQ(storage.GetVariant(storage.GetVariant(ramp, LutId, b), LutId, {}), ramp);
    EXPECT_EQ(storage.GetVariant(ramp, GradientTexId, {}), own);
    EXPECT_EQ(storage.GetVariant(storage.GetVariant(&plain, LutId, b), LutId, {}), &plain);

    const Engine::Handle<const Material> kept = *own, other = storage.Get(nullptr, b);
    storage.Sweep();
    EXPECT_TRUE(kept);
    first.reset();
    storage.Sweep();
    EXPECT_FALSE(kept);
    EXPECT_TRUE(other);
    EXPECT_EQ(storage.GetVariant(other.Get(), LutId, {}), other.Get());
}

TEST(MaterialPropsTest, UpToFourPropertiesCanBeSetInAnyOrder) {
    MaterialProps one, two;
    one.SetFloat(7, 1);
    one.SetColor(3, {1, 0, 0, 1});
    one.SetVector(5, {0, std::nanf(""), 0, 0});
    two.SetVector(5, {-0.0f, std::nanf("1"), 0, 0});
    two.SetFloat(7, 2);
    two.SetColor(3, {1, 0, 0, 1});
    EXPECT_FALSE(one == two);
    two.SetFloat(7, 1);
    EXPECT_TRUE(one == two);
    EXPECT_EQ(one.Hash(), two.Hash());

    one.SetFloat(1, 0);
    EXPECT_THROW(one.SetFloat(2, 0), std::logic_error);
    one.SetFloat(7, 9);
    one.Remove(5);
    one.SetFloat(2, 0);
    EXPECT_EQ(one.IndexOf(5), -1);
    EXPECT_EQ(one.IndexOf(7), 3);

    Material material("Any");
    one.ApplyTo(material);
    EXPECT_EQ(*material.properties.Find<float>(7), 9);
    EXPECT_EQ(*material.properties.Find<Vector4>(3), (Vector4{1, 0, 0, 1}));
}

}
}
