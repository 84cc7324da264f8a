// atlas-sheet ATLAS PNG [RRGGBB]: draws all pictures of an atlas with their names into a PNG file, on a background of
// the given colour. A thin frame around each picture shows the size that layouts use.

#include "Engine/Assets/AtlasFile.h"

#include <algorithm>
#include <cstdio>
#include <fstream>
#include <iterator>
#include <string>

#include <cairo.h>

namespace {

constexpr int sheetWidth = 1600;
constexpr int gap = 16;
constexpr int textHeight = 20;

struct Place {
    int x, y;
};

// Returns the height of the sheet.
int Arrange(const Engine::Assets::AtlasFile& atlas, std::vector<Place>& places) {
    int x = gap, y = gap, row = 0;
    for (const auto& [sprite, page] : atlas.entries) {
        const int width = std::max(static_cast<int>(sprite.source.width), static_cast<int>(sprite.name.size()) * 8);
        if (x + width + gap > sheetWidth && x > gap) {
            x = gap;
            y += row + textHeight + gap;
            row = 0;
        }
        places.push_back({x, y});
        x += width + gap;
        row = std::max(row, static_cast<int>(sprite.source.height));
    }
    return y + row + textHeight + gap;
}

void Paint(cairo_t* context, const Engine::Drawing::Image& page, const Engine::Drawing::Sprite& sprite, Place place) {
    const int width = static_cast<int>(sprite.source.width), height = static_cast<int>(sprite.source.height);
    cairo_surface_t* picture = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height);
    for (int y = 0; y < height; ++y) {
        const auto* from = page.At(static_cast<int>(sprite.source.x), static_cast<int>(sprite.source.y) + y);
        auto* to = cairo_image_surface_get_data(picture) + y * cairo_image_surface_get_stride(picture);
        for (int i = 0; i < width * 4; i += 4) {
            to[i] = from[i + 2];
            to[i + 1] = from[i + 1];
            to[i + 2] = from[i];
            to[i + 3] = from[i + 3];
        }
    }
    cairo_surface_mark_dirty(picture);
    cairo_set_source_surface(context, picture, place.x, place.y);
    cairo_paint(context);
    cairo_surface_destroy(picture);

    cairo_set_source_rgba(context, 1, 1, 1, 0.3);
    cairo_set_line_width(context, 1);
    const auto size = sprite.SizeInPixels();
    cairo_rectangle(context, place.x - sprite.trimmed.left, place.y - sprite.trimmed.top, size.x, size.y);
    cairo_stroke(context);
    cairo_set_source_rgb(context, 1, 1, 1);
    cairo_set_font_size(context, 13);
    cairo_move_to(context, place.x, place.y + height + 15);
    cairo_show_text(context, sprite.name.c_str());
}

}

int main(int count, char** arguments) {
    if (count < 3) {
        std::fputs("Usage: atlas-sheet ATLAS PNG [RRGGBB]\n", stderr);
        return 2;
    }
    std::ifstream stream(arguments[1], std::ios::binary);
    const std::string bytes{std::istreambuf_iterator<char>(stream), {}};
    std::string problem;
    const auto atlas = Engine::Assets::AtlasFile::Read(std::as_bytes(std::span(bytes)), problem);
    if (!atlas) {
        std::fprintf(stderr, "%s: %s\n", arguments[1], problem.c_str());
        return 1;
    }
    std::vector<Place> places;
    const int height = Arrange(*atlas, places);
    const unsigned colour = count > 3 ? static_cast<unsigned>(std::stoul(arguments[3], nullptr, 16)) : 0x14666F;

    cairo_surface_t* sheet = cairo_image_surface_create(CAIRO_FORMAT_RGB24, sheetWidth, height);
    cairo_t* context = cairo_create(sheet);
    cairo_set_source_rgb(context, (colour >> 16 & 255) / 255.0, (colour >> 8 & 255) / 255.0, (colour & 255) / 255.0);
    cairo_paint(context);
    for (std::size_t i = 0; i < places.size(); ++i) {
        const auto& [sprite, page] = atlas->entries[i];
        Paint(context, atlas->pages[page], sprite, places[i]);
    }
    const bool isWritten = cairo_surface_write_to_png(sheet, arguments[2]) == CAIRO_STATUS_SUCCESS;
    cairo_destroy(context);
    cairo_surface_destroy(sheet);
    return isWritten ? 0 : 1;
}
