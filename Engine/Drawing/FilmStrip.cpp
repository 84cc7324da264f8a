#include "Engine/Drawing/FilmStrip.h"

#include <algorithm>

namespace Engine::Drawing {

namespace {

constexpr int Gap = 4;

Image Shrink(const Image& picture, int factor) {
    Image small(picture.Width() / factor, picture.Height() / factor);
    for (int y = 0; y < small.Height(); ++y) {
        for (int x = 0; x < small.Width(); ++x) {
            for (int channel = 0; channel < 4; ++channel) {
                int sum = 0;
                for (int row = 0; row < factor; ++row) {
                    for (int column = 0; column < factor; ++column) {
                        sum += picture.At(x * factor + column, y * factor + row)[channel];
                    }
                }
                small.At(x, y)[channel] = static_cast<uint8_t>(sum / (factor * factor));
            }
        }
    }
    return small;
}

}

void FilmStrip::Add(const Image& picture) {
    m_pictures.push_back(Shrink(picture, std::max(1, picture.Width() / m_pictureWidth)));
}

Image FilmStrip::Sheet() const {
    if (m_pictures.empty()) return {};
    const int count = static_cast<int>(m_pictures.size());
    const int columns = std::min(count, m_columns);
    const int rows = (count + columns - 1) / columns;
    const int width = m_pictures.front().Width();
    const int height = m_pictures.front().Height();
    Image sheet(columns * (width + Gap) - Gap, rows * (height + Gap) - Gap);
    for (int i = 0; i < count; ++i) {
        const Image& picture = m_pictures[static_cast<size_t>(i)];
        const int left = i % columns * (width + Gap);
        const int top = i / columns * (height + Gap);
        for (int y = 0; y < std::min(height, picture.Height()); ++y) {
            std::copy_n(picture.At(0, y), 4 * std::min(width, picture.Width()), sheet.At(left, top + y));
        }
    }
    return sheet;
}

}
