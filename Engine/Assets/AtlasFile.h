#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

namespace Engine::Assets {

// Distances from the four sides of a box, in pixels.
struct AtlasEdges {
    float left = 0, top = 0, right = 0, bottom = 0;
};

// Where one picture lies on a page, and how a screen places it.
struct AtlasSprite {
    std::string name;
    uint16_t page = 0;
    uint16_t x = 0, y = 0, width = 0, height = 0;
    // How far the pixels reach beyond the box that layouts see: a shadow does. Negative where empty margins were cut.
    AtlasEdges outset;
    // How much of each side, counted from the edge of the pixels, keeps its size when the picture is stretched.
    AtlasEdges border;
    // The point of the box that sits at the object's position, from its left and lower edge, 0 to 1.
    float pivotX = 0.5f, pivotY = 0.5f;
    float pixelsPerUnit = 1;
};

// Rows from the top, red, green, blue, alpha, colours multiplied by alpha: what a texture takes as it is.
struct AtlasPage {
    uint16_t width = 0, height = 0;
    std::vector<std::byte> pixels;
};

// Many pictures on a few large pages. Around each picture its edge is repeated, and each starts at a multiple of four
// pixels, so that the first two steps of mipmaps never mix neighbours.
struct Atlas {
    std::vector<AtlasPage> pages;
    std::vector<AtlasSprite> sprites;
};

std::vector<std::byte> WriteAtlas(const Atlas& atlas);

// Reads what WriteAtlas wrote. A file that was cut or changed gives nothing and a word in `problem`; it is never read
// beyond its end, and a sprite never lies outside its page.
std::optional<Atlas> ReadAtlas(std::span<const std::byte> file, std::string& problem);

}
