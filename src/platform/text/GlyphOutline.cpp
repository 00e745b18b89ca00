/*
 * Flattens a FreeType outline into straight edges for the distance field. FreeType walks the
 * contours and calls back for each move, line and curve; the callbacks add to one EdgeList, whose
 * pen remembers where the last piece ended. Quadratic curves are turned into cubic ones, so a
 * single routine splits both.
 */
#include "platform/text/GlyphOutline.h"

#include <ft2build.h>
#include FT_OUTLINE_H

namespace vorpex
{
namespace
{

struct EdgeList {
    Vector2 corner;
    Vector2 pen;
    std::vector<OutlineEdge> edges;

    // Converts from 64ths of a pixel and flips y to point down. With the corner at (-4, 40), the
    // point (96, 640) lands on (5.5, 30).
    Vector2 Place(const FT_Vector* point) const
    {
        return {static_cast<float>(point->x) / 64 - corner.x, corner.y - static_cast<float>(point->y) / 64};
    }
    void LineTo(Vector2 to)
    {
        edges.push_back({pen, to});
        pen = to;
    }
    void CurveTo(Vector2 bend, Vector2 bend2, Vector2 to)
    {
        const Vector2 from = pen;
        // As many pieces as keep them within a twentieth of a pixel.
        const float bow = std::max((from - bend * 2 + bend2).Length(), (bend - bend2 * 2 + to).Length());
        // A bow of 4 gives the root of 60, rounded up to 8 pieces. A straight curve still gets
        // one; above a bow of about 68 the limit of 32 takes over and the error may grow.
        const int pieces = std::clamp(static_cast<int>(std::ceil(std::sqrt(15 * bow))), 1, 32);
        // Starts at 1, as the pen is already at the curve's beginning; the last round lands on
        // `to`.
        for (int i = 1; i <= pieces; ++i) {
            const float t = static_cast<float>(i) / static_cast<float>(pieces);
            const float rest = 1 - t;
            LineTo(from * (rest * rest * rest) + bend * (3 * rest * rest * t) + bend2 * (3 * rest * t * t) +
                   to * (t * t * t));
        }
    }
};

EdgeList& ListOf(void* list)
{
    return *static_cast<EdgeList*>(list);
}

} // namespace

std::vector<OutlineEdge> EdgesOf(FT_Outline_& outline, Vector2 corner)
{
    // Zeroed, so FreeType applies no shift or offset to the coordinates.
    FT_Outline_Funcs draw{};
    // Starts a contour without adding an edge. FreeType itself draws the line that closes the one
    // before. Returning 0 lets the walk go on.
    draw.move_to = [](const FT_Vector* to, void* user) {
        ListOf(user).pen = ListOf(user).Place(to);
        return 0;
    };
    draw.line_to = [](const FT_Vector* to, void* user) {
        ListOf(user).LineTo(ListOf(user).Place(to));
        return 0;
    };
    draw.conic_to = [](const FT_Vector* bend, const FT_Vector* to, void* user) {
        EdgeList& list = ListOf(user);
        const Vector2 peak = list.Place(bend);
        const Vector2 end = list.Place(to);
        // The cubic's control points lie two thirds of the way from each end to the peak: for 0, 3
        // and 6 they are 2 and 4.
        list.CurveTo(Lerp(list.pen, peak, 2 / 3.0f), Lerp(end, peak, 2 / 3.0f), end);
        return 0;
    };
    draw.cubic_to = [](const FT_Vector* bend, const FT_Vector* bend2, const FT_Vector* to, void* user) {
        const EdgeList& list = ListOf(user);
        ListOf(user).CurveTo(list.Place(bend), list.Place(bend2), list.Place(to));
        return 0;
    };
    EdgeList list{corner, {}, {}};
    FT_Outline_Decompose(&outline, &draw, &list);
    return std::move(list.edges);
}

} // namespace vorpex
