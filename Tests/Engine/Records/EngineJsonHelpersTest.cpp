#include "Engine/Records/EngineJsonHelpers.h"

#include <gtest/gtest.h>

namespace Engine::EngineJsonHelpers {
namespace {

template <class T>
std::string ToText(const T& value) {
    JsonWriter writer;
    Write(writer, value);
    return writer.Take();
}

template <class T>
T FromText(std::string_view text) {
    JsonReader reader(text);
    reader.Next();
    return Read<T>(reader);
}

TEST(EngineJsonHelpersTest, SmallValuesAreReadAsTheyWereWritten) {
    const auto check = [](const auto& value, std::string_view text) {
        EXPECT_EQ(ToText(value), text);
        EXPECT_EQ(FromText<std::decay_t<decltype(value)>>(text), value) << text;
    };
    check(Vector2{1, 2.5f}, R"({"x":1,"y":2.5})");
    check(Color32{1, 2, 3, 255}, R"({"r":1,"g":2,"b":3,"a":255})");
    check(Rect{1, 2, 3, 4}, R"({"m_XMin":1,"m_YMin":2,"m_Width":3,"m_Height":4})");
    check(BoundsInt{{1, 2, 3}, {4, 5, 6}}, R"({"m_Position":{"m_X":1,"m_Y":2,"m_Z":3},"m_Size":{"m_X":4,"m_Y":5,"m_Z":6}})");
    check(LayerMask{5}, R"({"m_Mask":5})");
    // With a negative width, `x` is the right edge, but `m_XMin` is always the left one.
    EXPECT_EQ(ToText(RectInt{10, 0, -4, 1}), R"({"m_XMin":6,"m_YMin":0,"m_Width":-4,"m_Height":1})");
}

TEST(EngineJsonHelpersTest, AlternativeNamesAreReadAndUnknownMembersAreSkipped) {
    EXPECT_EQ(FromText<Vector2Int>(R"({"y":2,"z":{"x":7},"m_X":1})"), (Vector2Int{1, 2}));
    EXPECT_EQ(FromText<Matrix4x4>(R"({"m12":5})").rows[1][2], 5);
    EXPECT_EQ(FromText<Matrix4x4>("{}"), Matrix4x4());
    EXPECT_EQ(FromText<Color>("{}"), (Color{0, 0, 0, 0}));
    for (const char* text : {R"({"r":256})", R"({"r":"1"})", "[]"}) EXPECT_THROW(FromText<Color32>(text), JsonError) << text;
}

}
}
