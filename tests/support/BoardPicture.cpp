/*
 * Translates between boards and text pictures, in which each cell is a group of signs parted by
 * spaces. The first sign gives the colour or the special piece, and further signs add effectors to
 * a coloured bubble. Reading also finds a shot's landing cell and colour; writing knows only the
 * board. Both directions share the tables of signs, so a new piece needs just one entry.
 */
#include "support/BoardPicture.h"

#include "engine/bubbles/BubbleEffector.h"
#include "platform/base/Text.h"

#include <stdexcept>

namespace vorpex
{

namespace
{

constexpr std::string_view colors = "RBGY";
constexpr std::string_view shots = "rbgy";
constexpr std::pair<char, BubbleType> pieces[] = {
    {'*', BubbleType::SpecialRadius},     {'-', BubbleType::SpecialSideways},
    {'^', BubbleType::SpecialUpward},     {'v', BubbleType::SpecialDownward},
    {'%', BubbleType::SpecialPaintBomb},  {'!', BubbleType::SpecialLightning},
    {'D', BubbleType::ObstacleDiamond},   {'S', BubbleType::ObstacleSponge},
    {'O', BubbleType::ObstacleBlackHole}, {'I', BubbleType::ObstacleIron},
    {'C', BubbleType::ObstacleClear},     {'?', BubbleType::ObstacleRandom},
};

// Signs without a case of their own are taken as the digit of a counter: '7' gives 7.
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
        // One character has to hold the value, so only counters from 0 to 9 can be written.
        return static_cast<char>('0' + static_cast<const BubbleEffectorCounter&>(effector).counterValue);
    default:
        return '~';
    }
}

BubblePtr BubbleFrom(std::string_view signs, RowCol cell)
{
    // Special pieces are made from their first sign alone; effector signs after it are ignored.
    for (const auto& [sign, type] : pieces)
        if (signs.front() == sign)
            return Bubble::NewBubbleOfBubbleType(type, cell);
    // The position in `colors` is the colour index: R is 0, B 1, G 2 and Y 3. So \"Ga\" is a
    // bubble of colour 2 with armour.
    const std::size_t color = colors.find(signs.front());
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
        signs = colors.substr(basic->colorIndex, 1);
    // A type in the table replaces the colour letter written above; effector signs are then added
    // behind either.
    for (const auto& [sign, type] : pieces)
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
    // A raw string that starts on its own line begins with a line break, which would otherwise
    // count as an empty row 0 and shift the board down.
    if (picture.starts_with('\n'))
        picture.remove_prefix(1);
    int row = 0;
    for (const std::string& line : Split(picture, '\n')) {
        int col = 0;
        for (const std::string& signs : Split(line, ' ')) {
            // Repeated spaces and the indentation of shifted rows give empty parts. They don't
            // advance the column, so \" R  .  B\" fills columns 0 and 2.
            if (signs.empty())
                continue;
            const RowCol cell(row, col++);
            if (signs == "+" || shots.find(signs) != std::string_view::npos) {
                result.landing = cell;
                // For \"+\" the search finds nothing and the cast makes that -1, a landing cell
                // without a colour; \"g\" gives 2.
                result.shotColor = static_cast<int>(shots.find(signs));
            } else if (signs != ".") {
                result.board.SetBubble(BubbleFrom(signs, cell));
            }
        }
        ++row;
    }
    return result;
}

std::string PictureOf(const BubbleBoard& board)
{
    std::string picture;
    for (int row = 0; row <= board.bubbleGrid.GetLowestRow(); ++row) {
        std::string line;
        std::size_t end = 0; // behind the row's last bubble
        for (RowCol cell(row, 0); board.IsValid(cell); ++cell.col) {
            const BubblePtr& bubble = board.GetBubbleAt(cell);
            line += (cell.col == 0 ? "" : " ") + (bubble ? SignsOf(*bubble) : ".");
            if (bubble)
                end = line.size();
        }
        // Cuts the empty cells behind the last bubble: \"R . B . .\" becomes \"R . B\". A row
        // without bubbles stays as an empty line, which keeps the rows below in place.
        picture += (row == 0 ? "" : "\n") + line.substr(0, end);
    }
    return picture;
}

} // namespace vorpex
