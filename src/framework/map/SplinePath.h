#pragma once

#include "core/curves/KESBezierCurve.h"
#include "platform/scene/Component.h"

#include <optional>
#include <vector>

namespace vorpex
{

/// A smooth curve through points that designers place in a template.
class SplinePath : public Component
{
public:
    /// Through the points' present world positions; nothing for fewer than two.
    std::optional<KESBezierPath> GetBezierSplinePath() const;
    /// One for each point; none for fewer than two.
    std::vector<Vector3> CalculateHermiteTangents() const;
    static KESBezierCurve HermiteSplineToCubicBezierCurve(Vector3 start, Vector3 startTangent,
                                                          Vector3 endTangent, Vector3 end);

    void Describe(FieldVisitor& fields) override;

private:
    std::vector<Ref<Transform>> points;
    float curvature = 0.5f; // scales the tangents; 0.5 gives a Catmull-Rom spline
};

} // namespace vorpex
