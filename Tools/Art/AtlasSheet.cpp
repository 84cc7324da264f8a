// atlas-sheet ATLAS PNG [RRGGBB]: paints every picture of an atlas with its name and size onto a ground of that colour,
// to look at them together.

#include "Engine/Assets/AtlasFile.h"
#include "Tools/Art/Picture.h"

#include <algorithm>
#include <cairo.h>
#include <cstdio>
#include <cstring>
#include <exception>
#include <fstream>
#include <iterator>
#include <string>

namespace {

constexpr int SheetWidth = 1600;
constexpr int Gap = 16;
constexpr int TextHeight = 20;

struct Place {
    int x, y;
};

// In rows, as words stand in a text. Returns the height of all.
int Arrange(const std::vector<Engine::Assets::AtlasSprite>& sprites, std::vector<Place>& places) {
    int x = Gap, y = Gap, row = 0;
    for (const auto& sprite : sprites) {
        int width = std::max<int>(sprite.width, int(sprite.name.size()) * 8);
        if (x + width + Gap > SheetWidth && x > Gap) {
            x = Gap;
            y += row + TextHeight + Gap;
            row = 0;
        }
        places.push_back({x, y});
        x += width + Gap;
        row = std::max<int>(row, sprite.height);
    }
    return y + row + TextHeight + Gap;
}

}

int main(int count, char** arguments) {
    if (count < 3) {
        std::fputs("atlas-sheet ATLAS PNG [RRGGBB]\n", stderr);
        return 2;
    }
    std::ifstream stream(arguments[1], std::ios::binary);
    std::string bytes{std::istreambuf_iterator<char>(stream), {}};
    std::string problem;
    auto atlas = Engine::Assets::ReadAtlas(std::as_bytes(std::span(bytes)), problem);
    if (!atlas) {
        std::fprintf(stderr, "%s: %s\n", arguments[1], problem.c_str());
        return 1;
    }
    unsigned colour = count > 3 ? unsigned(std::stoul(arguments[3], nullptr, 16)) : 0x14666F;

    std::vector<Place> places;
    int height = Arrange(atlas->sprites, places);
    cairo_surface_t* sheet = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, SheetWidth, height);
    cairo_t* context = cairo_create(sheet);
    cairo_set_source_rgb(context, (colour >> 16 & 255) / 255.0, (colour >> 8 & 255) / 255.0, (colour & 255) / 255.0);
    cairo_paint(context);
    for (size_t i = 0; i < places.size(); ++i) {
        const auto& sprite = atlas->sprites[i];
        const auto& page = atlas->pages[sprite.page];
        cairo_surface_t* picture = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, sprite.width, sprite.height);
        for (int y = 0; y < sprite.height; ++y) {
            auto* row = cairo_image_surface_get_data(picture) + ptrdiff_t(y) * cairo_image_surface_get_stride(picture);
            std::memcpy(row, page.pixels.data() + (size_t(sprite.y + y) * page.width + sprite.x) * 4, sprite.width * 4u);
            for (int x = 0; x < sprite.width; ++x) std::swap(row[x * 4], row[x * 4 + 2]);
        }
        cairo_surface_mark_dirty(picture);
        cairo_set_source_surface(context, picture, places[i].x, places[i].y);
        cairo_paint(context);
        cairo_surface_destroy(picture);
        cairo_set_source_rgb(context, 1, 1, 1);
        cairo_set_font_size(context, 13);
        cairo_move_to(context, places[i].x, places[i].y + sprite.height + 15);
        cairo_show_text(context, sprite.name.c_str());
    }
    cairo_surface_write_to_png(sheet, arguments[2]);
    cairo_destroy(context);
    cairo_surface_destroy(sheet);
    return 0;
}
