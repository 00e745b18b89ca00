// Curves that effects fly along, and chains of them.
#pragma once

#include "platform/base/Geometry.h"

#include <array>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace vorpex
{

/// A straight line, or a Bezier curve with one or two control points.
class KESBezierCurve
{
public:
    static constexpr int LENGTH_CALCULATION_STEPS = 10;

    KESBezierCurve(Vector3 startPoint, Vector3 endPoint);
    KESBezierCurve(Vector3 startPoint, Vector3 controlPoint, Vector3 endPoint);
    KESBezierCurve(Vector3 startPoint, Vector3 controlPointA, Vector3 controlPointB, Vector3 endPoint);

    Vector3 GetStartPoint() const { return points[0]; }
    Vector3 GetEndPoint() const { return points[degree]; }
    /// The point at a time from 0 to 1, clamped.
    Vector3 operator[](float normalizedTime) const { return GetPointAlongCurve(Clamp01(normalizedTime)); }
    /// Extrapolates outside 0..1.
    Vector3 GetPointAlongCurve(float normalizedTime) const;
    /// The derivative with respect to time.
    Vector3 GetTangentAlongCurve(float normalizedTime) const;
    /// Approximates the length by this many straight segments; exact for a straight line.
    float GetLengthOfCurve(int numSteps = LENGTH_CALCULATION_STEPS) const;

private:
    int degree;
    std::array<Vector3, 4> points;
};

/// Fractions count along the length of the whole path; within one curve the speed is the curve's own.
class KESBezierPath
{
public:
    KESBezierPath() = default;
    explicit KESBezierPath(std::vector<KESBezierCurve> bezierCurves);
    void AddBezierCurve(const KESBezierCurve& bezierCurve);

    int totalCurves() const { return static_cast<int>(curves.size()); }
    float totalCurveLength() const { return totalLength; }
    const std::vector<KESBezierCurve>& bezierCurves() const { return curves; }

    /// Fractions outside 0..1 give the ends; an empty path is all zero.
    Vector3 GetPointOnPath(float normalizedTime) const;
    Vector3 GetTangentAlongPath(float normalizedTime) const;
    void GetPointAndTanAlongPath(float normalizedTime, Vector3& point, Vector3& tangent) const;

private:
    struct Place {
        const KESBezierCurve* curve = nullptr;
        float time = 0;
    };
    Place Find(float fraction) const;

    std::vector<KESBezierCurve> curves;
    float totalLength = 0;
};

/// Makes a path from the first path element of an SVG document, flipping the y axis.
namespace KESBezierPathSVGParser
{

/// Nothing (and a message) for a damaged document or one without path.
std::optional<KESBezierPath> CreateBezierPathFromTextAsset(std::string_view textAsset, float scaleFactor = 1);
/// From the letters and numbers of path data. Numbers that belong to no command are skipped.
KESBezierPath CreateBezierPathFromPathPoints(const std::vector<std::string>& pathPoints, float scaleFactor);

} // namespace KESBezierPathSVGParser
} // namespace vorpex
