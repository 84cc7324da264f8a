#include "Tools/Art/Picture.h"

#include <cmath>
#include <cstring>
#include <fstream>
#include <iterator>
#include <memory>
#include <sstream>
#include <stdexcept>

#include <cairo.h>
#include <librsvg/rsvg.h>
#include <webp/decode.h>
#include <pugixml.hpp>

namespace Tools::Art {

using Engine::Insets;
using Engine::Drawing::Image;

namespace {

using Surface = std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)>;
using Context = std::unique_ptr<cairo_t, decltype(&cairo_destroy)>;

Surface NewSurface(int width, int height) {
    return {cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height), cairo_surface_destroy};
}

std::uint8_t* Row(cairo_surface_t* surface, int y) {
    return cairo_image_surface_get_data(surface) + static_cast<std::ptrdiff_t>(y) * cairo_image_surface_get_stride(surface);
}

// Cairo stores blue first, and all other code stores red first.
void CopySwapped(std::uint8_t* to, const std::uint8_t* from, int width) {
    for (int x = 0; x < width; ++x, to += 4, from += 4) {
        to[0] = from[2];
        to[1] = from[1];
        to[2] = from[0];
        to[3] = from[3];
    }
}

Image ToImage(cairo_surface_t* surface) {
    cairo_surface_flush(surface);
    Image image(cairo_image_surface_get_width(surface), cairo_image_surface_get_height(surface));
    for (int y = 0; y < image.Height(); ++y) CopySwapped(image.At(0, y), Row(surface, y), image.Width());
    return image;
}

Surface ToSurface(const Image& image) {
    Surface surface = NewSurface(image.Width(), image.Height());
    for (int y = 0; y < image.Height(); ++y) CopySwapped(Row(surface.get(), y), image.At(0, y), image.Width());
    cairo_surface_mark_dirty(surface.get());
    return surface;
}

std::vector<float> Numbers(const pugi::xml_node& node, const char* attribute) {
    std::istringstream text(node.attribute(attribute).value());
    return {std::istream_iterator<float>(text), {}};
}

// One number is for all sides. Of two numbers, the first is for left and right, the second for top and bottom. Four
// numbers are for left, top, right and bottom.
Insets Sides(const std::vector<float>& numbers, float scale) {
    if (numbers.empty()) return {};
    const auto side = [&](std::size_t index) { return numbers[index % numbers.size()] * scale; };
    return {.left = side(0), .bottom = side(3), .right = side(2), .top = side(1)};
}

// One pass of a box blur over a row or column. `step` is the distance between its values in memory.
void BlurLine(float* line, int count, int step, int radius, std::vector<float>& copy) {
    copy.assign(static_cast<std::size_t>(count + 2 * radius + 1), 0.0f);
    for (int i = 0; i < count; ++i) copy[static_cast<std::size_t>(i + radius)] = line[i * step];
    float sum = 0;
    for (int i = 0; i < 2 * radius; ++i) sum += copy[static_cast<std::size_t>(i)];
    for (int i = 0; i < count; ++i) {
        sum += copy[static_cast<std::size_t>(i + 2 * radius)];
        line[i * step] = sum / static_cast<float>(2 * radius + 1);
        sum -= copy[static_cast<std::size_t>(i)];
    }
}

Image Resized(const Image& image, int size) {
    const Surface source = ToSurface(image), target = NewSurface(size, size);
    const Context context(cairo_create(target.get()), cairo_destroy);
    cairo_scale(context.get(), static_cast<double>(size) / image.Width(), static_cast<double>(size) / image.Height());
    cairo_set_source_surface(context.get(), source.get(), 0, 0);
    cairo_pattern_set_filter(cairo_get_source(context.get()), CAIRO_FILTER_BEST);
    cairo_paint(context.get());
    return ToImage(target.get());
}

Engine::Rect Whole(const Image& image) {
    return {0, 0, static_cast<float>(image.Width()), static_cast<float>(image.Height())};
}

