// Operations on arrays: comparing, filling, and random draws without repeats.
#pragma once

#include "core/containers/KESTuple.h"
#include "core/containers/ListExtensions.h"

#include <numeric>
#include <span>

namespace vorpex
{
namespace ArrayExtensions
{

template <class Array, class T> Array& FillWith(Array& argArray, const T& argValue)
{
    std::fill(std::begin(argArray), std::end(argArray), argValue);
    return argArray;
}

/// Any element, by the game's shared random source; an empty value for an empty array.
template <class T> T GetRandomElement(const std::vector<T>& argArray)
{
    if (argArray.empty())
        return T{};
    return argArray[static_cast<std::size_t>(Random::Shared().Range(0, static_cast<int>(argArray.size())))];
}

template <class T> bool EqualsValues(const std::vector<T>& argArrayA, const std::vector<T>& argArrayB)
{
    return std::equal(argArrayA.begin(), argArrayA.end(), argArrayB.begin(), argArrayB.end(),
                      [](const T& a, const T& b) { return EqualsValue(a, b); });
}

} // namespace ArrayExtensions

/// Draws every element of an array once, in random order, before any comes again. Held by the array's owner.
class ShuffleBag
{
public:
    enum class OnRestart { KeepOrder, Reshuffle };

    /// After a reshuffle, the first element is never the one drawn last. Returns an empty value for an empty
    /// array.
    template <class T>
    T GetNextRandomElement(const std::vector<T>& argArray, OnRestart onRestart = OnRestart::Reshuffle)
    {
        if (argArray.empty())
            return T{};
        return argArray[NextIndex(argArray.size(), onRestart)];
    }
    /// The next draw starts a new order.
    void ResetGetNextRandomElement() { shuffledIndices.clear(); }

private:
    std::size_t NextIndex(std::size_t size, OnRestart onRestart);

    std::vector<int> shuffledIndices;
    std::size_t currentIndex = 0;
};

} // namespace vorpex
