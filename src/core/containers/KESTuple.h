// A pair of values that can be a key.
#pragma once

#include "platform/base/FieldList.h"
#include "platform/base/Format.h"

#include <functional>
#include <string>
#include <utility>

namespace vorpex
{

/// Equality of values where not-a-number equals itself, so that it can be found again.
template <class T> bool EqualsValue(const T& a, const T& b)
{
    // Only not-a-number differs from itself, so `a != a` detects it.
    if constexpr (std::is_floating_point_v<T>)
        return a == b || (a != a && b != b);
    else
        return a == b;
}

template <class Item1, class Item2> struct KESTuple {
    // The braces zero plain numbers, so a default tuple of two ints is <0, 0>.
    Item1 item1{};
    Item2 item2{};

    KESTuple() = default;
    KESTuple(Item1 argItem1, Item2 argItem2) : item1(std::move(argItem1)), item2(std::move(argItem2)) {}

    bool Equals(const KESTuple& other) const
    {
        return EqualsValue(item1, other.item1) && EqualsValue(item2, other.item2);
    }
    bool operator==(const KESTuple& other) const { return Equals(other); }

    // XOR ignores the order: <3, 7> and <7, 3> share a hash, and two equal items of one type give
    // 0. Equality still separates them, at the cost of more collisions.
    std::size_t GetHashCode() const { return std::hash<Item1>()(item1) ^ std::hash<Item2>()(item2); }
    /// "[<3, 7>", without a closing square bracket.
    std::string ToString() const { return Format("[<{0}, {1}>", item1, item2); }

    template <class Visitor> void Describe(Visitor& fields) { VORPEX_FIELDS(fields, item1, item2); }
};

// Adds no fields, so equality, hash and text are those of the base.
struct KESIntTuple : KESTuple<int, int> {
    KESIntTuple() = default;
    KESIntTuple(int num1, int num2) : KESTuple(num1, num2) {}
};

} // namespace vorpex

template <class Item1, class Item2> struct std::hash<vorpex::KESTuple<Item1, Item2>> {
    std::size_t operator()(const vorpex::KESTuple<Item1, Item2>& tuple) const { return tuple.GetHashCode(); }
};

// A specialization matches the exact type only, so the derived tuple needs its own to serve as a
// key in unordered containers.
template <> struct std::hash<vorpex::KESIntTuple> : std::hash<vorpex::KESTuple<int, int>> {
};
