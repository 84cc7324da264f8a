#include "Engine/Assets/AtlasFile.h"

#include "Engine/Assets/Bytes.h"

#include <lz4.h>
#include <lz4hc.h>

namespace Engine::Assets {

namespace {

constexpr char atlasMark[4] = {'Q', 'A', 'T', '1'};
// Some phones don't support larger textures.
constexpr int largestPage = 4096;

// Atlas files store the measures in this order.
template <class AnySprite, class Visit>
void ForEachMeasure(AnySprite& sprite, Visit visit) {
    for (auto* measure : {&sprite.source.x, &sprite.source.y, &sprite.source.width, &sprite.source.height,
                          &sprite.trimmed.left, &sprite.trimmed.bottom, &sprite.trimmed.right, &sprite.trimmed.top,
                          &sprite.margin, &sprite.pivot.x, &sprite.pivot.y, &sprite.border.left, &sprite.border.bottom,
                          &sprite.border.right, &sprite.border.top, &sprite.pixelsPerUnit}) {
        visit(*measure);
    }
}

bool LiesOn(const PackedAtlas::Page& page, const Drawing::Sprite& sprite) {
    const Rect& source = sprite.source;
    // These comparisons also fail for NaN.
    return source.x >= 0 && source.y >= 0 && source.width > 0 && source.height > 0 &&
           source.Right() <= static_cast<float>(page.width) && source.Top() <= static_cast<float>(page.height) &&
           sprite.pixelsPerUnit > 0;
}

}

std::vector<std::byte> AtlasFile::Write() const {
    ByteWriter writer;
    writer.Bytes(atlasMark, sizeof atlasMark);
    writer.Put(static_cast<std::uint16_t>(pages.size()));
    writer.Put(static_cast<std::uint16_t>(entries.size()));
    for (const auto& [sprite, page] : entries) {
        writer.Put(static_cast<std::uint8_t>(sprite.name.size()));
        writer.Bytes(sprite.name.data(), sprite.name.size());
        writer.Put(static_cast<std::uint16_t>(page));
        ForEachMeasure(sprite, [&](float measure) { writer.Put(measure); });
    }
    for (const Drawing::Image& page : pages) {
        const auto pixels = page.Pixels();
        std::vector<char> packed(static_cast<std::size_t>(LZ4_compressBound(static_cast<int>(pixels.size()))));
        const int size =
            LZ4_compress_HC(reinterpret_cast<const char*>(pixels.data()), packed.data(), static_cast<int>(pixels.size()),
                            static_cast<int>(packed.size()), LZ4HC_CLEVEL_DEFAULT);
        writer.Put(static_cast<std::uint16_t>(page.Width()));
        writer.Put(static_cast<std::uint16_t>(page.Height()));
        writer.Put(static_cast<std::uint32_t>(size));
        writer.Bytes(packed.data(), static_cast<std::size_t>(size));
    }
    return std::move(writer.file);
}

std::optional<PackedAtlas> PackedAtlas::Read(std::span<const std::byte> file, std::string& problem) {
    ByteReader reader{file};
    const auto start = reader.Bytes(sizeof atlasMark);
    if (start.empty() || std::memcmp(start.data(), atlasMark, sizeof atlasMark) != 0) {
        problem = "not an atlas file";
        return {};
    }
    PackedAtlas atlas;
    atlas.pages.resize(reader.Get<std::uint16_t>());
    atlas.entries.resize(reader.Get<std::uint16_t>());
    for (auto& [sprite, page] : atlas.entries) {
        sprite.name = reader.Text(reader.Get<std::uint8_t>());
        page = reader.Get<std::uint16_t>();
        ForEachMeasure(sprite, [&](float& measure) { measure = reader.Get<float>(); });
    }
    for (Page& page : atlas.pages) {
        page.width = reader.Get<std::uint16_t>();
        page.height = reader.Get<std::uint16_t>();
        page.packed = reader.Bytes(reader.Get<std::uint32_t>());
        reader.isComplete &= page.width <= largestPage && page.height <= largestPage;
        if (!reader.isComplete) break;
    }
    if (!reader.isComplete) {
        problem = "the atlas is damaged or cut short";
        return {};
    }
    for (const auto& [sprite, page] : atlas.entries) {
        if (page >= atlas.pages.size() || !LiesOn(atlas.pages[page], sprite)) {
            problem = "the picture '" + sprite.name + "' has an invalid page, area or pixelsPerUnit";
            return {};
        }
    }
    return atlas;
}

std::optional<Drawing::Image> PackedAtlas::Page::Unpack() const {
    Drawing::Image image(width, height);
    const auto pixels = image.Pixels();
    const int size =
        LZ4_decompress_safe(reinterpret_cast<const char*>(packed.data()), reinterpret_cast<char*>(pixels.data()),
                            static_cast<int>(packed.size()), static_cast<int>(pixels.size()));
    if (size != static_cast<int>(pixels.size())) return std::nullopt;
    return image;
}

std::optional<AtlasFile> AtlasFile::Read(std::span<const std::byte> file, std::string& problem) {
    auto packed = PackedAtlas::Read(file, problem);
    if (!packed) return std::nullopt;
    AtlasFile atlas{.entries = std::move(packed->entries)};
    for (const PackedAtlas::Page& page : packed->pages) {
        auto image = page.Unpack();
        if (!image) {
            problem = "the atlas is damaged or cut short";
            return std::nullopt;
        }
        atlas.pages.push_back(*std::move(image));
    }
    return atlas;
}

}
