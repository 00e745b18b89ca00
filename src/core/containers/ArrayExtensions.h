#pragma once

#include "core/containers/KESTuple.h"
#include "core/containers/ListExtensions.h"

#include <numeric>
#include <span>

namespace vorpex
{
namespace ArrayExtensions
{

template <class Array, class T> Array& FillWith(Array& array, const T& value)
{
    std::fill(std::begin(array), std::end(array), value);
    return array;
}

/// Any element, by the game's shared random source; an empty value for an empty array.
template <class T> T GetRandomElement(const std::vector<T>& array)
{
    if (array.empty())
        return T{};
    return array[static_cast<std::size_t>(Random::Shared().Range(0, static_cast<int>(array.size())))];
}

template <class T> bool EqualsValues(const std::vector<T>& arrayA, const std::vector<T>& arrayB)
{
    return std::equal(arrayA.begin(), arrayA.end(), arrayB.begin(), arrayB.end(),
                      [](const T& a, const T& b) { return EqualsValue(a, b); });
}

} // namespace ArrayExtensions

/// Operations on arrays: comparing, filling, and random draws without repeats. Draws every element of an
/// array once, in random order, before any comes again. Held by the array's owner.
class ShuffleBag
{
public:
    enum class OnRestart { KeepOrder, Reshuffle };

    /// After a reshuffle, the first element is never the one drawn last. Returns an empty value for an empty
    /// array.
    template <class T>
    T GetNextRandomElement(const std::vector<T>& array, OnRestart onRestart = OnRestart::Reshuffle)
    {
        if (array.empty())
            return T{};
        return array[NextIndex(array.size(), onRestart)];
    }
    /// The next draw starts a new order.
    void ResetGetNextRandomElement() { shuffledIndices.clear(); }

private:
    std::size_t NextIndex(std::size_t size, OnRestart onRestart);

    std::vector<int> shuffledIndices;
    std::size_t currentIndex = 0;
};

} // namespace vorpex
