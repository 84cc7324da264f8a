#include "Engine/Assets/AtlasFile.h"

#include "Engine/Assets/Bytes.h"

#include <lz4.h>
#include <lz4hc.h>

namespace Engine::Assets {

namespace {

constexpr char mark[4] = {'Q', 'A', 'T', '1'};
// What the graphics chip of every phone takes.
constexpr int largestPage = 4096;

// Every measure of a sprite, in the order of the file.
template <class AnySprite, class Visit>
void ForEachMeasure(AnySprite& sprite, Visit visit) {
    for (auto* measure : {&sprite.source.x, &sprite.source.y, &sprite.source.width, &sprite.source.height,
                          &sprite.trimmed.left, &sprite.trimmed.bottom, &sprite.trimmed.right, &sprite.trimmed.top,
                          &sprite.margin, &sprite.pivot.x, &sprite.pivot.y, &sprite.border.left, &sprite.border.bottom,
                          &sprite.border.right, &sprite.border.top, &sprite.pixelsPerUnit}) {
        visit(*measure);
    }
}

bool LiesOn(const Drawing::Image& page, const Drawing::Sprite& sprite) {
    const Rect& source = sprite.source;
    // Written so that a measure that is no number fails too.
    return source.x >= 0 && source.y >= 0 && source.width > 0 && source.height > 0 &&
           source.Right() <= static_cast<float>(page.Width()) && source.Top() <= static_cast<float>(page.Height()) &&
           sprite.pixelsPerUnit > 0;
}

}

std::vector<std::byte> AtlasFile::Write() const {
    ByteWriter writer;
    writer.Bytes(mark, sizeof mark);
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

std::optional<AtlasFile> AtlasFile::Read(std::span<const std::byte> file, std::string& problem) {
    ByteReader reader{file};
    const auto start = reader.Bytes(sizeof mark);
    if (start.empty() || std::memcmp(start.data(), mark, sizeof mark) != 0) {
        problem = "this is no atlas";
        return {};
    }
    AtlasFile atlas;
    atlas.pages.resize(reader.Get<std::uint16_t>());
    atlas.entries.resize(reader.Get<std::uint16_t>());
    for (auto& [sprite, page] : atlas.entries) {
        sprite.name = reader.Text(reader.Get<std::uint8_t>());
        page = reader.Get<std::uint16_t>();
        ForEachMeasure(sprite, [&](float& measure) { measure = reader.Get<float>(); });
    }
    for (Drawing::Image& page : atlas.pages) {
        const int width = reader.Get<std::uint16_t>();
        const int height = reader.Get<std::uint16_t>();
        const auto packed = reader.Bytes(reader.Get<std::uint32_t>());
        reader.isComplete &= width <= largestPage && height <= largestPage;
        if (!reader.isComplete) break;
        page = Drawing::Image(width, height);
        const auto pixels = page.Pixels();
        const int size =
            LZ4_decompress_safe(reinterpret_cast<const char*>(packed.data()), reinterpret_cast<char*>(pixels.data()),
                                static_cast<int>(packed.size()), static_cast<int>(pixels.size()));
        reader.isComplete &= size == static_cast<int>(pixels.size());
    }
    if (!reader.isComplete) {
        problem = "the atlas is damaged or cut short";
        return {};
    }
    for (const auto& [sprite, page] : atlas.entries) {
        if (page >= atlas.pages.size() || !LiesOn(atlas.pages[page], sprite)) {
            problem = "the picture " + sprite.name + " lies outside its page";
            return {};
        }
    }
    return atlas;
}

}
