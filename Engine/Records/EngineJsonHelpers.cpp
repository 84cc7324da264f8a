#include "Engine/Records/EngineJsonHelpers.h"

#include <algorithm>

namespace Engine::EngineJsonHelpers {

namespace {

// Calls `member(name, secondName, value)` for each member, in the order of the JSON text. `secondName` is only used for
// reading.
template <class Member>
void Visit(Vector2& value, Member member) {
    member("x", "", value.x), member("y", "", value.y);
}
template <class Member>
void Visit(Vector3& value, Member member) {
    member("x", "", value.x), member("y", "", value.y), member("z", "", value.z);
}
template <class Member>
void Visit(Vector4& value, Member member) {
    member("x", "", value.x), member("y", "", value.y), member("z", "", value.z), member("w", "", value.w);
}
template <class Member>
void Visit(Quaternion& value, Member member) {
    member("x", "", value.x), member("y", "", value.y), member("z", "", value.z), member("w", "", value.w);
}
template <class Member>
void Visit(Color& value, Member member) {
    member("r", "", value.r), member("g", "", value.g), member("b", "", value.b), member("a", "", value.a);
}
template <class Member>
void Visit(Color32& value, Member member) {
    member("r", "", value.r), member("g", "", value.g), member("b", "", value.b), member("a", "", value.a);
}
template <class Member>
void Visit(Vector2Int& value, Member member) {
    member("m_X", "x", value.x), member("m_Y", "y", value.y);
}
template <class Member>
void Visit(Vector3Int& value, Member member) {
    member("m_X", "x", value.x), member("m_Y", "y", value.y), member("m_Z", "z", value.z);
}
template <class Member>
void Visit(Rect& value, Member member) {
    member("m_XMin", "x", value.x), member("m_YMin", "y", value.y);
    member("m_Width", "width", value.width), member("m_Height", "height", value.height);
}
template <class Member>
void Visit(RectInt& value, Member member) {
    member("m_XMin", "x", value.x), member("m_YMin", "y", value.y);
    member("m_Width", "width", value.width), member("m_Height", "height", value.height);
}
template <class Member>
void Visit(Bounds& value, Member member) {
    member("m_Center", "center", value.center), member("m_Extents", "extents", value.extents);
}
template <class Member>
void Visit(BoundsInt& value, Member member) {
    member("m_Position", "position", value.position), member("m_Size", "size", value.size);
}
template <class Member>
void Visit(LayerMask& value, Member member) {
    member("m_Mask", "value", value.value);
}
template <class Member>
void Visit(Matrix4x4& value, Member member) {
    std::string name = "m00";
    for (size_t i = 0; i < 16; ++i) {
        name[1] = static_cast<char>('0' + i / 4);
        name[2] = static_cast<char>('0' + i % 4);
        member(name, "", value.rows[i / 4][i % 4]);
    }
}

template <class T>
T ReadMember(JsonReader& reader) {
    if constexpr (std::is_same_v<T, float>) {
        return reader.Float();
    } else if constexpr (std::is_integral_v<T>) {
        return reader.Int<T>();
    } else {
        return Read<T>(reader);
    }
}

}

template <class T>
void Write(JsonWriter& writer, const T& value) {
    T written = value;
    // The format stores the corner with the smaller coordinates, even if the width or height is negative. A rectangle
    // with a negative size therefore has another position when it is read back.
    if constexpr (std::is_same_v<T, RectInt>) {
        written.x = std::min(value.x, value.x + value.width);
        written.y = std::min(value.y, value.y + value.height);
    }
    writer.StartObject();
    Visit(written, [&]<class M>(std::string_view name, std::string_view, const M& member) {
        writer.Name(name);
        if constexpr (std::is_same_v<M, float>) {
            writer.Float(member);
        } else if constexpr (std::is_integral_v<M>) {
            writer.Int(member);
        } else {
            Write(writer, member);
        }
    });
    writer.EndObject();
}

template <class T>
T Read(JsonReader& reader) {
    if (reader.Token() != JsonToken::StartObject) reader.Fail("expected an object");
    T value{};
    if constexpr (std::is_same_v<T, Color>) value = {0, 0, 0, 0};
    while (reader.Next() == JsonToken::Name) {
        const std::string name = reader.Text();
        reader.Next();
        bool isKnown = false;
        Visit(value, [&]<class M>(std::string_view first, std::string_view second, M& member) {
            if (isKnown || (name != first && (second.empty() || name != second))) return;
            isKnown = true;
            member = ReadMember<M>(reader);
        });
        if (!isKnown) reader.Skip();
    }
    return value;
}

#define QB_JSON_FORM(Type)                               \
    template void Write<Type>(JsonWriter&, const Type&); \
    template Type Read<Type>(JsonReader&);
QB_JSON_FORM(Vector2)
QB_JSON_FORM(Vector3)
QB_JSON_FORM(Vector4)
QB_JSON_FORM(Quaternion)
QB_JSON_FORM(Color)
QB_JSON_FORM(Color32)
QB_JSON_FORM(Vector2Int)
QB_JSON_FORM(Vector3Int)
QB_JSON_FORM(Rect)
QB_JSON_FORM(RectInt)
QB_JSON_FORM(Bounds)
QB_JSON_FORM(BoundsInt)
QB_JSON_FORM(LayerMask)
QB_JSON_FORM(Matrix4x4)

}
