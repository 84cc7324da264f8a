#pragma once

#include <vector>

#include "Engine/Drawing/Image.h"

namespace Engine::Drawing {

class FilmStrip {
public:
    // Large pictures are shrunk by a whole factor, but not below a width of `pictureWidth` pixels.
    explicit FilmStrip(int pictureWidth = 270, int columns = 8) : m_pictureWidth(pictureWidth), m_columns(columns) {}

    void Add(const Image& picture);
    Image Sheet() const;

private:
    int m_pictureWidth;
    int m_columns;
    std::vector<Image> m_pictures;
};

}
