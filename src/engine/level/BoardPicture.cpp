/*
 * Turns text into boards and boards back into text. ParsePicture() splits the text into rows and
 * signs and has BubbleFrom() build each bubble; PictureOf() walks the cells and gets the signs
 * from SignsOf(). Both directions share the tables COLORS, SHOTS and PIECES, but effectors have a
 * switch each way, so a new effector sign needs a case in both EffectorFrom() and SignOf().
 * DescribeShot() puts two such pictures into C++ source form.
 */
#include "engine/level/BoardPicture.h"

#include "engine/actions/BoardActions.h"
#include "engine/bubbles/BubbleEffector.h"
#include "engine/bubbles/BulletBubble.h"
#include "platform/base/Text.h"

#include <algorithm>
#include <stdexcept>

namespace vorpex
{
namespace
{

// The place of a letter is its colorIndex, and SHOTS must keep the same order: 'G' and 'g' both
// stand for 2.
constexpr std::string_view COLORS = "RBGYNPTU";
constexpr std::string_view SHOTS = "rbgynptu";
constexpr std::pair<char, BubbleType> PIECES[] = {
    {'*', BubbleType::SpecialRadius},     {'-', BubbleType::SpecialSideways},
    {'^', BubbleType::SpecialUpward},     {'v', BubbleType::SpecialDownward},
    {'%', BubbleType::SpecialPaintBomb},  {'!', BubbleType::SpecialLightning},
    {'D', BubbleType::ObstacleDiamond},   {'S', BubbleType::ObstacleSponge},
    {'O', BubbleType::ObstacleBlackHole}, {'I', BubbleType::ObstacleIron},
    {'C', BubbleType::ObstacleClear},     {'?', BubbleType::ObstacleRandom},
};

char SignAt(std::string_view signs, int index, char otherwise)
{
    // Covers negative indices too, so a colour without a letter still gets a sign.
    return index >= 0 && index < static_cast<int>(signs.size()) ? signs[index] : otherwise;
}

BubbleEffectorPtr EffectorFrom(char sign)
{
    switch (sign) {
    case 'a':
        return std::make_shared<BubbleEffectorArmor>();
    case 'h':
        return std::make_shared<BubbleEffectorHeavyArmor>();
    case 'o':
    case 'c':
        return std::make_shared<BubbleEffectorBoolean>(sign == 'o');
    case 'f':
        return std::make_shared<BubbleEffectorFirefly>();
    default:
        // Whatever isn't a letter above is read as a digit: '7' gives a counter of 7.
        return std::make_shared<BubbleEffectorCounter>(sign - '0');
    }
}

char SignOf(const BubbleEffector& effector)
{
    switch (effector.GetEffectorType()) {
    case BubbleType::ObstacleArmor:
        return 'a';
    case BubbleType::ObstacleHeavyArmor:
        return 'h';
    case BubbleType::ObstacleBoolean:
        return static_cast<const BubbleEffectorBoolean&>(effector).canBeMatched ? 'o' : 'c';
    case BubbleType::SpecialFirefly:
        return 'f';
    case BubbleType::ObstacleCounter:
        return static_cast<char>('0' + static_cast<const BubbleEffectorCounter&>(effector).counterValue);
    default:
        return '~';
    }
}

BubblePtr BubbleFrom(std::string_view signs, RowCol cell)
{
    // Pieces are told by their first sign alone. Only the coloured bubbles below read the signs
    // after it as effectors.
    for (const auto& [sign, type] : PIECES)
        if (signs.front() == sign)
            return Bubble::NewBubbleOfBubbleType(type, cell);
    const std::size_t color = COLORS.find(signs.front());
    if (color == std::string_view::npos)
        throw std::invalid_argument("no such sign: " + std::string(signs));
    auto bubble = std::make_shared<BubbleBasic>(cell, static_cast<int>(color));
    for (const char sign : signs.substr(1))
        bubble->AddEffector(EffectorFrom(sign));
    return bubble;
}

std::string SignsOf(const Bubble& bubble)
{
    std::string signs;
    if (const BubbleBasic* basic = bubble.AsBasic())
        signs = SignAt(COLORS, basic->colorIndex, '~');
    for (const auto& [sign, type] : PIECES)
        if (bubble.GetBubbleType() == type)
            signs = sign;
    for (const BubbleEffectorPtr& effector : bubble.effectors)
        signs += SignOf(*effector);
    return signs;
}

} // namespace

BoardPicture ParsePicture(std::string_view picture)
{
    BoardPicture result;
    // Lets a raw string begin on the line after its opening quote without adding an empty row 0.
    if (picture.starts_with('\n'))
        picture.remove_prefix(1);
    int row = 0;
    for (const std::string& line : Split(picture, '\n')) {
        int col = 0;
        for (const std::string& signs : Split(line, ' ')) {
            // Indentation and double spaces give empty strings. They must not use up a column, so
            // col grows only after this check.
            if (signs.empty())
                continue;
            const RowCol cell(row, col++);
            if (signs == "+" || SHOTS.find(signs) != std::string_view::npos) {
                result.landing = cell;
                // For "+" the search finds nothing, and the cast turns npos into -1; "g" gives 2.
                // The landing cell itself stays free on the board.
                result.shotColor = static_cast<int>(SHOTS.find(signs));
            } else if (signs != ".") {
                result.board.SetBubble(BubbleFrom(signs, cell));
            }
        }
        ++row;
    }
    return result;
}

std::string PictureOf(const BubbleBoard& board, RowCol landing, char shot)
{
    std::string picture;
    // Without a landing its row is -1 and adds no rows. A landing below the lowest bubble makes
    // the picture longer.
    for (int row = 0; row <= std::max(board.bubbleGrid.GetLowestRow(), landing.row); ++row) {
        std::string line;
        std::size_t end = 0; // behind the row's last sign that isn't a free cell
        for (RowCol cell(row, 0); board.IsValid(cell); ++cell.col) {
            const BubblePtr& bubble = board.GetBubbleAt(cell);
            line += cell.col == 0 ? "" : " ";
            line += cell == landing ? std::string(1, shot) : bubble ? SignsOf(*bubble) : ".";
            if (bubble || cell == landing)
                end = line.size();
        }
        // Cuts the free cells at the end: "R . B . ." becomes "R . B". A row without any sign
        // stays as an empty line, so the rows below keep their numbers.
        picture += (row == 0 ? "" : "\n") + line.substr(0, end);
    }
    return picture;
}

std::string DescribeShot(const BubbleBoard& before, const BoardActionList& actions, const BubbleBoard& after)
{
    const auto inQuotes = [](const std::string& picture) {
        std::vector<std::string> rows = Split(picture, '\n');
        // Odd rows get a space after the quote to sit half a cell to the right. The rows become
        // adjacent string literals, each but the last ending in an escaped line break, which the
        // C++ compiler joins into one picture.
        for (std::size_t row = 0; row < rows.size(); ++row)
            rows[row] = (row % 2 ? "\" " : "\"") + rows[row];
        return Join(rows, " \\n\"\n ") + "\"";
    };
    const auto landing = actions.FindFirstOfType<BoardActionBubbleLand>();
    char shot = '+';
    // The cast below holds only for basic bullets, hence the type check first. Other shots, or
    // none, keep '+'.
    if (landing && landing->bulletBubble->GetBulletType() == BulletBubbleType::Basic)
        shot = SignAt(SHOTS, static_cast<const BulletBubbleBasic&>(*landing->bulletBubble).colorIndex, shot);
    return "{\"\",\n " + inQuotes(PictureOf(before, landing ? landing->position : RowCol::INVALID, shot)) +
           ",\n " + inQuotes(PictureOf(after)) + "},\n" + actions.ToString();
}

} // namespace vorpex
