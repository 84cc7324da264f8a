#pragma once

#include <vector>

#include "Engine/Drawing/Image.h"

namespace Engine::Drawing {

// Arranges the frames of an animation in a grid, so that they can be compared.
class FilmStrip {
public:
    // Large pictures are shrunk by a whole factor, but not below a width of `pictureWidth` pixels. A row has `columns`
    // pictures.
    explicit FilmStrip(int pictureWidth = 270, int columns = 8) : m_pictureWidth(pictureWidth), m_columns(columns) {}

    void Add(const Image& picture);
    Image Sheet() const;

private:
    int m_pictureWidth;
    int m_columns;
    std::vector<Image> m_pictures;
};

}
