/*
 * Draws lines and trails as a band of quads, with the shared work in Band. DrawBand measures the
 * points as a PointPath, asks FindCuts where width, colour or picture change, makes a Section at
 * each cut, and hands them to DrawSections, which joins neighbours with quads. Cuts are parts of
 * the whole length from 0 to 1, the same scale as the keys of the width curve and the gradient.
 * LineRenderer passes its own positions, while TrailRenderer gathers points in OnFrame and runs
 * from the newest to the oldest in Draw.
 */
#include "platform/draw/LineRenderer.h"

#include "platform/draw/DrawList.h"
#include "platform/scene/Describe.h"
#include "platform/scene/Transform.h"
#include "platform/scene/World.h"

#include <numbers>
#include <optional>

namespace vorpex
{

VORPEX_COMPONENT(LineRenderer);
VORPEX_COMPONENT(TrailRenderer);

/// The way through these points, with a curve in place of each corner.
static std::vector<Vector2> RoundOff(std::span<const Vector2> points, float radius)
{
    constexpr int STEPS = 4;
    std::vector<Vector2> way;
    for (std::size_t i = 0; i < points.size(); ++i) {
        if (i == 0 || i + 1 == points.size()) {
            way.push_back(points[i]);
            continue;
        }
        // A point on the way to the neighbour, one radius from the corner but at most halfway, so
        // that curves at neighbouring corners don't overlap: radius 2 on a segment of 3 stops at
        // 1.5.
        const auto beside = [&](Vector2 neighbor) {
            const float distance = std::max(Distance(points[i], neighbor), 1e-5f);
            return Lerp(points[i], neighbor, std::min(radius / distance, 0.5f));
        };
        const Vector2 from = beside(points[i - 1]);
        const Vector2 to = beside(points[i + 1]);
        for (int step = 0; step <= STEPS; ++step) {
            const float part = static_cast<float>(step) / STEPS;
            // A quadratic curve pulled towards the corner without reaching it: its middle is a
            // quarter `from`, half the corner and a quarter `to`.
            way.push_back(Lerp(Lerp(from, points[i], part), Lerp(points[i], to, part), part));
        }
    }
    return way;
}

/// A cut across the band.
struct Band::Section {
    Vector2 center;
    Vector2 side; // from the centre to the left edge
    float u;
    Color32 color;
    bool beginsAnew = false; // behind a hairpin bend, round which a band would fold
};

/// The points' way, by length.
class Band::PointPath
{
public:
    explicit PointPath(std::span<const Vector2> source)
    {
        for (const Vector2 point : source) {
            // Points that nearly coincide are left out, because a segment without length has no
            // direction and At would divide by zero.
            const float step = points.empty() ? 0 : Distance(points.back(), point);
            if (!points.empty() && step < 1e-5f)
                continue;
            lengths.push_back(points.empty() ? 0 : lengths.back() + step);
            points.push_back(point);
        }
    }

    bool IsLine() const { return points.size() >= 2; }
    float Length() const { return lengths.back(); }
    const std::vector<float>& CornerLengths() const { return lengths; }

    struct Place {
        Vector2 position;
        Vector2 side; // across the path; longer than 1 at corners, so that the band keeps its width
        std::optional<Vector2> sideBefore; // in a hairpin bend: across the way that ends there
    };
    Place At(float length) const
    {
        constexpr float NEARNESS = 1e-4f; // rounding may put a corner on either of its segments
        // The ends are left out of the search, so `i` stays between 1 and the last point. With
        // lengths 0, 3 and 5, a length of 2 gives segment 1 and 3 gives segment 2, as NEARNESS
        // favours the segment that begins at a corner.
        const auto next = std::upper_bound(lengths.begin() + 1, lengths.end() - 1, length + NEARNESS);
        const auto i = static_cast<std::size_t>(next - lengths.begin()); // the segment ends at point i
        const Vector2 across = Across(i);
        const float part = (length - lengths[i - 1]) / (lengths[i] - lengths[i - 1]);
        const Vector2 position = LerpUnclamped(points[i - 1], points[i], part);
        if (i < 2 || length - lengths[i - 1] > NEARNESS)
            return {position, across, {}};
        const Vector2 before = Across(i - 1);
        // The way turns by more than a right angle, where a mitre would grow into a long spike.
        if (Dot(before, across) < 0)
            return {position, across, before};
        return {position, Miter(before, across), {}};
    }

private:
    Vector2 Across(std::size_t i) const
    {
        const Vector2 direction = (points[i] - points[i - 1]).Normalized();
        return {-direction.y, direction.x};
    }
    static Vector2 Miter(Vector2 before, Vector2 after)
    {
        const Vector2 middle = (before + after).Normalized();
        // Stretches the middle so that its share across each segment is 1: at a right angle the
        // result is 1.41 long. As At keeps sharper bends away, the divisor doesn't drop below
        // about 0.71.
        return middle / Dot(middle, after);
    }

