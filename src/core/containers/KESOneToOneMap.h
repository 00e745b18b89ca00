/*
 * Stores every pair twice, in one map for each direction, so that a lookup from either side is a
 * plain map search. Adding, removing and clearing change both maps together, and the other methods
 * rely on the two mirroring each other: counting, for example, reads just one of them. Walks over
 * the firsts and over the seconds each follow their own map.
 */
#pragma once

#include "platform/base/OrderedMap.h"

#include <functional>
#include <stdexcept>
#include <vector>

namespace vorpex
{

/// Pairs that can be looked up from either side. Each value on one side has at most one partner on the other.
template <class First, class Second> class KESOneToOneMap
{
public:
    /// False, and no change, when either value has a partner already.
    bool Add(const First& first, const Second& second)
    {
        // Both sides are checked before anything is written. With 1-A stored, adding 2-A unchecked
        // would leave 1 leading to A while A leads to 2.
        if (ContainsFirst(first) || ContainsSecond(second))
            return false;
        firstToSecond[first] = second;
        secondToFirst[second] = first;
        return true;
    }
    bool ContainsFirst(const First& first) const { return firstToSecond.contains(first); }
    bool ContainsSecond(const Second& second) const { return secondToFirst.contains(second); }
    int Count() const { return static_cast<int>(firstToSecond.size()); }

    /// The partner, or an empty value.
    Second GetSecond(const First& first) const
    {
        // A stored value that equals Second() looks the same as a missing one; ContainsFirst tells
        // them apart.
        const Second* second = firstToSecond.Find(first);
        return second ? *second : Second();
    }
    First GetFirst(const Second& second) const
    {
        const First* first = secondToFirst.Find(second);
        return first ? *first : First();
    }

    /// Throws std::out_of_range for a value without partner.
    void RemoveFirst(const First& first)
    {
        const Second* const second = firstToSecond.Find(first);
        if (!second)
            throw std::out_of_range("The value has no partner in the map");
        // `second` points into firstToSecond, so the mirrored entry must go first; afterwards the
        // pointer is no longer valid.
        secondToFirst.erase(*second);
        firstToSecond.erase(first);
    }
    void RemoveSecond(const Second& second)
    {
        const First* const first = secondToFirst.Find(second);
        if (!first)
            throw std::out_of_range("The value has no partner in the map");
        // Same order as in RemoveFirst, with the sides swapped: `first` points into secondToFirst.
        firstToSecond.erase(*first);
        secondToFirst.erase(second);
    }
    void Clear()
    {
        firstToSecond.clear();
        secondToFirst.clear();
    }

    void ExecuteOnEachFirst(const std::function<void(const First&)>& delegateToExecute) const
    {
        // The delegate runs in the middle of the walk, so it must not add or remove pairs.
        for (const auto& pair : firstToSecond)
            delegateToExecute(pair.first);
    }
    void ExecuteOnEachSecond(const std::function<void(const Second&)>& delegateToExecute) const
    {
        for (const auto& pair : secondToFirst)
            delegateToExecute(pair.first);
    }
    void FillWithFirsts(std::vector<First>& toFill) const
    {
        // Appends; what `toFill` held before stays.
        ExecuteOnEachFirst([&](const First& first) { toFill.push_back(first); });
    }
    void FillWithSeconds(std::vector<Second>& toFill) const
    {
        ExecuteOnEachSecond([&](const Second& second) { toFill.push_back(second); });
    }

private:
    OrderedMap<First, Second> firstToSecond;
    OrderedMap<Second, First> secondToFirst;
};

} // namespace vorpex