// `Sprite::margin` of all pictures that are not seamless.
constexpr float smoothEdge = 2;

}

Picture ReadDrawing(const std::filesystem::path& file, float scale, const std::string& colours) {
    pugi::xml_document document;
    if (const auto result = document.load_file(file.c_str()); !result) {
        throw std::runtime_error(file.string() + ": " + result.description());
    }
    pugi::xml_node root = document.child("svg");
    const auto view = Numbers(root, "viewBox");
    if (view.size() != 4) throw std::runtime_error(file.string() + ": the drawing has no viewBox");
    if (!colours.empty()) {
        root.remove_attribute("class");
        root.append_attribute("class") = colours.c_str();
    }

    GError* error = nullptr;
    const auto check = [&](bool isGood) {
        if (isGood) return;
        const std::string message = file.string() + ": " + (error ? error->message : "could not be drawn");
        g_clear_error(&error);
        throw std::runtime_error(message);
    };
    std::ostringstream text;
    root.print(text, "", pugi::format_raw);
    const std::string svg = text.str();
    const std::unique_ptr<RsvgHandle, decltype(&g_object_unref)> handle(
        rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error), g_object_unref);
    check(handle != nullptr);
    std::ifstream sheet(file.parent_path().parent_path() / "colours.css");
    const std::string css{std::istreambuf_iterator<char>(sheet), {}};
    check(rsvg_handle_set_stylesheet(handle.get(), reinterpret_cast<const guint8*>(css.data()), css.size(), &error));

    const RsvgRectangle area{0, 0, view[2] * scale, view[3] * scale};
    const Surface surface =
        NewSurface(static_cast<int>(std::lround(area.width)), static_cast<int>(std::lround(area.height)));
    const Context context(cairo_create(surface.get()), cairo_destroy);
    check(rsvg_handle_render_document(handle.get(), context.get(), &area, &error));

    Picture picture;
    picture.image = ToImage(surface.get());
    Engine::Drawing::Sprite& sprite = picture.sprite;
    sprite.source = Whole(picture.image);
    // Layouts use the area from (0, 0) to `size`. Shadows and glows lie outside of this area, but inside the viewBox.
    auto size = Numbers(root, "data-size");
    if (size.size() != 2) size = {view[0] + view[2], view[1] + view[3]};
    sprite.trimmed = {.left = view[0] * scale,
                      .bottom = (size[1] - view[1] - view[3]) * scale,
                      .right = (size[0] - view[0] - view[2]) * scale,
                      .top = view[1] * scale};
    sprite.border = Sides(Numbers(root, "data-slice"), scale);
    sprite.margin = root.attribute("data-seamless").as_bool() ? 0.0f : smoothEdge;
    if (const auto pivot = Numbers(root, "data-pivot"); pivot.size() == 2) sprite.pivot = {pivot[0], pivot[1]};
    return picture;
}

Picture ReadWebp(const std::filesystem::path& file, int size) {
    std::ifstream stream(file, std::ios::binary);
    const std::string bytes{std::istreambuf_iterator<char>(stream), {}};
    const auto* data = reinterpret_cast<const std::uint8_t*>(bytes.data());
    WebPDecoderConfig config;
    WebPInitDecoderConfig(&config);
    if (WebPGetFeatures(data, bytes.size(), &config.input) != VP8_STATUS_OK) {
        throw std::runtime_error(file.string() + ": not a WebP picture");
    }
    Image image(config.input.width, config.input.height);
    config.output.colorspace = MODE_rgbA;
    config.output.is_external_memory = 1;
    config.output.u.RGBA = {image.Pixels().data(), image.Width() * 4, image.Pixels().size()};
    if (WebPDecode(data, bytes.size(), &config) != VP8_STATUS_OK) {
        throw std::runtime_error(file.string() + ": the picture is damaged");
    }
    Picture picture;
    picture.image = size == image.Width() ? std::move(image) : Resized(image, size);
    picture.sprite.source = Whole(picture.image);
    picture.sprite.margin = smoothEdge;
    return picture;
}

