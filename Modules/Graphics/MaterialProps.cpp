#include "Modules/Graphics/MaterialProps.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <limits>
#include <stdexcept>

namespace Velmora::Graphics {

size_t HashWith(size_t hash, size_t more) { return std::rotl((hash ^ more) * 0x9E3779B97F4A7C15, 29); }

size_t HashWith(size_t hash, float more) {
    if (std::isnan(more)) more = std::numeric_limits<float>::quiet_NaN();
    return HashWith(hash, size_t{std::bit_cast<uint32_t>(more == 0 ? 0.0f : more)});
}

bool IsSame(float a, float b) { return a == b || (std::isnan(a) && std::isnan(b)); }

bool MaterialProps::Entry::operator==(const Entry& other) const {
    return id == other.id && kind == other.kind && texture.Identity() == other.texture.Identity() &&
           std::ranges::equal(value, other.value, IsSame);
}

void MaterialProps::Set(Entry entry) {
    const auto end = m_entries.begin() + m_count;
    const auto place = std::ranges::lower_bound(m_entries.begin(), end, entry.id, {}, &Entry::id);
    if (place == end || place->id != entry.id) {
        if (m_count == Capacity) {
            throw std::logic_error("MaterialProps holds at most " + std::to_string(Capacity) + " overrides.");
        }
        std::move_backward(place, end, end + 1);
        ++m_count;
    }
    *place = std::move(entry);
}

void MaterialProps::SetTexture(int32_t id, TextureHandle texture) {
    if (texture) {
        Set({id, Kind::Texture, std::move(texture), {}});
    } else {
        Remove(id);
    }
}

void MaterialProps::Remove(int32_t id) {
    const int32_t index = IndexOf(id);
    if (index < 0) return;
    const auto end = m_entries.begin() + m_count;
    std::move(m_entries.begin() + index + 1, end, m_entries.begin() + index);
    m_entries[static_cast<size_t>(--m_count)] = {};
}

int32_t MaterialProps::IndexOf(int32_t id) const {
    const auto entries = Entries();
    const auto found = std::ranges::find(entries, id, &Entry::id);
    return found == entries.end() ? -1 : static_cast<int32_t>(found - entries.begin());
}

void MaterialProps::ApplyTo(Material& material) const {
    for (const Entry& entry : Entries()) {
        if (entry.kind == Kind::Texture) {
            material.properties.Set(entry.id, entry.texture);
        } else if (entry.kind == Kind::Float) {
            material.properties.Set(entry.id, entry.value[0]);
        } else {
            material.properties.Set(entry.id, entry.value);
        }
    }
}

bool MaterialProps::TexturesAlive() const {
    return std::ranges::all_of(Entries(), [](const Entry& entry) { return entry.kind != Kind::Texture || entry.texture; });
}

size_t MaterialProps::Hash() const {
    size_t hash = static_cast<size_t>(m_count);
    for (const Entry& entry : Entries()) {
        hash = HashWith(hash, static_cast<size_t>(entry.id) << 8 | static_cast<size_t>(entry.kind));
        hash = HashWith(hash, std::bit_cast<size_t>(entry.texture.Identity()));
        for (const float value : entry.value) hash = HashWith(hash, value);
    }
    return hash;
}

}
