#pragma once

#include "Engine/Drawing/Image.h"
#include "Engine/Math/Rect.h"

#include <vector>

namespace Engine::Drawing {

// The outline of a glyph in pixels; y points up.
class Outline {
public:
    void MoveTo(Vector2 point) { m_pen = point; }
    void LineTo(Vector2 point);
    void CurveTo(Vector2 control, Vector2 point);
    void CurveTo(Vector2 control1, Vector2 control2, Vector2 point);

    bool IsEmpty() const { return m_lines.empty(); }

    // Bounding box of the outline in whole pixels, grown by `reach` pixels on each side.
    Rect Area(int reach) const;

    // Distance field of `Area(reach)`. Each pixel holds the distance of its centre from the outline: 0.5 on the outline,
    // 1 at `reach` pixels inside, 0 at `reach` pixels outside. A glyph can be drawn from it at any size, with sharp or
    // soft edges. `thickening` moves the outline outwards by this many pixels.
    Image Distances(int reach, float thickening = 0) const;

private:
    struct Line {
        Vector2 from, to;
    };

    std::vector<Line> OuterLines() const;
    void FindCrossings(const Line& line, std::vector<float>& cuts) const;
    int Winding(Vector2 point) const;

    Vector2 m_pen;
    std::vector<Line> m_lines;
};

}
