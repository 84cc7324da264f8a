#include "Engine/Drawing/Outline.h"

#include <algorithm>
#include <cmath>

namespace Engine::Drawing {

namespace {

// Number of lines that replace a curve. They stay within 1/48 pixel of it. `bend` is half of the curve's largest second
// derivative.
int LineCount(Vector2 bend) { return 1 + static_cast<int>(std::sqrt(bend.Length() * 12)); }

float SquaredDistance(Vector2 point, Vector2 from, Vector2 along, float inverseSquaredLength) {
    const Vector2 offset = point - from;
    const float t = std::clamp(Math::Dot(offset, along) * inverseSquaredLength, 0.0f, 1.0f);
    const Vector2 rest = offset - along * t;
    return Math::Dot(rest, rest);
}

}

void Outline::LineTo(Vector2 point) {
    if (point != m_pen) m_lines.push_back({m_pen, point});
    m_pen = point;
}

void Outline::CurveTo(Vector2 control, Vector2 point) {
    const Vector2 start = m_pen;
    const int count = LineCount(start - 2 * control + point);
    for (int i = 1; i <= count; ++i) {
        const float t = static_cast<float>(i) / static_cast<float>(count), s = 1 - t;
        LineTo(start * (s * s) + control * (2 * s * t) + point * (t * t));
    }
}

void Outline::CurveTo(Vector2 control1, Vector2 control2, Vector2 point) {
    const Vector2 start = m_pen;
    const Vector2 bend1 = start - 2 * control1 + control2, bend2 = control1 - 2 * control2 + point;
    const int count = LineCount(3 * (bend1.Length() > bend2.Length() ? bend1 : bend2));
    for (int i = 1; i <= count; ++i) {
        const float t = static_cast<float>(i) / static_cast<float>(count), s = 1 - t;
        LineTo(start * (s * s * s) + control1 * (3 * s * s * t) + control2 * (3 * s * t * t) + point * (t * t * t));
    }
}

Rect Outline::Area(int reach) const {
    if (IsEmpty()) return {};
    Vector2 min = m_lines.front().from, max = min;
    for (const Line& line : m_lines) {
        min = {std::min(min.x, line.to.x), std::min(min.y, line.to.y)};
        max = {std::max(max.x, line.to.x), std::max(max.y, line.to.y)};
    }
    return Rect::Between({std::floor(min.x), std::floor(min.y)}, {std::ceil(max.x), std::ceil(max.y)})
        .Grown(static_cast<float>(reach));
}

Image Outline::Distances(int reach, float thickening) const {
    const Rect area = Area(reach);
    const int width = static_cast<int>(area.width), height = static_cast<int>(area.height);
    const auto cell = [&](int x, int row) { return static_cast<std::size_t>(row * width + x); };
    const auto range = static_cast<float>(reach);

    std::vector<float> squaredDistances(cell(0, height), range * range);
    for (const auto& [from, to] : OuterLines()) {
        const Vector2 start = from - area.Min(), along = to - from;
        const float inverse = 1 / Math::Dot(along, along);
        const auto first = [&](float a, float b) { return std::max(0, static_cast<int>(std::min(a, b) - range)); };
        const auto last = [&](float a, float b, int end) {
            return std::min(end, static_cast<int>(std::max(a, b) + range) + 1);
        };
        const int left = first(start.x, start.x + along.x), right = last(start.x, start.x + along.x, width);
        const int bottom = first(start.y, start.y + along.y), top = last(start.y, start.y + along.y, height);
        for (int y = bottom; y < top; ++y) {
            for (int x = left; x < right; ++x) {
                const Vector2 middle{static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f};
                float& squared = squaredDistances[cell(x, y)];
                squared = std::min(squared, SquaredDistance(middle, start, along, inverse));
            }
        }
    }

    // Winding number of each pixel, which is 0 outside the letter. Only the difference from the pixel on the left is
    // stored: a line changes the numbers of all pixels to its right by the same amount.
    std::vector<int> winding(cell(0, height));
    for (const auto& [from, to] : m_lines) {
        const Vector2 start = from - area.Min(), end = to - area.Min();
        const int direction = end.y > start.y ? 1 : -1;
        const auto firstRow = static_cast<int>(std::ceil(std::min(start.y, end.y) - 0.5f));
        const auto lastRow = static_cast<int>(std::ceil(std::max(start.y, end.y) - 0.5f));
        for (int y = firstRow; y < lastRow; ++y) {
            const float x = start.x + (end.x - start.x) * (static_cast<float>(y) + 0.5f - start.y) / (end.y - start.y);
            winding[cell(static_cast<int>(std::ceil(x - 0.5f)), y)] += direction;
        }
    }

    Image image(width, height, PixelFormat::Coverage);
    for (int y = 0; y < height; ++y) {
        int turns = 0;
        for (int x = 0; x < width; ++x) {
            turns += winding[cell(x, y)];
            const float distance = std::sqrt(squaredDistances[cell(x, y)]);
            const float inside = std::clamp((turns != 0 ? distance : -distance) + thickening, -range, range);
            *image.At(x, height - 1 - y) = static_cast<std::uint8_t>((inside / range + 1) / 2 * 255 + 0.5f);
        }
    }
    return image;
}

// Letters often consist of overlapping parts, such as the strokes of an N. Lines inside another part are left out.
std::vector<Outline::Line> Outline::OuterLines() const {
    std::vector<Line> outer;
    outer.reserve(m_lines.size());
    std::vector<float> cuts;
    for (const Line& line : m_lines) {
        const Vector2 along = line.to - line.from;
        const Vector2 aside = Vector2{-along.y, along.x}.Normalized() * 0.01f;
        FindCrossings(line, cuts);
        for (std::size_t i = 0; i + 1 < cuts.size(); ++i) {
            const Vector2 middle = line.from + along * ((cuts[i] + cuts[i + 1]) / 2);
            if (cuts[i] < cuts[i + 1] && (Winding(middle + aside) == 0 || Winding(middle - aside) == 0)) {
                outer.push_back({line.from + along * cuts[i], line.from + along * cuts[i + 1]});
            }
        }
    }
    return outer;
}

// Fills `cuts` with the sorted positions where other lines cross `line`. 0 is its start and 1 its end.
void Outline::FindCrossings(const Line& line, std::vector<float>& cuts) const {
    const Vector2 along = line.to - line.from;
    const auto cross = [](Vector2 a, Vector2 b) { return a.x * b.y - a.y * b.x; };
    cuts.assign({0, 1});
    for (const auto& [from, to] : m_lines) {
        const float side = cross(along, from - line.from), otherSide = cross(along, to - line.from);
        if ((side > 0) == (otherSide > 0)) continue;
        const Vector2 crossing = from + (to - from) * (side / (side - otherSide));
        const float place = Math::Dot(crossing - line.from, along) / Math::Dot(along, along);
        if (place > 0 && place < 1) cuts.push_back(place);
    }
    std::ranges::sort(cuts);
}

int Outline::Winding(Vector2 point) const {
    int turns = 0;
    for (const auto& [from, to] : m_lines) {
        if ((from.y <= point.y) == (to.y <= point.y)) continue;
        const float x = from.x + (to.x - from.x) * (point.y - from.y) / (to.y - from.y);
        if (x <= point.x) turns += to.y > from.y ? 1 : -1;
    }
    return turns;
}

}
