#include "Tools/Art/Picture.h"

#include <algorithm>
#include <array>
#include <cairo.h>
#include <cmath>
#include <cstring>
#include <fstream>
#include <iterator>
#include <librsvg/rsvg.h>
#include <memory>
#include <pugixml.hpp>
#include <sstream>
#include <stdexcept>
#include <webp/decode.h>

namespace Tools::Art {

namespace {

using Surface = std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)>;
using Context = std::unique_ptr<cairo_t, decltype(&cairo_destroy)>;

std::string ReadText(const std::filesystem::path& file) {
    std::ifstream stream(file, std::ios::binary);
    if (!stream) throw std::runtime_error(file.string() + ": can't be read");
    return {std::istreambuf_iterator<char>(stream), {}};
}

Surface NewSurface(int width, int height) {
    return {cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height), cairo_surface_destroy};
}

// Cairo keeps blue first; everybody else here keeps red first.
void SwapRedAndBlue(uint8_t* row, int width) {
    for (int x = 0; x < width; ++x) std::swap(row[x * 4], row[x * 4 + 2]);
}

Picture ToPicture(cairo_surface_t* surface) {
    cairo_surface_flush(surface);
    Picture picture(cairo_image_surface_get_width(surface), cairo_image_surface_get_height(surface));
    for (int y = 0; y < picture.height; ++y) {
        const uint8_t* row = cairo_image_surface_get_data(surface) + ptrdiff_t(y) * cairo_image_surface_get_stride(surface);
        std::memcpy(picture.At(0, y), row, size_t(picture.width) * 4);
        SwapRedAndBlue(picture.At(0, y), picture.width);
    }
    return picture;
}

Surface ToSurface(const Picture& picture) {
    Surface surface = NewSurface(picture.width, picture.height);
    for (int y = 0; y < picture.height; ++y) {
        uint8_t* row =
            cairo_image_surface_get_data(surface.get()) + ptrdiff_t(y) * cairo_image_surface_get_stride(surface.get());
        std::memcpy(row, picture.At(0, y), size_t(picture.width) * 4);
        SwapRedAndBlue(row, picture.width);
    }
    cairo_surface_mark_dirty(surface.get());
    return surface;
}

// The numbers of an attribute such as "24 60 24 72", or an empty list when there is none.
std::vector<float> Numbers(const pugi::xml_node& node, const char* attribute) {
    std::istringstream text(node.attribute(attribute).value());
    return {std::istream_iterator<float>(text), {}};
}

// One number for all sides, two for the sides and for top and bottom, or left, top, right and bottom.
Edges ToEdges(const std::vector<float>& numbers) {
    switch (numbers.size()) {
    case 1: return {numbers[0], numbers[0], numbers[0], numbers[0]};
    case 2: return {numbers[0], numbers[1], numbers[0], numbers[1]};
    case 4: return {numbers[0], numbers[1], numbers[2], numbers[3]};
    default: return {};
    }
}

Edges operator*(const Edges& edges, float factor) {
    return {edges.left * factor, edges.top * factor, edges.right * factor, edges.bottom * factor};
}

// One pass of a box blur along a line of `count` values that lie `step` apart.
void BlurLine(float* line, int count, int step, int radius, std::vector<float>& copy) {
    copy.resize(size_t(count));
    for (int i = 0; i < count; ++i) copy[size_t(i)] = line[ptrdiff_t(i) * step];
    auto at = [&](int i) { return i < 0 || i >= count ? 0.f : copy[size_t(i)]; };
    float sum = 0;
    for (int i = -radius; i <= radius; ++i) sum += at(i);
    for (int i = 0; i < count; ++i) {
        line[ptrdiff_t(i) * step] = sum / float(2 * radius + 1);
        sum += at(i + radius + 1) - at(i - radius);
    }
}

}

Drawing ReadDrawing(const std::filesystem::path& file, float scale, const std::string& variant) {
    pugi::xml_document document;
    if (auto result = document.load_file(file.c_str()); !result)
        throw std::runtime_error(file.string() + ": " + result.description());
    pugi::xml_node root = document.child("svg");
    auto view = Numbers(root, "viewBox");
    if (view.size() != 4) throw std::runtime_error(file.string() + ": the drawing has no viewBox");
    if (!variant.empty()) {
        root.remove_attribute("class");
        root.append_attribute("class") = variant.c_str();
    }

    std::ostringstream text;
    root.print(text, "", pugi::format_raw);
    std::string svg = text.str();
    GError* error = nullptr;
    auto check = [&](bool good) {
        if (good) return;
        std::string message = file.string() + ": " + (error ? error->message : "can't be drawn");
        g_clear_error(&error);
        throw std::runtime_error(message);
    };
    std::unique_ptr<RsvgHandle, decltype(&g_object_unref)> handle(
        rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error), g_object_unref);
    check(handle != nullptr);
    std::string colours = ReadText(file.parent_path().parent_path() / "colours.css");
    check(rsvg_handle_set_stylesheet(handle.get(), reinterpret_cast<const guint8*>(colours.data()), colours.size(), &error));

    Surface surface = NewSurface(int(std::lround(view[2] * scale)), int(std::lround(view[3] * scale)));
    Context context(cairo_create(surface.get()), cairo_destroy);
    RsvgRectangle all{0, 0, double(view[2] * scale), double(view[3] * scale)};
    check(rsvg_handle_render_document(handle.get(), context.get(), &all, &error));

    Drawing drawing;
    drawing.picture = ToPicture(surface.get());
    // Units of the drawing count from the upper left corner of its box.
    auto size = Numbers(root, "data-size");
    if (size.size() != 2) size = {view[0] + view[2], view[1] + view[3]};
    drawing.width = size[0] * scale;
    drawing.height = size[1] * scale;
    drawing.outset =
        Edges{-view[0], -view[1], view[0] + view[2] - size[0], view[1] + view[3] - size[1]} * scale;
    drawing.slice = ToEdges(Numbers(root, "data-slice")) * scale;
    if (auto pivot = Numbers(root, "data-pivot"); pivot.size() == 2) {
        drawing.pivotX = pivot[0];
        drawing.pivotY = pivot[1];
    }
    return drawing;
}

