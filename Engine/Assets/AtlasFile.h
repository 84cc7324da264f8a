#pragma once

#include "Engine/Drawing/Image.h"
#include "Engine/Drawing/Sprite.h"

#include <cstddef>
#include <optional>
#include <span>
#include <string>
#include <vector>

namespace Engine::Assets {

// Its texture is still missing: `page` says which of an atlas's pages it lies on.
struct AtlasEntry {
    Drawing::Sprite sprite;
    std::size_t page = 0;
};

// An atlas as it is opened: its pages stay packed in their file until somebody sees them.
struct PackedAtlas {
    struct Page {
        int width = 0;
        int height = 0;
        std::span<const std::byte> packed;  // of the file

        // None if the page is damaged.
        std::optional<Drawing::Image> Unpack() const;
    };

    std::vector<Page> pages;
    std::vector<AtlasEntry> entries;

    // A file that was cut or changed gives nothing and a word in `problem`. It is never read beyond its end, and every
    // sprite it gives lies on its page. Damage within a page shows when that is unpacked.
    static std::optional<PackedAtlas> Read(std::span<const std::byte> file, std::string& problem);
};

// Many pictures on a few pages, as one file: Tools/Art writes it, the game reads it.
struct AtlasFile {
    std::vector<Drawing::Image> pages;
    std::vector<AtlasEntry> entries;

    std::vector<std::byte> Write() const;

    // The same with all pages unpacked and found good.
    static std::optional<AtlasFile> Read(std::span<const std::byte> file, std::string& problem);
};

}
