/*
 * Turns placed points into a chain of cubic Bezier curves. From three points on,
 * GetBezierSplinePath takes the tangents from CalculateHermiteTangents and converts each pair of
 * neighbours; both curves at an inner point share its tangent, so they join without a kink.
 */
#include "framework/map/SplinePath.h"

#include "platform/scene/Describe.h"
#include "platform/scene/Transform.h"

namespace vorpex
{

std::optional<KESBezierPath> SplinePath::GetBezierSplinePath() const
{
    if (points.size() < 2)
        return std::nullopt;
    KESBezierPath path;
    if (points.size() == 2) {
        path.AddBezierCurve({points[0]->Position(), points[1]->Position()});
        return path;
    }
    const std::vector<Vector3> tangents = CalculateHermiteTangents();
    for (std::size_t i = 1; i < points.size(); ++i)
        path.AddBezierCurve(HermiteSplineToCubicBezierCurve(points[i - 1]->Position(), tangents[i - 1],
                                                            tangents[i], points[i]->Position()));
    return path;
}

std::vector<Vector3> SplinePath::CalculateHermiteTangents() const
{
    std::vector<Vector3> tangents;
    if (points.size() < 2)
        return tangents;
    for (std::size_t i = 0; i < points.size(); ++i) {
        // An end point stands in for its missing neighbour. Points at 0, 2 and 6 with curvature
        // 0.5 get the tangents 1, 3 and 2.
        const Transform& before = *points[i > 0 ? i - 1 : i];
        const Transform& after = *points[i + 1 < points.size() ? i + 1 : i];
        tangents.push_back((after.Position() - before.Position()) * curvature);
    }
    return tangents;
}

KESBezierCurve SplinePath::HermiteSplineToCubicBezierCurve(Vector3 start, Vector3 startTangent,
                                                           Vector3 endTangent, Vector3 end)
{
    // A cubic Bezier's end slope is three times the way to its control point, hence the thirds.
    return {start, start + startTangent / 3, end - endTangent / 3, end};
}

void SplinePath::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_FIELDS(fields, points, curvature);
}

} // namespace vorpex
