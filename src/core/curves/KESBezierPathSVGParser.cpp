/*
 * Turns the text of an SVG drawing into a chain of curves. The document is loaded and the path
 * data taken from it, the data is split into letters and numbers, and a builder walks these tokens
 * while it keeps the pen, the last control point and the current command. Problems with the
 * document travel as XmlError up to the entry for whole documents, which logs them and returns
 * nothing. The other entry starts from ready tokens and skips the XML part.
 */
#include "core/containers/KESLogger.h"
#include "core/curves/KESBezierCurve.h"
#include "core/formats/KESUtilXml.h"
#include "core/util/StringExtensions.h"

#include <cctype>

namespace vorpex
{
namespace
{

constexpr std::string_view SVG_NAME_SPACE = "http://www.w3.org/2000/svg";

bool IsLetter(char c)
{
    return std::isalpha(static_cast<unsigned char>(c)) != 0;
}

bool IsDigit(char c)
{
    return c >= '0' && c <= '9';
}

/// Single letters, and numbers such as "-12.5" and ".5". Everything else only separates them.
std::vector<std::string> SplitPathData(std::string_view data)
{
    std::vector<std::string> tokens;
    for (std::size_t start = 0; start < data.size();) {
        std::size_t end = start;
        if (IsLetter(data[start])) {
            ++end;
        } else {
            int digits = 0;
            const auto skipDigits = [&] {
                for (; end < data.size() && IsDigit(data[end]); ++end)
                    ++digits;
            };
            // A minus counts only at the start of a number, so "10-5" splits into "10" and "-5".
            // In the same way a second dot starts a new number: "1.5.5" gives "1.5" and ".5".
            end += data[end] == '-';
            skipDigits();
            if (end < data.size() && data[end] == '.') {
                ++end;
                skipDigits();
            }
            // Blanks, commas and a lone "-" or "." end up here. Stepping one character on keeps
            // the loop moving.
            if (digits == 0) {
                ++start;
                continue;
            }
        }
        tokens.emplace_back(data.substr(start, end - start));
        start = end;
    }
    return tokens;
}

std::vector<std::string> ParsePathPoints(std::string_view svgPathXmlString)
{
    const KESUtil::XmlElement root = KESUtil::LoadDocumentFromXmlString(svgPathXmlString);
    if (root.name != "svg" || root.nameSpace != SVG_NAME_SPACE)
        throw KESUtil::XmlError("the document is no SVG drawing");
    const KESUtil::XmlElement* const path = root.FindChild("path");
    const std::string* const data = path ? path->FindAttribute("d") : nullptr;
    if (!data)
        throw KESUtil::XmlError("the drawing has no path of its own");
    return SplitPathData(*data);
}

/// Walks the tokens with the pen's place; each command draws from there.
class PathBuilder
{
public:
    // Holds the tokens by reference, so the list must outlive the builder.
    PathBuilder(const std::vector<std::string>& argTokens, float argScale)
        : tokens(argTokens), scale(argScale)
    {
    }

