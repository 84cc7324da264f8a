#include "Engine/Assets/AtlasFile.h"

#include <cstring>
#include <lz4.h>
#include <lz4hc.h>
#include <type_traits>

namespace Engine::Assets {

namespace {

constexpr char Mark[4] = {'Q', 'A', 'T', '1'};
// What a phone's graphics chip takes at least.
constexpr int LargestPage = 4096;

struct Writer {
    std::vector<std::byte> file;

    void Bytes(const void* data, size_t size) {
        const auto* bytes = static_cast<const std::byte*>(data);
        file.insert(file.end(), bytes, bytes + size);
    }
    template <class Number> void Put(Number value) {
        static_assert(std::is_arithmetic_v<Number>);
        Bytes(&value, sizeof value);
    }
    void Put(const AtlasEdges& edges) {
        for (float side : {edges.left, edges.top, edges.right, edges.bottom}) Put(side);
    }
};

// Once something is missing, every further read gives zero and `complete` stays false.
struct Reader {
    std::span<const std::byte> rest;
    bool complete = true;

    std::span<const std::byte> Bytes(size_t size) {
        if (size > rest.size()) {
            complete = false;
            return {};
        }
        auto bytes = rest.first(size);
        rest = rest.subspan(size);
        return bytes;
    }
    template <class Number> Number Get() {
        Number value{};
        if (auto bytes = Bytes(sizeof value); !bytes.empty()) std::memcpy(&value, bytes.data(), sizeof value);
        return value;
    }
    AtlasEdges Edges() {
        AtlasEdges edges;
        for (float* side : {&edges.left, &edges.top, &edges.right, &edges.bottom}) *side = Get<float>();
        return edges;
    }
};

}

std::vector<std::byte> WriteAtlas(const Atlas& atlas) {
    Writer writer;
    writer.Bytes(Mark, sizeof Mark);
    writer.Put(uint16_t(atlas.pages.size()));
    writer.Put(uint16_t(atlas.sprites.size()));
    for (const AtlasSprite& sprite : atlas.sprites) {
        writer.Put(uint8_t(sprite.name.size()));
        writer.Bytes(sprite.name.data(), uint8_t(sprite.name.size()));
        for (uint16_t value : {sprite.page, sprite.x, sprite.y, sprite.width, sprite.height}) writer.Put(value);
        writer.Put(sprite.outset);
        writer.Put(sprite.border);
        for (float value : {sprite.pivotX, sprite.pivotY, sprite.pixelsPerUnit}) writer.Put(value);
    }
    for (const AtlasPage& page : atlas.pages) {
        std::vector<std::byte> packed(size_t(LZ4_compressBound(int(page.pixels.size()))));
        int size = LZ4_compress_HC(reinterpret_cast<const char*>(page.pixels.data()),
            reinterpret_cast<char*>(packed.data()), int(page.pixels.size()), int(packed.size()), LZ4HC_CLEVEL_DEFAULT);
        writer.Put(page.width);
        writer.Put(page.height);
        writer.Put(uint32_t(size));
        writer.Bytes(packed.data(), size_t(size));
    }
    return std::move(writer.file);
}

std::optional<Atlas> ReadAtlas(std::span<const std::byte> file, std::string& problem) {
    Reader reader{file};
    auto mark = reader.Bytes(sizeof Mark);
    if (mark.empty() || std::memcmp(mark.data(), Mark, sizeof Mark) != 0) {
        problem = "this is no atlas";
        return {};
    }
    Atlas atlas;
    atlas.pages.resize(reader.Get<uint16_t>());
    atlas.sprites.resize(reader.Get<uint16_t>());
    for (AtlasSprite& sprite : atlas.sprites) {
        auto name = reader.Bytes(reader.Get<uint8_t>());
        sprite.name.assign(reinterpret_cast<const char*>(name.data()), name.size());
        for (uint16_t* value : {&sprite.page, &sprite.x, &sprite.y, &sprite.width, &sprite.height})
            *value = reader.Get<uint16_t>();
        sprite.outset = reader.Edges();
        sprite.border = reader.Edges();
        for (float* value : {&sprite.pivotX, &sprite.pivotY, &sprite.pixelsPerUnit}) *value = reader.Get<float>();
    }
    for (AtlasPage& page : atlas.pages) {
        page.width = reader.Get<uint16_t>();
        page.height = reader.Get<uint16_t>();
        auto packed = reader.Bytes(reader.Get<uint32_t>());
        reader.complete &= page.width <= LargestPage && page.height <= LargestPage;
        if (!reader.complete) break;
        page.pixels.resize(size_t(page.width) * page.height * 4);
        int size = LZ4_decompress_safe(reinterpret_cast<const char*>(packed.data()),
            reinterpret_cast<char*>(page.pixels.data()), int(packed.size()), int(page.pixels.size()));
        if (size != int(page.pixels.size())) reader.complete = false;
    }
    if (!reader.complete) {
        problem = "the atlas is damaged or cut short";
        return {};
    }
    for (const AtlasSprite& sprite : atlas.sprites) {
        bool inside = sprite.page < atlas.pages.size()
            && sprite.x + sprite.width <= atlas.pages[sprite.page].width
            && sprite.y + sprite.height <= atlas.pages[sprite.page].height && sprite.pixelsPerUnit > 0;
        if (!inside) {
            problem = "the picture " + sprite.name + " lies outside its page";
            return {};
        }
    }
    return atlas;
}

}
