#pragma once

#include "Engine/Drawing/DrawList.h"
#include "Engine/Math/Color.h"

#include <cstdint>
#include <span>
#include <vector>

namespace Engine::Drawing {

// Finds the areas where a frame differs from the previous one, so that callers never have to request a redraw.
//
// The window is divided into squares. Each square has a hash of all shapes that touch it, in drawing order. If the hash
// changes, the square is drawn again. Everything that affects how a shape looks must therefore be part of its hash.
class ChangedAreas {
public:
    // The areas may overlap. They are valid until the next call.
    std::span<const PixelRect> Find(const DrawList& list, int width, int height, Color background);

private:
    void HashSquares(const DrawList& list, const PixelRect& window);
    void Add(const PixelRect& area);

    int m_columns = 0;
    int m_rows = 0;
    std::vector<std::uint64_t> m_last;
    std::vector<std::uint64_t> m_squares;
    std::vector<PixelRect> m_areas;
};

}
