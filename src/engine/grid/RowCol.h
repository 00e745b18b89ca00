#pragma once

#include "platform/base/Vector2Int.h"

#include <array>
#include <cstdint>
#include <functional>
#include <string>

namespace vorpex
{

/// The address of one cell of the hexagonal board, and the geometry of cells among themselves.
///
/// Row 0 hangs from the roof, rows grow downwards. Even rows are long; odd rows have one cell fewer and sit
/// half a cell to the right, so short cell c lies between the long cells c and c + 1.
struct RowCol {
    int row = -1;
    int col = -1;

    static const RowCol INVALID; // (-1, -1): no cell
    static const RowCol zero;

    constexpr RowCol() = default;
    constexpr RowCol(int argRow, int argCol) : row(argRow), col(argCol) {}
    /// x is the row, y the column.
    constexpr RowCol(Vector2Int vector) : row(vector.x), col(vector.y) {}
    constexpr operator Vector2Int() const { return {row, col}; }

    constexpr bool operator==(const RowCol&) const = default;
    /// Row by row, left to right.
    constexpr auto operator<=>(const RowCol&) const = default;
    constexpr RowCol operator+(RowCol o) const { return {row + o.row, col + o.col}; }
    constexpr RowCol operator-(RowCol o) const { return {row - o.row, col - o.col}; }

    constexpr bool IsRowLong() const { return (row & 1) == 0; }
    constexpr bool IsRowShort() const { return (row & 1) != 0; }

    constexpr bool IsRowValid() const { return row >= 0; }
    constexpr bool IsColValid(int maxColumns) const { return col >= 0 && col < maxColumns - (row & 1); }
    constexpr bool IsValid(int maxColumns) const { return IsRowValid() && IsColValid(maxColumns); }

    // None of these checks that the neighbour exists.
    constexpr RowCol GetTopLeftNeighbor() const { return {row - 1, col - IsRowLong()}; }
    constexpr RowCol GetTopRightNeighbor() const { return {row - 1, col + IsRowShort()}; }
    constexpr RowCol GetLeftNeighbor() const { return {row, col - 1}; }
    constexpr RowCol GetRightNeighbor() const { return {row, col + 1}; }
    constexpr RowCol GetBotLeftNeighbor() const { return {row + 1, col - IsRowLong()}; }
    constexpr RowCol GetBotRightNeighbor() const { return {row + 1, col + IsRowShort()}; }

    /// By direction: xDir is -1 or 1, yDir -1, 0 or 1. Any other pair is logged and gives INVALID.
    RowCol GetNeighbor(int xDir, int yDir) const;
    /// The same with a direction written as a cell offset.
    RowCol GetNeighbor(RowCol direction) const { return GetNeighbor(direction.col, direction.row); }

    /// Top left, top right, left, right, bottom left, bottom right. Rules depend on this order.
    constexpr std::array<RowCol, 6> GetAllNeighbors() const
    {
        return {GetTopLeftNeighbor(), GetTopRightNeighbor(), GetLeftNeighbor(),
                GetRightNeighbor(),   GetBotLeftNeighbor(),  GetBotRightNeighbor()};
    }
    /// The cell itself, then its neighbours in the same order.
    constexpr std::array<RowCol, 7> GetAllNeighborsIncludingSelf() const
    {
        return {*this,
                GetTopLeftNeighbor(),
                GetTopRightNeighbor(),
                GetLeftNeighbor(),
                GetRightNeighbor(),
                GetBotLeftNeighbor(),
                GetBotRightNeighbor()};
    }
    /// A cell is not its own neighbour.
    constexpr bool IsNeighborOf(RowCol other) const
    {
        const int rows = other.row - row;
        const int cols = other.col - col;
        if (rows == 0)
            return cols == 1 || cols == -1;
        if (rows != 1 && rows != -1)
            return false;
        return IsRowLong() ? cols == -1 || cols == 0 : cols == 0 || cols == 1;
    }

    /// The cell's place in a plane with three axes 60 degrees apart, where x + y + z = 0.
    static Vector3Int ToCubeCoords(RowCol cell);
    /// Steps from neighbour to neighbour between two cells.
    static int PathDistance(RowCol a, RowCol b);
    /// The column of the mirror cell in the same row.
    constexpr int GetColReflectedOverYAxis(int maxColumns) const { return maxColumns - col - 1 - (row & 1); }
    constexpr int ToOrderedIndex() const { return row * 10000 + col; }

    std::string ToString() const; // "[3,5]"
};

inline constexpr RowCol RowCol::INVALID{-1, -1};
inline constexpr RowCol RowCol::zero{0, 0};

} // namespace vorpex

template <> struct std::hash<vorpex::RowCol> {
    std::size_t operator()(vorpex::RowCol cell) const noexcept
    {
        return static_cast<std::uint32_t>(cell.col) + (static_cast<std::uint32_t>(cell.row) << 16);
    }
};