    std::vector<Vector2> points;
    std::vector<float> lengths; // from the start to each point
};

void Band::DrawBand(DrawList& list, std::span<const Vector2> points, const Affine2D& transform) const
{
    const PointPath path(cornerRadius > 0 ? PointPath(RoundOff(points, cornerRadius)) : PointPath(points));
    // Comes before CountTiles and FindCuts, which divide by the width and the length.
    if (!path.IsLine() || widthScale <= 0 || color.a <= 0)
        return;
    const float tiles = CountTiles(path.Length());
    std::vector<Section> sections;
    for (const float cut : FindCuts(path, tiles)) {
        const PointPath::Place place = path.At(cut * path.Length());
        const float width = widthScale * (widthCurve.keys.empty() ? 1 : widthCurve.Evaluate(cut));
        const Color32 tint = ToColor32(gradient.Evaluate(cut) * color);
        // A hairpin gets two sections at the same place, one closing the old stretch and one
        // opening the new; DrawSections puts no quad between them.
        if (place.sideBefore)
            sections.push_back({place.position, *place.sideBefore * (width / 2), cut * tiles, tint});
        sections.push_back(
            {place.position, place.side * (width / 2), cut * tiles, tint, place.sideBefore.has_value()});
    }
    if (roundEndSteps > 0)
        RoundEnds(sections, roundEndSteps);
    DrawSections(list, sections, transform);
}

float Band::CountTiles(float length) const
{
    constexpr float MOST_BAND_TILES = 500;
    if (textureMode != TextureMode::Tile || !sprite || sprite->pixels.width <= 0)
        return 1;
    // A tile keeps the picture's proportions at the band's width scale: 64 by 32 pixels on a width
    // of 0.5 make it 1 long, so a length of 3 takes 3 tiles. The width curve doesn't count here.
    return std::clamp(length / (widthScale * sprite->pixels.width / sprite->pixels.height), 1e-3f,
                      MOST_BAND_TILES);
}

/// Everything that changes along the way needs a cut there.
std::vector<float> Band::FindCuts(const PointPath& path, float tiles) const
{
    constexpr int SMOOTH_STEPS = 16; // for a bent width curve
    std::vector<float> cuts;
    for (const float corner : path.CornerLengths())
        cuts.push_back(corner / path.Length());
    for (const Curve::Key& key : widthCurve.keys)
        cuts.push_back(key.time);
    for (int i = 1; i < SMOOTH_STEPS && widthCurve.keys.size() > 1; ++i)
        cuts.push_back(static_cast<float>(i) / SMOOTH_STEPS);
    for (const Gradient::ColorKey& key : gradient.colors)
        cuts.push_back(key.time);
    for (const Gradient::AlphaKey& key : gradient.alphas)
        cuts.push_back(key.time);
    // A quad can show only one tile, so the seams need cuts: 2.5 tiles are cut at 0.4 and 0.8.
    for (float tile = 1; tile < tiles; ++tile)
        cuts.push_back(tile / tiles);
    // Written so that a NaN goes too, as it would break the sort. The path's own start at 0
    // remains, so DrawBand gets at least one section.
    std::erase_if(cuts, [](float cut) { return !(cut >= 0 && cut <= 1); });
    std::sort(cuts.begin(), cuts.end());
    cuts.erase(std::unique(cuts.begin(), cuts.end(), [](float a, float b) { return b - a < 1e-5f; }),
               cuts.end());
    return cuts;
}

/// Half a circle of sections at either end.
void Band::RoundEnds(std::vector<Section>& sections, int steps)
{
    const auto capOf = [steps](const Section& end, float direction) {
        std::vector<Section> cap;
        // Starts at 1, because 0 would repeat the end itself. The last angle is a right one, where
        // the side shrinks to nothing and the tip lies half a width beyond the end.
        for (int i = 1; i <= steps + 1; ++i) {
            const float angle =
                std::numbers::pi_v<float> / 2 * static_cast<float>(i) / static_cast<float>(steps + 1);
            const Vector2 forward = Vector2{end.side.y, -end.side.x} * direction;
            cap.push_back(
                {end.center + forward * std::sin(angle), end.side * std::cos(angle), end.u, end.color});
        }
        return cap;
    };
    // Both caps are made before either is inserted, because inserting changes which sections are
    // first and last.
    const std::vector<Section> last = capOf(sections.back(), 1);
    const std::vector<Section> first = capOf(sections.front(), -1);
    sections.insert(sections.begin(), first.rbegin(), first.rend());
    sections.insert(sections.end(), last.begin(), last.end());
}

void Band::DrawSections(DrawList& list, std::span<const Section> sections, const Affine2D& transform) const
{
    const Texture* texture = sprite ? sprite->texture.get() : nullptr;
    const Rect uv = sprite ? sprite->TextureCoordinates() : Rect{0, 0, 1, 1};
    for (std::size_t i = 1; i < sections.size(); ++i) {
        const Section& from = sections[i - 1];
        const Section& to = sections[i];
        if (to.beginsAnew)
            continue;
        // Taken from the middle, so that both ends subtract the same number: from 1 to 2 it is 1
        // and the quad shows 0 to 1, where rounding down each end would give 0 to 0.
        const float tile = std::floor((from.u + to.u) / 2);
        const auto corner = [&](const Section& section, float side) {
            const float u = std::clamp(section.u - tile, 0.0f, 1.0f);
            return Vertex{transform.Point(section.center + section.side * side),
                          {uv.x + u * uv.width, uv.y + (side + 1) / 2 * uv.height},
                          section.color};
        };
        list.Quad(texture, material.get(),
                  {corner(from, -1), corner(from, 1), corner(to, 1), corner(to, -1)});
    }
}

void Band::DescribeBand(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, sprite, material, textureMode, widthScale, widthCurve, gradient, color,
                  roundEndSteps, cornerRadius);
}

