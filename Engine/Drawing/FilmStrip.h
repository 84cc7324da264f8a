#pragma once

#include <vector>

#include "Engine/Drawing/Image.h"

namespace Engine::Drawing {

// Puts pictures of a movement beside each other, row by row, so that it can be looked at in peace.
class FilmStrip {
public:
    // Each picture becomes about this wide. A row has `columns` of them.
    explicit FilmStrip(int pictureWidth = 270, int columns = 8) : m_pictureWidth(pictureWidth), m_columns(columns) {}

    void Add(const Image& picture);
    Image Sheet() const;

private:
    int m_pictureWidth;
    int m_columns;
    std::vector<Image> m_pictures;
};

}
