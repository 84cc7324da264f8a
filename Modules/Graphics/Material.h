#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "Engine/Drawing/Texture.h"
#include "Engine/Math/Color.h"

namespace Velmora::Graphics {

using TextureHandle = Engine::Handle<const Engine::Drawing::Texture>;
using Vector4 = std::array<float, 4>;

constexpr int32_t PropertyId(std::string_view name) {
    uint32_t hash = 2166136261u;
    for (const char letter : name) hash = (hash ^ static_cast<uint8_t>(letter)) * 16777619u;
    return static_cast<int32_t>(hash);
}

inline constexpr int32_t GradientTexId = PropertyId("_GradientTex");
inline constexpr int32_t LutId = PropertyId("_Lut");
inline constexpr int32_t LutIndexId = PropertyId("_LutIndex");

// Values of shader properties, by their ids. Each renderer has its own block, which overrides that of the material.
class PropertyBlock {
public:
    using Value = std::variant<float, Vector4, std::vector<Vector4>, TextureHandle>;

    void Set(int32_t id, Value value) { m_values.insert_or_assign(id, std::move(value)); }
    void Remove(int32_t id) { m_values.erase(id); }

    template <class T>
    const T* Find(int32_t id) const {
        const auto found = m_values.find(id);
        return found == m_values.end() ? nullptr : std::get_if<T>(&found->second);
    }

private:
    std::map<int32_t, Value> m_values;
};

enum class Shader : uint8_t {
    Sprite,
    // The texture is grey. The brightness of each pixel selects its colour from the ramp "_GradientTex", a texture with
    // a row of colours.
    Gradient,
    // Like Gradient, but with "_Lut", a table with a ramp in each row. Each vertex of the mesh contains the index of
    // its row. If the renderer sets "_LutIndex", that row is used for the whole mesh.
    Lookup,
};

// Materials are shared, so they must not change while they are in use.
struct Material : Engine::HandleTarget {
    explicit Material(std::string name, Shader shader = Shader::Sprite) : name(std::move(name)), shader(shader) {}
    Material(std::string name, const Material& other)
        : name(std::move(name)), shader(other.shader), mainTexture(other.mainTexture), properties(other.properties) {}

    // Whether the shader uses the property.
    bool HasProperty(int32_t id) const;

    std::string name;
    Shader shader;
    TextureHandle mainTexture;
    PropertyBlock properties;
};

}
