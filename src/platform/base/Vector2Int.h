// Whole-number vectors, and neighbours on a square grid whose y grows downwards.
#pragma once

#include <array>
#include <cstdlib>

namespace vorpex
{

// Each operation returns a new value and leaves this one as it is, so calls can be chained: {2,
// 3}.GetTop().GetLeft() is {1, 2}.
struct Vector2Int {
    int x = 0;
    int y = 0;
    constexpr bool operator==(const Vector2Int&) const = default;
    constexpr Vector2Int operator+(Vector2Int o) const { return {x + o.x, y + o.y}; }
    constexpr Vector2Int operator-(Vector2Int o) const { return {x - o.x, y - o.y}; }

    constexpr Vector2Int GetTop() const { return {x, y - 1}; }
    constexpr Vector2Int GetBottom() const { return {x, y + 1}; }
    constexpr Vector2Int GetLeft() const { return {x - 1, y}; }
    constexpr Vector2Int GetRight() const { return {x + 1, y}; }
    constexpr Vector2Int GetTopLeft() const { return {x - 1, y - 1}; }
    constexpr Vector2Int GetTopRight() const { return {x + 1, y - 1}; }
    constexpr Vector2Int GetBotLeft() const { return {x - 1, y + 1}; }
    constexpr Vector2Int GetBotRight() const { return {x + 1, y + 1}; }

    constexpr Vector2Int SetX(int newX) const { return {newX, y}; }
    constexpr Vector2Int SetY(int newY) const { return {x, newY}; }
    // Mirrors at the origin, not within a grid: {3, 2} becomes {-3, 2}.
    constexpr Vector2Int FlipX() const { return {-x, y}; }
    constexpr Vector2Int FlipY() const { return {x, -y}; }

    // These three measure steps along the axes only: two steps straight ahead count as diagonal too.
    bool IsOrthogonalNeighborOf(Vector2Int other) const { return StepsTo(other) == 1; }
    bool IsDiagonalNeighborOf(Vector2Int other) const { return StepsTo(other) == 2; }
    bool IsNeighborOf(Vector2Int other) const { return StepsTo(other) == 1 || StepsTo(other) == 2; }

    // Knows no bounds: for {0, 0} the list holds {0, -1} and {-1, 0}, so the caller must drop
    // cells outside its grid.
    constexpr std::array<Vector2Int, 4> GetOrthogonalNeighborsOf() const
    {
        return {GetTop(), GetBottom(), GetLeft(), GetRight()};
    }
    // The four orthogonal neighbours come first, in the order of the method above, then the
    // diagonal ones. {2, 0} is not among those of {0, 0}, although IsNeighborOf accepts it.
    constexpr std::array<Vector2Int, 8> GetNeighborsOf() const
    {
        return {GetTop(),     GetBottom(),   GetLeft(),    GetRight(),
                GetTopLeft(), GetTopRight(), GetBotLeft(), GetBotRight()};
    }

private:
    // Adds the distances on both axes: from {1, 1} to {3, 0} it is 2 + 1 = 3. The same cell gives
    // 0, so no cell is its own neighbour.
    int StepsTo(Vector2Int other) const { return std::abs(x - other.x) + std::abs(y - other.y); }
};

struct Vector3Int {
    int x = 0;
    int y = 0;
    int z = 0;
    constexpr bool operator==(const Vector3Int&) const = default;
    constexpr Vector3Int operator+(Vector3Int o) const { return {x + o.x, y + o.y, z + o.z}; }
    constexpr Vector3Int operator-(Vector3Int o) const { return {x - o.x, y - o.y, z - o.z}; }
    constexpr Vector3Int operator-() const { return {-x, -y, -z}; }
};

} // namespace vorpex
