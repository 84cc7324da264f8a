#include "Engine/Math/Color.h"
#include "Engine/Math/Matrix3x4.h"

#include <gtest/gtest.h>

namespace Engine::Math {

namespace {
void ExpectNear(Vector2 actual, Vector2 expected) {
    EXPECT_NEAR(actual.x, expected.x, 1e-4f);
    EXPECT_NEAR(actual.y, expected.y, 1e-4f);
}
}

TEST(MatrixTest, AChildIsScaledThenTurnedThenMovedInsideItsParent) {
    const Matrix3x2 parent = Matrix3x2::Place({10, 0}, 90, {2, 2});
    const Matrix3x2 child = Matrix3x2::Place({3, 0}, 0, {1, 5});
    const Vector2 tip = parent * child * Vector2{0, 1};
    ExpectNear(tip, {0, 6});
    ExpectNear((parent * child).Inverse() * tip, {0, 1});
}

TEST(MatrixTest, ARotatingCardGetsNarrowerAndIsThenMirrored) {
    ExpectNear(Matrix3x2::Place({5, 5}, Vector3{0, 60, 0}) * Vector2{2, 3}, {6, 8});
    EXPECT_EQ(Matrix3x2::Place({}, Vector3{0, 90, 0}).Determinant(), 0);
    EXPECT_TRUE(Matrix3x2::Place({}, Vector3{0, 120, 0}).IsMirrored());
    EXPECT_FALSE(Matrix3x2::Place({}, Vector3{180, 180, 0}).IsMirrored());
}

TEST(MatrixTest, A3DMatrixReturnsItsRotationAndMatchesThe2DMatrix) {
    for (const Vector3 degrees : {Vector3(0, 0, 0), Vector3(20, -130, 75), Vector3(-80, 45, -160), Vector3(0, 90, 30)}) {
        const auto space = Matrix3x4::Place({1, 2, 3}, degrees, {2, 3, 4});
        const Vector3 found = space.Degrees();
        EXPECT_LT((found - degrees).Length(), 1e-3f) << found.x << " " << found.y << " " << found.z;
        ExpectNear(space.Flat() * Vector2{5, 7}, Matrix3x2::Place({1, 2}, degrees, {2, 3}) * Vector2{5, 7});
    }
}

TEST(ColorTest, ValidColoursAreParsedAndOtherTextsAreRejected) {
    EXPECT_EQ(Color::Parse("#1F8C90"), Color::Hex(0x1F8C90));
    EXPECT_EQ(Color::Parse("F00"), (Color{1, 0, 0, 1}));
    EXPECT_EQ(Color::Parse("#FFD76A80")->ToText(), "#FFD76A80");
    for (const char* wrong : {"", "#", "#12", "#12345", "#GGGGGG", "-12345", "#1234567890"}) {
        EXPECT_FALSE(Color::Parse(wrong)) << wrong;
    }
}

TEST(ColorTest, PremultipliedColoursAreClamped) {
    EXPECT_EQ((Color{1, 0.5f, 0, 0.5f}.Premultiplied()), 0x80004080u);
    EXPECT_EQ((Color{2, -1, 1, 1}.Premultiplied()), 0xFFFF00FFu);
}

}
