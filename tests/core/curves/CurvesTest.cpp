/*
 * Checks points, tangents and lengths of single Bezier curves, then paths made of several, then
 * paths read from SVG text. The SVG examples turn each parsed curve back into a short text, so
 * that a whole path can be compared with one string. Documents that can't be read give no path and
 * a line in the log.
 */
#include "core/curves/KESBezierCurve.h"
#include "platform/base/Format.h"
#include "platform/base/Log.h"

#include <gtest/gtest.h>

namespace vorpex
{
namespace
{

std::string Text(Vector3 point)
{
    return Format("{0:0.##},{1:0.##}", point.x, point.y);
}

TEST(BezierCurve, GivesPointsTangentsAndLength)
{
    const KESBezierCurve curve({0, 0}, {0, 1}, {1, 1}, {1, 0});
    EXPECT_EQ(curve.GetPointAlongCurve(0.5f), Vector3(0.5f, 0.75f));
    EXPECT_EQ(curve.GetTangentAlongCurve(0), Vector3(0, 3));
    // The exact length is 2; the curve's own figure is an estimate that comes out slightly short.
    EXPECT_NEAR(curve.GetLengthOfCurve(), 1.992f, 0.0005f);
    // The index operator stops at the curve's end, whereas GetPointAlongCurve goes on beyond it,
    // as the next line shows.
    EXPECT_EQ(curve[1.5f], Vector3(1, 0));
    EXPECT_EQ(KESBezierCurve({0, 0}, {2, 0}).GetPointAlongCurve(1.5f), Vector3(3, 0));
}

TEST(BezierPath, SpreadsTheTimeByLength)
{
    KESBezierPath path({{{0, 0}, {1, 0}}});
    path.AddBezierCurve({{1, 0}, {1, 3}});
    // The curves are 1 and 3 long, 4 together. Half of the path is 2, which is 1 into the second
    // curve: (1, 1). Fractions outside 0 to 1 stop at the ends.
    const std::pair<float, Vector3> examples[] = {
        {0.25f, {1, 0}}, {0.5f, {1, 1}}, {-1.0f, {0, 0}}, {2.0f, {1, 3}}};
    for (const auto& [fraction, point] : examples)
        EXPECT_EQ(path.GetPointOnPath(fraction), point) << fraction;
    EXPECT_EQ(path.GetTangentAlongPath(0.5f), Vector3(0, 3));
    EXPECT_EQ(KESBezierPath().GetPointOnPath(0.5f), Vector3());
}

TEST(SvgPath, FollowsItsCommands)
{
    // SVG counts y downwards, so the expected y has its sign turned. S and T mirror the previous
    // control point: (10, 10) about (10, 0) gives (10, -10), which bends the second curve the
    // other way. Closing with z adds no line.
    const struct {
        const char* data;
        const char* curves; // their ends, and their middles where curved
    } examples[] = {
        {"M 0 0 L 10 0 L 10 10", "0,0 10,0; 10,0 10,-10"},
        {"m 5 5 10 0", "5,-5 15,-5"},
        {"M0 0 C 0 10 10 10 10 0 S 20 -10 20 0", "0,0 5,-7.5 10,0; 10,0 15,7.5 20,0"},
        {"M0 0 H 5 V 5", "0,0 5,0; 5,0 5,-5"},
        {"M0 0 Q 5 10 10 0 T 20 0", "0,0 5,-5 10,0; 10,0 15,5 20,0"},
        {"12 7 M0 0 L.5-.5 z 3 4", "0,0 0.5,0.5"}, // numbers without a command are skipped
        {"M0 0h1zM2 2h1", "0,0 1,0; 2,-2 3,-2"},
    };
    for (const auto& example : examples) {
        const std::string document =
            Format("<svg xmlns='http://www.w3.org/2000/svg'><path d='{0}'/></svg>", example.data);
        const auto path = KESBezierPathSVGParser::CreateBezierPathFromTextAsset(document);
        ASSERT_TRUE(path);
        std::string curves;
        for (const KESBezierCurve& curve : path->bezierCurves()) {
            const Vector3 middle = curve.GetPointAlongCurve(0.5f);
            // A curve whose middle lies halfway between its ends is written without it.
            const bool isStraight = middle == (curve.GetStartPoint() + curve.GetEndPoint()) * 0.5f;
            curves += (curves.empty() ? "" : "; ") + Text(curve.GetStartPoint()) + " " +
                      (isStraight ? "" : Text(middle) + " ") + Text(curve.GetEndPoint());
        }
        EXPECT_EQ(curves, example.curves) << example.data;
    }
}

TEST(SvgPath, TellsWhatIsWrongWithADocument)
{
    const LogCapture log;
    EXPECT_FALSE(KESBezierPathSVGParser::CreateBezierPathFromTextAsset("<svg><path d='M0 0'/></svg>"));
    EXPECT_FALSE(KESBezierPathSVGParser::CreateBezierPathFromTextAsset("<svg"));
    EXPECT_TRUE(log.Contains("Error parsing SVG Path: the document is no SVG drawing"));
    EXPECT_TRUE(log.Contains("Error parsing SVG Path: Broken XML: line 1"));
}

} // namespace
} // namespace vorpex
