#pragma once

#include "Modules/Graphics/Material.h"

namespace Velmora::Graphics {

// Up to four properties in which a material differs from its template.
class MaterialProps {
public:
    static constexpr int32_t Capacity = 4;

    enum class Kind : uint8_t { None, Texture, Float, Vector, Color };
    struct Entry {
        int32_t id = 0;
        Kind kind = Kind::None;
        TextureHandle texture;
        Vector4 value{};

        bool operator==(const Entry& other) const;
    };

    bool IsEmpty() const { return m_count == 0; }

    // Throws std::logic_error if there would be a fifth entry.
    void Set(Entry entry);
    // A texture that is null or destroyed removes the property.
    void SetTexture(int32_t id, TextureHandle texture);
    void SetFloat(int32_t id, float value) { Set({id, Kind::Float, {}, {value}}); }
    void SetVector(int32_t id, Vector4 value) { Set({id, Kind::Vector, {}, value}); }
    void SetColor(int32_t id, Engine::Color color) { Set({id, Kind::Color, {}, {color.r, color.g, color.b, color.a}}); }
    void Remove(int32_t id);

    int32_t IndexOf(int32_t id) const;
    std::span<const Entry> Entries() const { return std::span(m_entries).first(static_cast<size_t>(m_count)); }

    void ApplyTo(Material& material) const;
    bool TexturesAlive() const;

    bool operator==(const MaterialProps& other) const { return std::ranges::equal(Entries(), other.Entries()); }
    size_t Hash() const;

private:
    std::array<Entry, Capacity> m_entries;  // sorted by id
    int32_t m_count = 0;
};

// Equal numbers give the same hash, and so do all NaNs.
size_t HashWith(size_t hash, size_t more);
size_t HashWith(size_t hash, float more);
// NaNs are equal to each other here.
bool IsSame(float a, float b);

}
