/*
 * Turns a list of points into a curve that is sampled by distance travelled. The constructor walks
 * the spline in short straight pieces and stores the running length at the end of each. `At`
 * searches that table for the wanted length and maps the piece it finds back to a stretch and a
 * fraction for `OnStretch`. The table describes the points as they were at construction, so the
 * two must not change separately.
 */
#include "Engine/Movement/Path.h"

#include <algorithm>
#include <cassert>
#include <cmath>

namespace Engine::Movement {

namespace {

constexpr std::size_t PiecesPerStretch = 10;

Numbers Between(const Numbers& from, const Numbers& to, double part) {
    Numbers result;
    for (std::size_t i = 0; i < result.size(); ++i) result[i] = from[i] + (to[i] - from[i]) * part;
    return result;
}

double Distance(const Numbers& a, const Numbers& b) {
    double sum = 0;
    for (std::size_t i = 0; i < a.size(); ++i) sum += (b[i] - a[i]) * (b[i] - a[i]);
    return std::sqrt(sum);
}

}

Path::Path(std::vector<Numbers> points) : m_points(std::move(points)) {
    assert(m_points.size() >= 2 && "a path needs at least two points");
    double length = 0;
    Numbers last = m_points.front();
    for (std::size_t stretch = 0; stretch + 1 < m_points.size(); ++stretch) {
        for (std::size_t piece = 1; piece <= PiecesPerStretch; ++piece) {
            const Numbers next = OnStretch(stretch, static_cast<double>(piece) / PiecesPerStretch);
            m_lengths.push_back(length += Distance(last, next));
            last = next;
        }
    }
}

Numbers Path::At(double part) const {
    const double whole = m_lengths.back();
    if (whole == 0) return m_points.back();
    const double length = part * whole;
    const auto end = std::ranges::lower_bound(m_lengths, std::clamp(length, 0.0, whole));
    const auto piece = static_cast<std::size_t>(end - m_lengths.begin());
    const double before = piece == 0 ? 0 : m_lengths[piece - 1];
    // Uses the unclamped length, so that overshoot shows up here: with a whole length of 100 and a
    // last piece from 90 to 100, part 1.1 gives 2, and the line through that piece is extended.
    const double inPiece = *end > before ? (length - before) / (*end - before) : 1;
    // Piece 23 is piece 3 of stretch 2; halfway through it, `OnStretch` gets 0.35.
    const std::size_t stretch = piece / PiecesPerStretch;
    const auto on = [&](double pieces) {
        return OnStretch(stretch, (static_cast<double>(piece % PiecesPerStretch) + pieces) / PiecesPerStretch);
    };
    return inPiece >= 0 && inPiece <= 1 ? on(inPiece) : Between(on(0), on(1), inPiece);
}

// A Catmull-Rom spline.
Numbers Path::OnStretch(std::size_t stretch, double part) const {
    const auto index = static_cast<std::ptrdiff_t>(stretch);
    const Numbers before = Point(index - 1), from = Point(index), to = Point(index + 1), after = Point(index + 2);
    Numbers result;
    for (std::size_t i = 0; i < result.size(); ++i) {
        // Neighbouring stretches compute the same slope at the point they share, so the curve has
        // no corner there.
        const double slope = (to[i] - before[i]) / 2;
        const double slopeAtEnd = (after[i] - from[i]) / 2;
        const double bend = 2 * (from[i] - to[i]) + slope + slopeAtEnd;
        const double lift = 3 * (to[i] - from[i]) - 2 * slope - slopeAtEnd;
        result[i] = ((bend * part + lift) * part + slope) * part + from[i];
    }
    return result;
}

// One more point is added at each end, in line with the two points next to it.
Numbers Path::Point(std::ptrdiff_t index) const {
    const std::size_t count = m_points.size();
    // Part -1 mirrors the neighbour: points at 10 and 14 give 6.
    if (index < 0) return Between(m_points[0], m_points[1], -1);
    if (static_cast<std::size_t>(index) >= count) return Between(m_points[count - 1], m_points[count - 2], -1);
    return m_points[static_cast<std::size_t>(index)];
}

}
