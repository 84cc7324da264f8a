#pragma once

#include "Engine/Drawing/Image.h"
#include "Engine/Drawing/Sprite.h"

#include <cstddef>
#include <optional>
#include <span>
#include <string>
#include <vector>

namespace Engine::Assets {

// Many pictures on a few large pages, as one file: Tools/Art writes it, the game reads it.
struct AtlasFile {
    // Its texture is still missing: `page` says which of the pages it lies on.
    struct Entry {
        Drawing::Sprite sprite;
        std::size_t page = 0;
    };

    std::vector<Drawing::Image> pages;
    std::vector<Entry> entries;

    std::vector<std::byte> Write() const;

    // A file that was cut or changed gives nothing and a word in `problem`. It is never read beyond its end, and every
    // sprite it gives lies on its page.
    static std::optional<AtlasFile> Read(std::span<const std::byte> file, std::string& problem);
};

}
