#include "Modules/Isometric/Models/IsoSpriteRotator.h"

#include "Engine/Scene/SpriteRenderer.h"
#include "Modules/Graphics/CustomSpriteRenderer.h"
#include "Modules/Isometric/Models/SpriteRotation.h"
#include "Tests/Modules/Graphics/GraphicsTest.h"

namespace Velmora::Isometric::inline Models {
namespace {

using Engine::Matrix3x2;
using Engine::Vector2;
using Engine::Vector3;

void ExpectNear(Vector2 actual, Vector2 expected) { EXPECT_LT(Distance(actual, expected), 1e-3f); }

TEST(SpriteRotationTest, AQuarterTurnSwapsTheAxesOfAPictureOnTheFloor) {
    const Matrix3x2 turned = TurnOnFloor(1.5707963f, 0.5f, {3, 1});
    ExpectNear(turned * Vector2{1, 0}, {0, 1.5f});
    ExpectNear(turned * Vector2{0, 1}, {-2, 0});
}

TEST(SpriteRotationTest, RemovingTheSlantKeepsTheShapeOfARoundPicture) {
    for (int degrees = -180; degrees <= 180; degrees += 15) {
        const Matrix3x2 turned = TurnOnFloor(static_cast<float>(degrees) * 0.0174533f, 0.6f, {1, 1.7f});
        const auto [turn, scale] = WithoutSlant(turned);
        const Matrix3x2 plain = Matrix3x2::Place({}, turn, scale);
        // Both matrices map the unit circle to the same ellipse.
        const auto shape = [](const Matrix3x2& m) {
            return Vector3{m.a * m.a + m.c * m.c, m.b * m.b + m.d * m.d, m.a * m.b + m.c * m.d};
        };
        EXPECT_LT((shape(plain) - shape(turned)).Length(), 1e-3f) << degrees;
    }
    const auto [turn, scale] = WithoutSlant(Matrix3x2::Scale({1, 2}));
    EXPECT_EQ(turn, 0) << "a picture that is not rotated stays upright";
    ExpectNear(scale, {1, 2});
}

struct IsoSpriteRotatorTest : Graphics::GraphicsTest {
    IsoSpriteRotatorTest() { sprites["shadow"] = {.texture = &page, .source = {0, 0, 50, 50}}; }

    Engine::Object& prop = world.Root().AddChild("Prop");
    Engine::Object& shadow = prop.AddChild("Shadow");
};

TEST_F(IsoSpriteRotatorTest, ThePictureKeepsItsAreaWhenItsParentIsRotated) {
    prop.SetRotation({0, 45, 0});
    shadow.Add<IsoSpriteRotator>();
    ExpectNear(shadow.WorldMatrix() * Vector2{1, 2}, {1, 2});
    for (const float yaw : {90.0f, 200.0f}) {
        prop.SetRotation({0, yaw, 0});
        frame.Run(0.02);
        const float squash = 1 - 0.35f / 2;
        const Matrix3x2 expected = TurnOnFloor((yaw - 45) * 0.0174533f, squash, {1, 1});
        EXPECT_NEAR(shadow.WorldMatrix().Determinant(), expected.Determinant(), 1e-3) << yaw;
    }
}

TEST_F(IsoSpriteRotatorTest, AGeneratedMeshIsRotatedUntilTheRotatorIsDisabled) {
    auto& picture = shadow.Add<Graphics::CustomSpriteRenderer>(scene, graphics);
    picture.SetSprite("shadow");
    const auto before = picture.mesh.bounds;
    shadow.SetScale(3);
    auto& rotator = shadow.Add<IsoSpriteRotator>();
    prop.SetRotation({0, 135, 0});
    frame.Run(0.02);
    EXPECT_EQ(shadow.Scale(), Vector3(1, 1, 1));
    EXPECT_NEAR(shadow.WorldMatrix().a, 1, 1e-4);
    EXPECT_GT(picture.mesh.bounds.width, before.width * 1.1f);
    EXPECT_LT(picture.mesh.bounds.height, before.height * 0.9f);

    const auto turned = picture.mesh.bounds;
    picture.Rebuild();
    EXPECT_EQ(picture.mesh.bounds, turned);
    rotator.SetEnabled(false);
    EXPECT_EQ(picture.mesh.bounds, before);
}

}
}
