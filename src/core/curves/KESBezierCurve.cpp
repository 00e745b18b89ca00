#include "core/curves/KESBezierCurve.h"

namespace vorpex
{

KESBezierCurve::KESBezierCurve(Vector3 argStartPoint, Vector3 argEndPoint)
    : degree(1), points{argStartPoint, argEndPoint}
{
}

KESBezierCurve::KESBezierCurve(Vector3 argStartPoint, Vector3 argControlPoint, Vector3 argEndPoint)
    : degree(2), points{argStartPoint, argControlPoint, argEndPoint}
{
}

KESBezierCurve::KESBezierCurve(Vector3 argStartPoint, Vector3 argControlPointA, Vector3 argControlPointB,
                               Vector3 argEndPoint)
    : degree(3), points{argStartPoint, argControlPointA, argControlPointB, argEndPoint}
{
}

Vector3 KESBezierCurve::GetPointAlongCurve(float argNormalizedTime) const
{
    const float t = argNormalizedTime;
    const float u = 1 - t;
    const auto& p = points;
    switch (degree) {
    case 1:
        return p[0] * u + p[1] * t;
    case 2:
        return p[0] * (u * u) + p[1] * (2 * u * t) + p[2] * (t * t);
    default:
        return p[0] * (u * u * u) + p[1] * (3 * u * u * t) + p[2] * (3 * u * t * t) + p[3] * (t * t * t);
    }
}

Vector3 KESBezierCurve::GetTangentAlongCurve(float argNormalizedTime) const
{
    const float t = argNormalizedTime;
    const float u = 1 - t;
    const auto& p = points;
    switch (degree) {
    case 1:
        return p[1] - p[0];
    case 2:
        return (p[1] - p[0]) * (2 * u) + (p[2] - p[1]) * (2 * t);
    default:
        return (p[1] - p[0]) * (3 * u * u) + (p[2] - p[1]) * (6 * u * t) + (p[3] - p[2]) * (3 * t * t);
    }
}

float KESBezierCurve::GetLengthOfCurve(int argNumSteps) const
{
    if (degree == 1)
        return (points[1] - points[0]).Length();
    float length = 0;
    Vector3 last = points[0];
    for (int i = 1; i <= argNumSteps; ++i) {
        const Vector3 next = GetPointAlongCurve(static_cast<float>(i) / static_cast<float>(argNumSteps));
        length += (next - last).Length();
        last = next;
    }
    return length;
}

KESBezierPath::KESBezierPath(std::vector<KESBezierCurve> argBezierCurves) : curves(std::move(argBezierCurves))
{
    for (const KESBezierCurve& curve : curves)
        totalLength += curve.GetLengthOfCurve();
}

void KESBezierPath::AddBezierCurve(const KESBezierCurve& argBezierCurve)
{
    curves.push_back(argBezierCurve);
    totalLength += argBezierCurve.GetLengthOfCurve();
}

KESBezierPath::Place KESBezierPath::Find(float fraction) const
{
    const float target = Clamp01(fraction) * totalLength;
    float passed = 0;
    for (const KESBezierCurve& curve : curves) {
        const float length = curve.GetLengthOfCurve();
        if (passed + length >= target)
            return {&curve, length > 0 ? (target - passed) / length : 0};
        passed += length;
    }
    // Rounding may leave the target just behind the last curve.
    return curves.empty() ? Place() : Place{&curves.back(), 1};
}

Vector3 KESBezierPath::GetPointOnPath(float argNormalizedTime) const
{
    const Place place = Find(argNormalizedTime);
    return place.curve ? place.curve->GetPointAlongCurve(place.time) : Vector3();
}

Vector3 KESBezierPath::GetTangentAlongPath(float argNormalizedTime) const
{
    const Place place = Find(argNormalizedTime);
    return place.curve ? place.curve->GetTangentAlongCurve(place.time) : Vector3();
}

void KESBezierPath::GetPointAndTanAlongPath(float argNormalizedTime, Vector3& point, Vector3& tangent) const
{
    const Place place = Find(argNormalizedTime);
    point = place.curve ? place.curve->GetPointAlongCurve(place.time) : Vector3();
    tangent = place.curve ? place.curve->GetTangentAlongCurve(place.time) : Vector3();
}

} // namespace vorpex
