// Boards as small pictures, for tests and for the log.
//
// Cells stand between spaces, rows between line breaks, the first one perhaps after a break; odd rows may be
// indented to sit as they do on the board.
//   .            free
//   R B G Y      coloured bubbles: red, blue, green, yellow,
//   N P T U      orange, pink, teal, purple
//   Ra Rh        with armour, heavy armour        Ro Rc   in an open, a closed cage
//   R1 … R9      with a counter                   Rf      with a firefly
//   * - ^ v % !  specials: radius, sideways, upward, downward, paint bomb, lightning
//   D S O I C ?  obstacles: diamond, sponge, black hole, iron, clear, random
//   r b g y …    where a basic shot of that colour lands
//   +            where any other shot lands
#pragma once

#include "engine/level/BubbleBoard.h"

#include <string>
#include <string_view>

namespace vorpex
{

struct BoardPicture {
    BubbleBoard board{11, 6};
    RowCol landing = RowCol::INVALID;
    int shotColor = 0;
};

BoardPicture ParsePicture(std::string_view picture);
inline BubbleBoard BoardFrom(std::string_view picture)
{
    return ParsePicture(picture).board;
}
/// The board in the same signs, without free cells at the end of rows and rows at the end. With a landing,
/// its cell shows the shot.
std::string PictureOf(const BubbleBoard& board, RowCol landing = RowCol::INVALID, char shot = '+');
/// An expected picture in the form that PictureOf gives.
inline std::string Tidy(std::string_view picture)
{
    return PictureOf(BoardFrom(picture));
}
/// A shot for the log: its actions, and both boards as an example that RulesTest.cpp takes as it stands.
std::string DescribeShot(const BubbleBoard& before, const BoardActionList& actions, const BubbleBoard& after);

} // namespace vorpex
