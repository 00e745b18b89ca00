/*
 * Turns a closed outline into a grid of signed distances. Crossings are counted for all edges
 * first and summed along the rows into winding numbers, which tell inside from outside. Only then
 * are the edges measured, because parts that run inside another shape are left out and finding
 * them needs the finished windings. Distances stay squared until the last step, which takes the
 * root and adds the sign.
 */
#include "platform/text/DistanceField.h"

#include <cassert>
#include <cstring>

namespace vorpex
{
namespace
{

/// Neighbouring pixels, measured at once: a first popup in Chinese needs dozens of new glyphs in one frame.
using Four = float __attribute__((vector_size(4 * sizeof(float))));

class FieldMaker
{
public:
    // The squares start at the cap, so pixels that no edge comes near end up at exactly
    // `farthest`. Area() reads width and height, which must therefore stay declared before the two
    // vectors.
    FieldMaker(int argWidth, int argHeight, float argFarthest)
        : width(argWidth), height(argHeight), farthest(argFarthest), windings(Area()),
          squares(Area(), argFarthest * argFarthest)
    {
    }

    std::vector<float> Make(std::span<const OutlineEdge> edges)
    {
        for (const OutlineEdge& edge : edges)
            CountCrossings(edge);
        // A running sum carries the marks to the right: 0 1 0 0 -1 0 becomes 0 1 1 1 0 0.
        for (int y = 0; y < height; ++y)
            for (int x = 1; x < width; ++x)
                windings[At(x, y)] += windings[At(x - 1, y)];
        for (const OutlineEdge& edge : edges)
            MeasureVisibleParts(edge);
        // A pixel that no edge reached, with `farthest` 3, gives 3 outside and -3 inside.
        for (std::size_t i = 0; i < squares.size(); ++i)
            squares[i] = std::sqrt(squares[i]) * (windings[i] != 0 ? -1.0f : 1.0f);
        // Hands over the vector itself, so a FieldMaker can be used only once.
        return std::move(squares);
    }

private:
    std::size_t Area() const { return static_cast<std::size_t>(width) * static_cast<std::size_t>(height); }
    std::size_t At(int x, int y) const { return static_cast<std::size_t>(y) * width + x; }

    /// Marks in each row the first pixel whose centre lies to the right of the edge.
    void CountCrossings(const OutlineEdge& edge)
    {
        const bool goesDown = edge.to.y > edge.from.y;
        const Vector2 top = goesDown ? edge.from : edge.to;
        const Vector2 bottom = goesDown ? edge.to : edge.from;
        // A row counts when its centre lies from `top` up to but not including `bottom`, so edges
        // that share a corner don't count a row twice. From 1.2 to 3.5 these are rows 1 and 2; row
        // 3, with its centre at 3.5, falls to the edge that goes on from there. Level edges get no
        // rows, which also keeps the division below from dividing by zero.
        const int end = std::min(height, static_cast<int>(std::ceil(bottom.y - 0.5f)));
        for (int y = std::max(0, static_cast<int>(std::ceil(top.y - 0.5f))); y < end; ++y) {
            const float share = (static_cast<float>(y) + 0.5f - top.y) / (bottom.y - top.y);
            // A crossing at 2.3 marks pixel 2, whose centre is at 2.5. One left of the picture is
            // moved to column 0, as the whole row lies to its right; one beyond the right border
            // affects no pixel and is skipped.
            const int x =
                std::max(0, static_cast<int>(std::ceil(LerpUnclamped(top.x, bottom.x, share) - 0.5f)));
            if (x < width)
                windings[At(x, y)] += goesDown ? 1 : -1;
        }
    }

    // Points off the picture count as outside.
    bool IsInside(Vector2 point) const
    {
        const int x = static_cast<int>(std::floor(point.x));
        const int y = static_cast<int>(std::floor(point.y));
        return x >= 0 && y >= 0 && x < width && y < height && windings[At(x, y)] != 0;
    }