    KESBezierPath Build()
    {
        while (next < tokens.size()) {
            const std::size_t start = next;
            if (tokens[next].empty()) {
                ++next;
                continue;
            }
            // Without a letter the previous command runs again with the next numbers: "L 1 2 3 4"
            // draws two lines.
            if (IsLetter(tokens[next][0])) {
                isRelative = std::islower(static_cast<unsigned char>(tokens[next][0])) != 0;
                command = static_cast<char>(std::toupper(static_cast<unsigned char>(tokens[next][0])));
                ++next;
            }
            Draw();
            // A command that reads nothing leaves the position where it was; without this step the
            // loop would never end.
            if (next == start)
                ++next; // a number that no command takes
        }
        // A member isn't moved implicitly on return. The builder has no path afterwards, so Build
        // works once.
        return std::move(path);
    }

private:
    float ReadNumber()
    {
        while (next < tokens.size() && tokens[next].empty())
            ++next;
        // Scales each number as it is read, so the pen and the control point are always in scaled
        // units. When the tokens run out, the rest reads as 0.
        return next < tokens.size() ? StringExtensions::ToFloat(tokens[next++], 0) * scale : 0;
    }
    float ReadX() { return ReadNumber() + (isRelative ? pen.x : 0); }
    // SVG's y axis points down, so the number is subtracted. The pen is flipped already and must
    // not be negated again: from pen.y = -20, a relative 10 leads to -30.
    float ReadY() { return (isRelative ? pen.y : 0) - ReadNumber(); }
    Vector2 ReadPoint()
    {
        const float x = ReadX();
        return {x, ReadY()};
    }
    // Reflects the last control point through the pen, which lets the next curve leave in the
    // direction the last one arrived. Pen (10, 0) and control (8, 3) give (12, -3).
    Vector2 MirroredControl() const { return pen * 2 - control; }

    void LineTo(Vector2 end)
    {
        path.AddBezierCurve({Vector3(pen), Vector3(end)});
        pen = end;
    }
    void CurveTo(Vector2 newControl, Vector2 end)
    {
        path.AddBezierCurve({Vector3(pen), Vector3(newControl), Vector3(end)});
        control = newControl;
        pen = end;
    }
    void CurveTo(Vector2 first, Vector2 second, Vector2 end)
    {
        path.AddBezierCurve({Vector3(pen), Vector3(first), Vector3(second), Vector3(end)});
        control = second;
        pen = end;
    }

    void Draw()
    {
        switch (command) {
        case 'M':
            // Moves without drawing, so the chain may jump here from one curve's end to another's
            // start. The relative flag stays, and points after "m" draw relative lines.
            pen = ReadPoint();
            command = 'L'; // further points draw lines
            break;
        case 'L':
            LineTo(ReadPoint());
            break;
        case 'H':
            LineTo({ReadX(), pen.y});
            break;
        case 'V':
            LineTo({pen.x, ReadY()});
            break;
        case 'C': {
            // Reading into locals fixes the order, as C++ doesn't specify the order in which
            // arguments are evaluated. The pen moves only in CurveTo, so all three relative points
            // count from the curve's start.
            const Vector2 first = ReadPoint();
            const Vector2 second = ReadPoint();
            CurveTo(first, second, ReadPoint());
            break;
        }
        case 'S': {
            const Vector2 second = ReadPoint();
            CurveTo(MirroredControl(), second, ReadPoint());
            break;
        }
        case 'Q': {
            const Vector2 newControl = ReadPoint();
            CurveTo(newControl, ReadPoint());
            break;
        }
        case 'T':
            CurveTo(MirroredControl(), ReadPoint());
            break;
        default: // draws nothing
            break;
        }
    }

    const std::vector<std::string>& tokens;
    float scale;
    std::size_t next = 0;
    char command = ' ';
    bool isRelative = false;
    Vector2 pen;
    Vector2 control; // the last one drawn
    KESBezierPath path;
};

} // namespace

std::optional<KESBezierPath> KESBezierPathSVGParser::CreateBezierPathFromTextAsset(std::string_view textAsset,
                                                                                   float scaleFactor)
{
    // Only XmlError is turned into an empty result; any other exception passes through to the
    // caller.
    try {
        return CreateBezierPathFromPathPoints(ParsePathPoints(textAsset), scaleFactor);
    } catch (const KESUtil::XmlError& error) {
        KESLogger::LogErrorFormat("Error parsing SVG Path: {0}", error.what());
        return std::nullopt;
    }
}

KESBezierPath
KESBezierPathSVGParser::CreateBezierPathFromPathPoints(const std::vector<std::string>& pathPoints,
                                                       float scaleFactor)
{
    return PathBuilder(pathPoints, scaleFactor).Build();
}

} // namespace vorpex
