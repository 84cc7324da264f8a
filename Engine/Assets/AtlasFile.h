#pragma once

#include "Engine/Drawing/Image.h"
#include "Engine/Drawing/Sprite.h"

#include <cstddef>
#include <optional>
#include <span>
#include <string>
#include <vector>

namespace Engine::Assets {

// A sprite whose texture is not set yet.
struct AtlasEntry {
    Drawing::Sprite sprite;
    std::size_t page = 0;
};

// A parsed atlas file whose pages are still compressed, so that each can be unpacked when it is first needed.
struct PackedAtlas {
    struct Page {
        int width = 0;
        int height = 0;
        std::span<const std::byte> packed;  // points into the file's bytes

        std::optional<Drawing::Image> Unpack() const;
    };

    std::vector<Page> pages;
    std::vector<AtlasEntry> entries;

    // Fails if a sprite reaches beyond its page. Damaged pixels are only found by `Unpack`.
    static std::optional<PackedAtlas> Read(std::span<const std::byte> file, std::string& problem);
};

// Many sprites on a few large images, which are called pages.
struct AtlasFile {
    std::vector<Drawing::Image> pages;
    std::vector<AtlasEntry> entries;

    std::vector<std::byte> Write() const;

    static std::optional<AtlasFile> Read(std::span<const std::byte> file, std::string& problem);
};

}
