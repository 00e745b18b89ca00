/*
 * Evaluates lines, quadratic and cubic Bezier curves from their control points, and joins such
 * curves into a path that is addressed by a fraction of its length. The path keeps a running total
 * of its curves' lengths. Each query on the path goes through Find, which turns the fraction into
 * one curve and a time on it, and then asks that curve for the point or tangent. Find measures the
 * curves again with the same default step count that built the total, so both sums agree up to
 * rounding.
 */
#include "core/curves/KESBezierCurve.h"

namespace vorpex
{

KESBezierCurve::KESBezierCurve(Vector3 startPoint, Vector3 endPoint) : degree(1), points{startPoint, endPoint}
{
}

KESBezierCurve::KESBezierCurve(Vector3 startPoint, Vector3 controlPoint, Vector3 endPoint)
    : degree(2), points{startPoint, controlPoint, endPoint}
{
}

KESBezierCurve::KESBezierCurve(Vector3 startPoint, Vector3 controlPointA, Vector3 controlPointB,
                               Vector3 endPoint)
    : degree(3), points{startPoint, controlPointA, controlPointB, endPoint}
{
}

Vector3 KESBezierCurve::GetPointAlongCurve(float normalizedTime) const
{
    const float t = normalizedTime;
    // The weights below add up to 1 for any time. At t = 0.5 a quadratic curve weighs its points
    // 0.25, 0.5 and 0.25.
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

// Not normalized: its length is the speed at that time, and it is zero where the points that count
// coincide.
Vector3 KESBezierCurve::GetTangentAlongCurve(float normalizedTime) const
{
    const float t = normalizedTime;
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

float KESBezierCurve::GetLengthOfCurve(int numSteps) const
{
    if (degree == 1)
        return (points[1] - points[0]).Length();
    float length = 0;
    Vector3 last = points[0];
    // Adds up chords between evenly spaced times, so a bent curve measures slightly short. With no
    // steps the result is 0.
    for (int i = 1; i <= numSteps; ++i) {
        const Vector3 next = GetPointAlongCurve(static_cast<float>(i) / static_cast<float>(numSteps));
        length += (next - last).Length();
        last = next;
    }
    return length;
}

KESBezierPath::KESBezierPath(std::vector<KESBezierCurve> bezierCurves) : curves(std::move(bezierCurves))
{
    for (const KESBezierCurve& curve : curves)
        totalLength += curve.GetLengthOfCurve();
}

void KESBezierPath::AddBezierCurve(const KESBezierCurve& bezierCurve)
{
    curves.push_back(bezierCurve);
    totalLength += bezierCurve.GetLengthOfCurve();
}

// The result points into the curve list, so it holds only until the path changes; the callers use
// it at once.
KESBezierPath::Place KESBezierPath::Find(float fraction) const
{
    // With curves of length 10 and 30, fraction 0.5 gives target 20. The first curve passes 10,
    // and the second is entered at time (20 - 10) / 30, about 0.33.
    const float target = Clamp01(fraction) * totalLength;
    float passed = 0;
    for (const KESBezierCurve& curve : curves) {
        const float length = curve.GetLengthOfCurve();
        // A target exactly on a joint belongs to the earlier curve, at its end. The length check
        // avoids dividing by zero when a curve is a single point.
        if (passed + length >= target)
            return {&curve, length > 0 ? (target - passed) / length : 0};
        passed += length;
    }
    // Rounding may leave the target just behind the last curve.
    return curves.empty() ? Place() : Place{&curves.back(), 1};
}

Vector3 KESBezierPath::GetPointOnPath(float normalizedTime) const
{
    const Place place = Find(normalizedTime);
    return place.curve ? place.curve->GetPointAlongCurve(place.time) : Vector3();
}

Vector3 KESBezierPath::GetTangentAlongPath(float normalizedTime) const
{
    const Place place = Find(normalizedTime);
    return place.curve ? place.curve->GetTangentAlongCurve(place.time) : Vector3();
}

void KESBezierPath::GetPointAndTanAlongPath(float normalizedTime, Vector3& point, Vector3& tangent) const
{
    const Place place = Find(normalizedTime);
    point = place.curve ? place.curve->GetPointAlongCurve(place.time) : Vector3();
    tangent = place.curve ? place.curve->GetTangentAlongCurve(place.time) : Vector3();
}

} // namespace vorpex
