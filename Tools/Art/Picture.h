#pragma once

#include "Engine/Drawing/Image.h"
#include "Engine/Drawing/Sprite.h"

#include <filesystem>
#include <string>

// If a file cannot be read, the functions throw std::runtime_error with its name.
namespace Tools::Art {

// The sprite's source is the whole image until an atlas is packed.
struct Picture {
    Engine::Drawing::Image image;
    Engine::Drawing::Sprite sprite;
};

// Renders an SVG file with `scale` pixels for each of its units. `colours` is the name of a set of colours in
// colours.css; empty: the drawing's own colours. Assets/Art/README.md describes the attributes of drawings.
Picture ReadDrawing(const std::filesystem::path& file, float scale = 1, const std::string& colours = {});

// Loads a square WebP picture, such as an emoji, and resizes it to `size` pixels.
Picture ReadWebp(const std::filesystem::path& file, int size);

// A soft shadow behind a picture. It lies `drop` pixels lower and is blurred by `blur` pixels. `strength` is its
// opacity from 0 to 1.
struct Shadow {
    float drop = 0;
    float blur = 0;
    float strength = 0;
};

constexpr Shadow EmojiShadow(float size) { return {.drop = size * 0.035f, .blur = size * 0.03f, .strength = 0.2f}; }

void TurnGrey(Engine::Drawing::Image& image);

// Adds a shadow behind the picture. The size that layouts use stays the same.
void AddShadow(Picture& picture, const Shadow& shadow);

// Cuts off transparent rows and columns at the edges. Layouts still use the full size.
void Trim(Picture& picture);

}
