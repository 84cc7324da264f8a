#pragma once

#include "Engine/Drawing/Image.h"
#include "Engine/Math/Rect.h"

#include <vector>

namespace Engine::Drawing {

// The outline of a letter, y going up. Curves become lines as they are added.
class Outline {
public:
    void MoveTo(Vector2 point) { m_pen = point; }
    void LineTo(Vector2 point);
    void CurveTo(Vector2 control, Vector2 point);
    void CurveTo(Vector2 control1, Vector2 control2, Vector2 point);

    bool IsEmpty() const { return m_lines.empty(); }

    // The smallest rectangle of whole pixels around the outline and `reach` pixels more on each side.
    Rect Area(int reach) const;

    // A picture of that area whose pixels hold the distance of their middle from the outline: 0.5 on it, 1 at `reach`
    // pixels inside, 0 at `reach` pixels outside. From it a letter can be drawn sharp in any size, and soft as well.
    // `thickening` moves the edge outwards by as many pixels.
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