void LineRenderer::Draw(DrawList& list)
{
    DrawBand(list, positions, isInWorldSpace ? Affine2D{} : GetTransform().WorldMatrix());
}

void LineRenderer::Describe(FieldVisitor& fields)
{
    Renderer::Describe(fields);
    DescribeBand(fields);
    VORPEX_FIELDS(fields, isInWorldSpace, positions);
}

void TrailRenderer::AddCorner(Vector2 position)
{
    points.push_back({position, World::Current().Time().gameSinceStart});
}

void TrailRenderer::OnFrame(float)
{
    const double now = World::Current().Time().gameSinceStart;
    // The youngest of the expired points stays: the band ends somewhere on the way to it.
    while (points.size() >= 2 && now - points[1].birth > time)
        points.erase(points.begin());
    if (points.size() == 1 && now - points[0].birth > time)
        points.clear();
    const Vector2 position = GetTransform().Position().XY();
    // An object that stands still adds no points, though the old ones keep expiring.
    if (emitting && (points.empty() || Distance(points.back().position, position) >= minPointDistance))
        points.push_back({position, now});
}

void TrailRenderer::Draw(DrawList& list)
{
    static std::vector<Vector2> way; // kept for its memory
    way.clear();
    if (emitting)
        way.push_back(GetTransform().Position().XY());
    // With a `time` of 1 at second 5, `end` is 4. Points born at 3.5 and 4.5 then put the band's
    // end halfway between them, so it shortens smoothly, not point by point.
    const double end = World::Current().Time().gameSinceStart - time;
    for (std::size_t i = points.size(); i-- > 0;) {
        const Point& point = points[i];
        if (point.birth >= end) {
            way.push_back(point.position);
            continue;
        }
        // The newer neighbour was passed one step earlier and hasn't expired, so the two births
        // differ and the division holds.
        if (i + 1 < points.size()) {
            const Point& next = points[i + 1];
            const auto part = static_cast<float>((end - point.birth) / (next.birth - point.birth));
            way.push_back(Lerp(point.position, next.position, part));
        }
        break;
    }
    if (isMask)
        list.BeginMaskShape();
    DrawBand(list, way, {});
    if (isMask)
        list.EndMaskShape();
}

void TrailRenderer::Describe(FieldVisitor& fields)
{
    Renderer::Describe(fields);
    DescribeBand(fields);
    VORPEX_FIELDS(fields, time, emitting, minPointDistance, isMask);
}

} // namespace vorpex
