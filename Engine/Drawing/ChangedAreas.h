#pragma once

#include "Engine/Drawing/DrawList.h"
#include "Engine/Math/Color.h"

#include <cstdint>
#include <span>
#include <vector>

namespace Engine::Drawing {

// Finds where a frame looks different from the one before, so that nobody ever has to ask for something to be drawn.
//
// The window is divided into squares. Each has a number made of all that touches it, in its order: where that has changed,
// the square is drawn again. So whatever a shape's look depends on has to go into its number.
class ChangedAreas {
public:
    // A few areas around everything that has changed since the last call; they may overlap. Valid until the next one.
    std::span<const PixelRect> Find(const DrawList& list, int width, int height, Color background);

private:
    void Number(const DrawList& list, const PixelRect& window);
    void Add(const PixelRect& area);

    int m_columns = 0;
    int m_rows = 0;
    std::vector<std::uint64_t> m_last;
    std::vector<std::uint64_t> m_squares;
    std::vector<PixelRect> m_areas;
};

}
