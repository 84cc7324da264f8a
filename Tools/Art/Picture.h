#pragma once

#include "Engine/Drawing/Image.h"
#include "Engine/Drawing/Sprite.h"

#include <filesystem>
#include <string>

// Turns drawings and emoji into pixels. What can't be read throws std::runtime_error, which names the file.
namespace Tools::Art {

// Pixels, and how a screen places them. The sprite's source is the whole image until an atlas gives it a place.
struct Picture {
    Engine::Drawing::Image image;
    Engine::Drawing::Sprite sprite;
};

// Draws an SVG file, `scale` pixels for each of its units. `colours` names those of colours.css it is drawn in; empty
// keeps the ones it was made with. Assets/Art/README.md tells what a drawing says about itself.
Picture ReadDrawing(const std::filesystem::path& file, float scale = 1, const std::string& colours = {});

// Reads a square WebP picture, as all emoji are, at the size that is asked for.
Picture ReadWebp(const std::filesystem::path& file, int size);

// A soft shadow as of things that lie on a table, for a picture that has none.
struct Shadow {
    float drop = 0;
    float blur = 0;
    float strength = 0;
};

// The one that emoji of that size have.
constexpr Shadow EmojiShadow(float size) { return {.drop = size * 0.035f, .blur = size * 0.03f, .strength = 0.2f}; }

// Takes the colours away, and leaves how light each of them is.
void TurnGrey(Engine::Drawing::Image& image);

// Lays the picture on its shadow, which reaches beyond the picture's size.
void AddShadow(Picture& picture, const Shadow& shadow);

// Cuts off rows and columns that show nothing. The picture keeps its size and its place.
void Trim(Picture& picture);

}