    /// What runs inside another shape is no outline: there, both sides are inside.
    void MeasureVisibleParts(const OutlineEdge& edge)
    {
        const Vector2 along = edge.to - edge.from;
        const Vector2 direction = along.Normalized();
        const Vector2 aside{-direction.y, direction.x};
        // Pieces are at most a pixel long, and each is judged by the points one pixel to either
        // side of its middle.
        const int steps = std::max(1, static_cast<int>(std::ceil(along.Length())));
        int visibleFrom = -1;
        // The extra round at `steps` is never visible and so closes a run that reaches the end.
        // Neighbouring visible pieces are measured as one: if pieces 1 to 3 of 5 are visible,
        // round 4 measures from 1/5 over a length of 3/5.
        for (int i = 0; i <= steps; ++i) {
            const Vector2 middle =
                edge.from + along * ((static_cast<float>(i) + 0.5f) / static_cast<float>(steps));
            const bool isVisible = i < steps && !(IsInside(middle + aside) && IsInside(middle - aside));
            if (isVisible && visibleFrom < 0)
                visibleFrom = i;
            if (isVisible || visibleFrom < 0)
                continue;
            const float share = 1 / static_cast<float>(steps);
            Measure(edge.from + along * (static_cast<float>(visibleFrom) * share),
                    along * (static_cast<float>(i - visibleFrom) * share));
            visibleFrom = -1;
        }
    }

    // Lowers the squares around one straight piece. Only pixels within `farthest` of its bounding
    // box are visited, since the others couldn't fall below the cap.
    void Measure(Vector2 from, Vector2 along)
    {
        const Vector2 to = from + along;
        const auto first = [this](float a, float b) {
            return std::max(0, static_cast<int>(std::min(a, b) - farthest));
        };
        const auto end = [this](float a, float b, int limit) {
            return std::min(limit, static_cast<int>(std::max(a, b) + farthest) + 1);
        };
        // The lower limit keeps a piece without length from dividing by zero; its share is then 0
        // and the distance is that to the point.
        const float scale = 1 / std::max(along.SquaredLength(), 1e-12f);
        const int left = first(from.x, to.x);
        const int right = end(from.x, to.x, width);
        const int bottom = end(from.y, to.y, height);
        for (int y = first(from.y, to.y); y < bottom; ++y) {
            const float fromY = static_cast<float>(y) + 0.5f - from.y;
            float* row = &squares[At(0, y)];
            for (int next = left; next < right; next += 4) {
                // The last group moves left to stay within the row: at width 10, the group at 8
                // starts at 6.
                const int x = std::min(next, width - 4); // measuring a pixel twice does no harm
                const Four fromX = static_cast<float>(x) + Four{0.5f, 1.5f, 2.5f, 3.5f} - from.x;
                Four share = (fromX * along.x + fromY * along.y) * scale;
                // Works on each of the four separately. Beyond an end of the piece, that end is
                // the nearest point: a share of 1.3 becomes 1.
                share = share < 0 ? 0 : share > 1 ? 1 : share;
                const Four dx = fromX - share * along.x;
                const Four dy = fromY - share * along.y;
                const Four square = dx * dx + dy * dy;
                Four nearest;
                // Copied, because a Four wants stricter alignment than an arbitrary place in the
                // row has.
                std::memcpy(&nearest, row + x, sizeof nearest);
                nearest = square < nearest ? square : nearest;
                std::memcpy(row + x, &nearest, sizeof nearest);
            }
        }
    }

    const int width;
    const int height;
    const float farthest;
    std::vector<int> windings; // how often the outline goes round each pixel's centre
    std::vector<float> squares;
};

} // namespace

std::vector<float> DistancesToOutline(std::span<const OutlineEdge> edges, int width, int height,
                                      float farthest)
{
    // Pixels are measured in fours, so in a narrower picture a group would begin before its row.
    assert(width >= 4);
    return FieldMaker(width, height, farthest).Make(edges);
}

} // namespace vorpex
