// Operations on lists that the standard library lacks: forgiving reads, random picks, shuffles, cycles.
#pragma once

#include "core/containers/KESRandomGenerator.h"
#include "platform/base/Random.h"

#include <algorithm>
#include <stdexcept>
#include <utility>
#include <vector>

namespace vorpex
{
namespace ListExtensions
{

template <class T> T GetIndexOrDefault(const std::vector<T>& list, int index, T argDefault = {})
{
    const bool isInside = index >= 0 && static_cast<std::size_t>(index) < list.size();
    return isInside ? T(list[index]) : std::move(argDefault);
}

template <class T> T GetFirstOrDefault(const std::vector<T>& list, T argDefault = {})
{
    return GetIndexOrDefault(list, 0, std::move(argDefault));
}

template <class T> T GetLastOrDefault(const std::vector<T>& list, T argDefault = {})
{
    return GetIndexOrDefault(list, static_cast<int>(list.size()) - 1, std::move(argDefault));
}

/// A new list of up to `count` elements from a position on.
template <class T> std::vector<T> GetSubRange(const std::vector<T>& list, int startingIndex, int count)
{
    const auto size = static_cast<std::int64_t>(list.size());
    const auto start = std::clamp<std::int64_t>(startingIndex, 0, size);
    const auto end = std::clamp(std::int64_t(startingIndex) + count, start, size);
    return std::vector<T>(list.begin() + start, list.begin() + end);
}

/// Appends up to `count` elements of the source from a position on.
template <class T>
void AddRange(std::vector<T>& destList, int startIndex, int count, const std::vector<T>& srcList)
{
    const std::vector<T> added = GetSubRange(srcList, startIndex, count);
    destList.insert(destList.end(), added.begin(), added.end());
}

/// Removes and returns the last element.
template <class T> T Pop(std::vector<T>& list)
{
    if (list.empty())
        throw std::logic_error("List is empty");
    T last = std::move(list.back());
    list.pop_back();
    return last;
}

/// Removes one equal element for each element of the range.
template <class T, class Range> void RemoveAll(std::vector<T>& list, const Range& rangeToRemove)
{
    for (const T& element : rangeToRemove) {
        const auto found = std::find(list.begin(), list.end(), element);
        if (found != list.end())
            list.erase(found);
    }
}

/// Throws std::out_of_range for an empty list.
template <class T> T SelectRandom(const std::vector<T>& list, Random& random)
{
    return list.at(static_cast<std::size_t>(random.Range(0, static_cast<int>(list.size()))));
}

template <class T> T SelectRandom(const std::vector<T>& list, int seed)
{
    Random random(static_cast<std::uint32_t>(seed));
    return SelectRandom(list, random);
}

template <class T> T SelectRandom(const std::vector<T>& list)
{
    return SelectRandom(list, TimeSeed());
}

/// In place; the same seed gives the same order every time.
template <class T> void Shuffle(std::vector<T>& list, KESRandomGenerator& random)
{
    const int count = static_cast<int>(list.size());
    for (int i = 0; i < count; ++i) {
        const int j = i + random.GetNext() % (count - i);
        if (j != i)
            std::swap(list[i], list[j]);
    }
}

template <class T> void Shuffle(std::vector<T>& list, int seed)
{
    KESRandomGenerator random(seed);
    Shuffle(list, random);
}

template <class T> void Shuffle(std::vector<T>& list)
{
    Shuffle(list, TimeSeed());
}

/// In place, by sorting random keys: lists of any length mix evenly.
template <class T> void SortShuffle(std::vector<T>& list, Random& random)
{
    std::vector<std::pair<std::uint64_t, std::size_t>> order; // a random key and the element's old place
    for (std::size_t i = 0; i < list.size(); ++i)
        order.emplace_back(random.Next() >> 33, i);
    std::sort(order.begin(), order.end());
    std::vector<T> shuffled;
    shuffled.reserve(list.size());
    for (const auto& [key, place] : order)
        shuffled.push_back(std::move(list[place]));
    list = std::move(shuffled);
}

template <class T> void SortShuffle(std::vector<T>& list, int seed)
{
    Random random(static_cast<std::uint32_t>(seed));
    SortShuffle(list, random);
}

template <class T> void SortShuffle(std::vector<T>& list)
{
    SortShuffle(list, TimeSeed());
}

} // namespace ListExtensions

/// Cycles through a list, one element per call. Held by the list's owner.
class ListCycler
{
public:
    /// An empty value for an empty list. A list that became shorter starts again.
    template <class T> T GetNextElement(const std::vector<T>& list)
    {
        if (list.empty())
            return T{};
        if (next >= list.size())
            next = 0;
        return list[next++];
    }
    void ResetGetNextElement() { next = 0; }

private:
    std::size_t next = 0;
};

} // namespace vorpex
