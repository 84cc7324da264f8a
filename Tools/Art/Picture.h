#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <vector>

namespace Tools::Art {

// A picture in memory: red, green, blue and alpha, a byte each, colours already multiplied by alpha. Rows run from the
// top without gaps.
struct Picture {
    int width = 0;
    int height = 0;
    std::vector<uint8_t> pixels;

    Picture() = default;
    Picture(int width_, int height_) : width(width_), height(height_), pixels(size_t(width_) * height_ * 4) {}

    uint8_t* At(int x, int y) { return pixels.data() + (size_t(y) * width + x) * 4; }
    const uint8_t* At(int x, int y) const { return pixels.data() + (size_t(y) * width + x) * 4; }
};

// How far something reaches from, or into, the four sides of a box.
struct Edges {
    float left = 0, top = 0, right = 0, bottom = 0;
};

// A picture with what a screen needs to place it. `size` is the box that layouts see; the pixels reach beyond it by
// `outset` (a shadow does) or stay within it where `outset` is negative. `slice` says how much of each side of the box
// keeps its size when the picture is stretched. All of it is in pixels of the picture.
struct Drawing {
    Picture picture;
    float width = 0, height = 0;
    Edges outset;
    Edges slice;
    float pivotX = 0.5f, pivotY = 0.5f;
};

// The functions that read throw std::runtime_error, naming the file, when they can't.

// Draws an SVG file, `scale` pixels for each of its units. `variant` names the colours of colours.css it is drawn in;
// empty keeps those the file chose. See Assets/Art/README.md for what a drawing says about itself.
Drawing ReadDrawing(const std::filesystem::path& file, float scale = 1, const std::string& variant = {});

Picture ReadWebp(const std::filesystem::path& file);
void WritePng(const Picture& picture, const std::filesystem::path& file);

// The picture at another size, smoothly.
Picture Resized(const Picture& picture, int width, int height);

// The picture with a soft shadow below it, on a canvas grown by `margin` on every side.
Picture WithShadow(const Picture& picture, int margin, float drop, float blur, float strength);

// Cuts off rows and columns that show nothing, and keeps the box where it was.
void Trim(Drawing& drawing);

}
