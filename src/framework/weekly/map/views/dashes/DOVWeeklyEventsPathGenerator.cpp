/*
 * Turns a curve into a mesh of dashes and draws the part of it that lies between two places.
 * SetPathPoints samples the curve into one list of points per dash, PopulateMesh builds quads from
 * those lists, and Draw and WorldBounds read the finished mesh. ForceMeshRedraw changes the shown
 * range and rebuilds from the stored points without sampling the curve again. The range starts as
 * 0 to 0, so until it is widened only the piece that begins at 0 shows.
 */
#include "framework/weekly/map/views/dashes/DOVWeeklyEventsPathGenerator.h"

#include "core/containers/KESLogger.h"
#include "platform/draw/SpriteRenderer.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVWeeklyEventsPathGenerator);

void DOVWeeklyEventsPathGenerator::SetPathPoints(const KESBezierPath& bezierPath, float scaleAdjustment)
{
    constexpr int MOST_POINTS = 65536 / 4; // each may become a quad, and a mesh counts in 16 bits
    scaleAdjustedPipWidth = pipWidthScale * scaleAdjustment;
    const auto pips = static_cast<float>(numberOfPips);
    // The whole path measured in dash lengths, with a gap between dashes but none after the last.
    // Three dashes with a gap of 0.5 make 3 + 0.5 * 2 = 4, so a dash is 0.25 long; they begin at
    // 0, 0.375 and 0.75, and the last one ends at 1.
    const float lengthInPips = pips + pipGapLengthScale * (pips - 1);
    if (lengthInPips <= 0 || numberOfPointsPerPip == 1)
        return KESLogger::LogError("DOVWeeklyEventsPathGenerator.SetPathPoints - This will cause a divide by "
                                   "zero or a negative pip length");
    const float pipLength = 1 / lengthInPips;
    const float step = pipLength / static_cast<float>(numberOfPointsPerPip - 1);
    // The order matters: zero points per dash make the step negative, which ends the test before
    // the division by that zero.
    if (pipGapLengthScale * pipLength >= 1 || step <= 0 || numberOfPips > MOST_POINTS / numberOfPointsPerPip)
        return KESLogger::LogError(
            "DOVWeeklyEventsPathGenerator.SetPathPoints - This will result in an invalid path");

    pathPoints.clear();
    for (int pip = 0; pip < numberOfPips; ++pip) {
        std::vector<PathPointVertexInfo>& points = pathPoints.emplace_back();
        for (int point = 0; point < numberOfPointsPerPip; ++point) {
            const float place = static_cast<float>(pip) * pipLength * (1 + pipGapLengthScale) +
                                static_cast<float>(point) * step;
            points.push_back({bezierPath.GetPointOnPath(place).XY(), place});
        }
    }
    PopulateMesh();
}

void DOVWeeklyEventsPathGenerator::ForceMeshRedraw(float startValue, float endValue)
{
    pathStartSamplePoint = startValue;
    pathEndSamplePoint = endValue;
    PopulateMesh();
}

std::array<Vector2, 2> DOVWeeklyEventsPathGenerator::GetVertexCoordinatesForPoint(int pipIndex,
                                                                                  int pipPointIndex) const
{
    if (pipIndex < 0 || pipIndex >= std::ssize(pathPoints))
        return {};
    const std::vector<PathPointVertexInfo>& points = pathPoints[pipIndex];
    const int last = static_cast<int>(points.size()) - 1;
    if (pipPointIndex < 0 || pipPointIndex > last)
        return {};
    // The direction at a point runs from its neighbour before to the one after. At either end of a
    // dash the point itself stands in for the missing neighbour.
    const Vector2 before = points[std::max(pipPointIndex - 1, 0)].pathPoint;
    const Vector2 after = points[std::min(pipPointIndex + 1, last)].pathPoint;
    const float length = Distance(before, after);
    // Points that coincide have no direction; both edges then fall on the middle instead of
    // dividing by zero.
    const Vector2 along = length > 0.00001f ? (after - before) / length : Vector2{};
    // A quarter turn of the direction, reaching this far to both sides: along (1, 0) with a width
    // of 3 gives edges 3 below and 3 above the middle.
    const Vector2 left = Vector2{-along.y, along.x} * scaleAdjustedPipWidth;
    const Vector2 middle = points[pipPointIndex].pathPoint;
    return {middle - left, middle + left};
}

void DOVWeeklyEventsPathGenerator::PopulateMesh()
{
    mesh.vertices.clear();
    mesh.uvs.clear();
    mesh.triangles.clear();
    // A dash's last point begins no quad, which leaves the gap open. A piece is taken whole or not
    // at all, by the place where it begins, so the line is revealed in steps of one piece.
    for (int pip = 0; pip < std::ssize(pathPoints); ++pip)
        for (int point = 0; point + 1 < std::ssize(pathPoints[pip]); ++point)
            if (const float place = pathPoints[pip][point].samplePointValue;
                pathStartSamplePoint <= place && place <= pathEndSamplePoint)
                AddQuad(pip, point);
}

void DOVWeeklyEventsPathGenerator::AddQuad(int pip, int point)
{
    const std::size_t first = mesh.vertices.size();
    // The texture runs once along each dash: with 5 points the share is 0.25, and the quad at
    // point 2 covers 0.5 to 0.75.
    const float share = 1 / static_cast<float>(pathPoints[pip].size() - 1);
    for (const int side : {0, 1}) {
        for (const int end : {point, point + 1}) {
            mesh.vertices.push_back(GetVertexCoordinatesForPoint(pip, end)[side]);
            mesh.uvs.push_back({static_cast<float>(side), share * static_cast<float>(end)});
        }
    }
    // Corners 0 and 1 are the right edge's start and end, 2 and 3 the left edge's. The narrowing
    // to 16 bits holds because SetPathPoints limits the points to 16384, at most 65536 corners.
    for (const std::size_t corner : {0, 2, 1, 1, 2, 3})
        mesh.triangles.push_back(static_cast<std::uint16_t>(first + corner));
}

void DOVWeeklyEventsPathGenerator::Draw(DrawList& list)
{
    const Color32 shade = ToColor32(VisibleColor());
    std::vector<Vertex> vertices;
    vertices.reserve(mesh.vertices.size());
    for (std::size_t i = 0; i < mesh.vertices.size(); ++i)
        vertices.push_back({GetTransform().WorldMatrix().Point(mesh.vertices[i]),
                            {mesh.uvs[i].x, 1 - mesh.uvs[i].y},
                            shade});
    list.Triangles(pathTexture.get(), GetMaterial().get(), vertices, mesh.triangles);
}

Rect DOVWeeklyEventsPathGenerator::WorldBounds() const
{
    return BoundsOf(GetTransform().WorldMatrix(), mesh.Bounds());
}

void DOVWeeklyEventsPathGenerator::Describe(FieldVisitor& fields)
{
    Graphic::Describe(fields);
    VORPEX_FIELDS(fields, numberOfPips, numberOfPointsPerPip, pipWidthScale, pipGapLengthScale, pathTexture);
}

} // namespace vorpex
