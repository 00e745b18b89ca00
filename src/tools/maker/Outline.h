#pragma once

#include "engine/Forward.h"

#include <bitset>

namespace vorpex
{

/// The cells that a level fills, whatever with: tells whether two levels look alike.
class Outline
{
public:
    explicit Outline(const BubbleBoard& level) : Outline(level, 0) {}
    /// Of the rows that the game shows first.
    static Outline OfOpening(const BubbleBoard& level);

    /// Whether they differ in less than a fifth of the cells that one of them fills, as they are or mirrored.
    bool IsLike(const Outline& other) const;

private:
    Outline(const BubbleBoard& level, int firstRow);

    using Cells = std::bitset<512>; // rows beyond these don't count
    Cells cells;
    Cells mirrored;
};

} // namespace vorpex