void TurnGrey(Image& image) {
    for (int y = 0; y < image.Height(); ++y) {
        for (int x = 0; x < image.Width(); ++x) {
            std::uint8_t* pixel = image.At(x, y);
            const int light = (pixel[0] * 54 + pixel[1] * 183 + pixel[2] * 19) / 256;
            std::fill_n(pixel, 3, static_cast<std::uint8_t>(light));
        }
    }
}

void AddShadow(Picture& picture, const Shadow& shadow) {
    const Image& image = picture.image;
    const int radius = std::max(1, static_cast<int>(std::lround(shadow.blur / 2)));
    const int drop = static_cast<int>(std::lround(shadow.drop));
    const int margin = 3 * radius + drop;
    Image result(image.Width() + 2 * margin, image.Height() + 2 * margin);
    const auto width = static_cast<std::size_t>(result.Width());
    std::vector<float> darkness(width * static_cast<std::size_t>(result.Height()));
    for (int y = 0; y < image.Height(); ++y) {
        float* row = &darkness[static_cast<std::size_t>(y + margin + drop) * width + static_cast<std::size_t>(margin)];
        for (int x = 0; x < image.Width(); ++x) row[x] = static_cast<float>(image.At(x, y)[3]) * shadow.strength;
    }
    // Three box blurs look like a Gaussian blur.
    std::vector<float> copy;
    for (int pass = 0; pass < 3; ++pass) {
        for (std::size_t row = 0; row < darkness.size(); row += width) {
            BlurLine(&darkness[row], result.Width(), 1, radius, copy);
        }
        for (std::size_t column = 0; column < width; ++column) {
            BlurLine(&darkness[column], result.Height(), result.Width(), radius, copy);
        }
    }
    std::uint8_t* pixels = result.Pixels().data();
    for (std::size_t i = 0; i < darkness.size(); ++i) pixels[i * 4 + 3] = static_cast<std::uint8_t>(darkness[i] + 0.5f);
    for (int y = 0; y < image.Height(); ++y) {
        for (int x = 0; x < image.Width(); ++x) {
            const std::uint8_t* above = image.At(x, y);
            std::uint8_t* pixel = result.At(x + margin, y + margin);
            const int alpha = above[3] + pixel[3] * (255 - above[3]) / 255;
            std::memcpy(pixel, above, 3);
            pixel[3] = static_cast<std::uint8_t>(alpha);
        }
    }
    picture.image = std::move(result);
    Engine::Drawing::Sprite& sprite = picture.sprite;
    sprite.source = Whole(picture.image);
    for (float* side : {&sprite.trimmed.left, &sprite.trimmed.bottom, &sprite.trimmed.right, &sprite.trimmed.top}) {
        *side -= static_cast<float>(margin);
    }
}

void Trim(Picture& picture) {
    const Image& image = picture.image;
    int left = image.Width(), top = image.Height(), right = 0, bottom = 0;
    for (int y = 0; y < image.Height(); ++y) {
        for (int x = 0; x < image.Width(); ++x) {
            if (image.At(x, y)[3] == 0) continue;
            left = std::min(left, x);
            right = std::max(right, x + 1);
            top = std::min(top, y);
            bottom = std::max(bottom, y + 1);
        }
    }
    if (right == 0) return;
    Image cut(right - left, bottom - top);
    for (int y = 0; y < cut.Height(); ++y) {
        std::memcpy(cut.At(0, y), image.At(left, top + y), static_cast<std::size_t>(cut.Width()) * 4);
    }
    Engine::Drawing::Sprite& sprite = picture.sprite;
    sprite.trimmed.left += static_cast<float>(left);
    sprite.trimmed.top += static_cast<float>(top);
    sprite.trimmed.right += static_cast<float>(image.Width() - right);
    sprite.trimmed.bottom += static_cast<float>(image.Height() - bottom);
    sprite.source = Whole(cut);
    picture.image = std::move(cut);
}

}
