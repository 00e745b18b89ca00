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

template <class T> T GetIndexOrDefault(const std::vector<T>& argList, int argIndex, T argDefault = {})
{
    const bool isInside = argIndex >= 0 && static_cast<std::size_t>(argIndex) < argList.size();
    return isInside ? T(argList[argIndex]) : std::move(argDefault);
}

template <class T> T GetFirstOrDefault(const std::vector<T>& argList, T argDefault = {})
{
    return GetIndexOrDefault(argList, 0, std::move(argDefault));
}

template <class T> T GetLastOrDefault(const std::vector<T>& argList, T argDefault = {})
{
    return GetIndexOrDefault(argList, static_cast<int>(argList.size()) - 1, std::move(argDefault));
}

/// A new list of up to `argCount` elements from a position on.
template <class T>
std::vector<T> GetSubRange(const std::vector<T>& argList, int argStartingIndex, int argCount)
{
    const auto size = static_cast<std::int64_t>(argList.size());
    const auto start = std::clamp<std::int64_t>(argStartingIndex, 0, size);
    const auto end = std::clamp(std::int64_t(argStartingIndex) + argCount, start, size);
    return std::vector<T>(argList.begin() + start, argList.begin() + end);
}

/// Appends up to `argCount` elements of the source from a position on.
template <class T>
void AddRange(std::vector<T>& argDestList, int argStartIndex, int argCount, const std::vector<T>& argSrcList)
{
    const std::vector<T> added = GetSubRange(argSrcList, argStartIndex, argCount);
    argDestList.insert(argDestList.end(), added.begin(), added.end());
}

/// Removes and returns the last element.
template <class T> T Pop(std::vector<T>& argList)
{
    if (argList.empty())
        throw std::logic_error("List is empty");
    T last = std::move(argList.back());
    argList.pop_back();
    return last;
}

/// Removes one equal element for each element of the range.
template <class T, class Range> void RemoveAll(std::vector<T>& argList, const Range& argRangeToRemove)
{
    for (const T& element : argRangeToRemove) {
        const auto found = std::find(argList.begin(), argList.end(), element);
        if (found != argList.end())
            argList.erase(found);
    }
}

/// Throws std::out_of_range for an empty list.
template <class T> T SelectRandom(const std::vector<T>& argList, Random& argRNG)
{
    return argList.at(static_cast<std::size_t>(argRNG.Range(0, static_cast<int>(argList.size()))));
}

template <class T> T SelectRandom(const std::vector<T>& argList, int argSeed)
{
    Random random(static_cast<std::uint32_t>(argSeed));
    return SelectRandom(argList, random);
}

template <class T> T SelectRandom(const std::vector<T>& argList)
{
    return SelectRandom(argList, TimeSeed());
}

/// In place; the same seed gives the same order every time.
template <class T> void Shuffle(std::vector<T>& argList, KESRandomGenerator& argRNG)
{
    const int count = static_cast<int>(argList.size());
    for (int i = 0; i < count; ++i) {
        const int j = i + argRNG.GetNext() % (count - i);
        if (j != i)
            std::swap(argList[i], argList[j]);
    }
}

template <class T> void Shuffle(std::vector<T>& argList, int argSeed)
{
    KESRandomGenerator random(argSeed);
    Shuffle(argList, random);
}

template <class T> void Shuffle(std::vector<T>& argList)
{
    Shuffle(argList, TimeSeed());
}

/// In place, by sorting random keys: lists of any length mix evenly.
template <class T> void SortShuffle(std::vector<T>& argList, Random& argRNG)
{
    std::vector<std::pair<std::uint64_t, std::size_t>> order; // a random key and the element's old place
    for (std::size_t i = 0; i < argList.size(); ++i)
        order.emplace_back(argRNG.Next() >> 33, i);
    std::sort(order.begin(), order.end());
    std::vector<T> shuffled;
    shuffled.reserve(argList.size());
    for (const auto& [key, place] : order)
        shuffled.push_back(std::move(argList[place]));
    argList = std::move(shuffled);
}

template <class T> void SortShuffle(std::vector<T>& argList, int argSeed)
{
    Random random(static_cast<std::uint32_t>(argSeed));
    SortShuffle(argList, random);
}

template <class T> void SortShuffle(std::vector<T>& argList)
{
    SortShuffle(argList, TimeSeed());
}

} // namespace ListExtensions

/// Cycles through a list, one element per call. Held by the list's owner.
class ListCycler
{
public:
    /// An empty value for an empty list. A list that became shorter starts again.
    template <class T> T GetNextElement(const std::vector<T>& argList)
    {
        if (argList.empty())
            return T{};
        if (next >= argList.size())
            next = 0;
        return argList[next++];
    }
    void ResetGetNextElement() { next = 0; }

private:
    std::size_t next = 0;
};

} // namespace vorpex