Picture ReadWebp(const std::filesystem::path& file) {
    std::string bytes = ReadText(file);
    WebPDecoderConfig config;
    WebPInitDecoderConfig(&config);
    const auto* data = reinterpret_cast<const uint8_t*>(bytes.data());
    if (WebPGetFeatures(data, bytes.size(), &config.input) != VP8_STATUS_OK)
        throw std::runtime_error(file.string() + ": no WebP picture");
    Picture picture(config.input.width, config.input.height);
    config.output.colorspace = MODE_rgbA;
    config.output.is_external_memory = 1;
    config.output.u.RGBA = {picture.pixels.data(), picture.width * 4, picture.pixels.size()};
    if (WebPDecode(data, bytes.size(), &config) != VP8_STATUS_OK)
        throw std::runtime_error(file.string() + ": the picture is damaged");
    return picture;
}

void WritePng(const Picture& picture, const std::filesystem::path& file) {
    if (cairo_surface_write_to_png(ToSurface(picture).get(), file.c_str()) != CAIRO_STATUS_SUCCESS)
        throw std::runtime_error(file.string() + ": can't be written");
}

Picture Resized(const Picture& picture, int width, int height) {
    Surface source = ToSurface(picture);
    Surface target = NewSurface(width, height);
    Context context(cairo_create(target.get()), cairo_destroy);
    cairo_scale(context.get(), double(width) / picture.width, double(height) / picture.height);
    cairo_set_source_surface(context.get(), source.get(), 0, 0);
    cairo_pattern_set_filter(cairo_get_source(context.get()), CAIRO_FILTER_BEST);
    cairo_pattern_set_extend(cairo_get_source(context.get()), CAIRO_EXTEND_PAD);
    cairo_paint(context.get());
    return ToPicture(target.get());
}

Picture WithShadow(const Picture& picture, int margin, float drop, float blur, float strength) {
    Picture result(picture.width + 2 * margin, picture.height + 2 * margin);
    std::vector<float> shadow(size_t(result.width) * result.height);
    for (int y = 0; y < picture.height; ++y) {
        int row = y + margin + int(std::lround(drop));
        if (row >= result.height) break;
        for (int x = 0; x < picture.width; ++x)
            shadow[size_t(row) * result.width + x + margin] = float(picture.At(x, y)[3]) * strength;
    }
    // Three box blurs are a Gaussian to the eye. `blur` is counted as in a style sheet: twice the deviation.
    int radius = std::max(1, int(std::lround(blur / 2)));
    std::vector<float> copy;
    for (int pass = 0; pass < 3; ++pass) {
        for (int y = 0; y < result.height; ++y)
            BlurLine(&shadow[size_t(y) * result.width], result.width, 1, radius, copy);
        for (int x = 0; x < result.width; ++x) BlurLine(&shadow[size_t(x)], result.height, result.width, radius, copy);
    }
    for (int y = 0; y < result.height; ++y) {
        for (int x = 0; x < result.width; ++x) {
            uint8_t* pixel = result.At(x, y);
            pixel[3] = uint8_t(std::lround(shadow[size_t(y) * result.width + x]));
            int px = x - margin, py = y - margin;
            if (px < 0 || py < 0 || px >= picture.width || py >= picture.height) continue;
            const uint8_t* over = picture.At(px, py);
            for (int channel = 0; channel < 4; ++channel)
                pixel[channel] = uint8_t(over[channel] + pixel[channel] * (255 - over[3]) / 255);
        }
    }
    return result;
}

void Trim(Drawing& drawing) {
    const Picture& picture = drawing.picture;
    int left = picture.width, top = picture.height, right = 0, bottom = 0;
    for (int y = 0; y < picture.height; ++y) {
        for (int x = 0; x < picture.width; ++x) {
            if (picture.At(x, y)[3] == 0) continue;
            left = std::min(left, x);
            right = std::max(right, x + 1);
            top = std::min(top, y);
            bottom = std::max(bottom, y + 1);
        }
    }
    if (right == 0) return;
    Picture cut(right - left, bottom - top);
    for (int y = 0; y < cut.height; ++y)
        std::memcpy(cut.At(0, y), picture.At(left, top + y), size_t(cut.width) * 4);
    drawing.outset.left -= float(left);
    drawing.outset.top -= float(top);
    drawing.outset.right -= float(picture.width - right);
    drawing.outset.bottom -= float(picture.height - bottom);
    drawing.picture = std::move(cut);
}

}
