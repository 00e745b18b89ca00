// Pairs that can be looked up from either side.
#pragma once

#include "platform/base/OrderedMap.h"

#include <functional>
#include <stdexcept>
#include <vector>

namespace vorpex
{

/// Each value on one side has at most one partner on the other.
template <class First, class Second> class KESOneToOneMap
{
public:
    /// False, and no change, when either value has a partner already.
    bool Add(const First& argFirst, const Second& argSecond)
    {
        if (ContainsFirst(argFirst) || ContainsSecond(argSecond))
            return false;
        firstToSecond[argFirst] = argSecond;
        secondToFirst[argSecond] = argFirst;
        return true;
    }
    bool ContainsFirst(const First& argFirst) const { return firstToSecond.contains(argFirst); }
    bool ContainsSecond(const Second& argSecond) const { return secondToFirst.contains(argSecond); }
    int Count() const { return static_cast<int>(firstToSecond.size()); }

    /// The partner, or an empty value.
    Second GetSecond(const First& argFirst) const
    {
        const Second* second = firstToSecond.Find(argFirst);
        return second ? *second : Second();
    }
    First GetFirst(const Second& argSecond) const
    {
        const First* first = secondToFirst.Find(argSecond);
        return first ? *first : First();
    }

    /// Throws std::out_of_range for a value without partner.
    void RemoveFirst(const First& first)
    {
        const Second* const second = firstToSecond.Find(first);
        if (!second)
            throw std::out_of_range("The value has no partner in the map");
        secondToFirst.erase(*second);
        firstToSecond.erase(first);
    }
    void RemoveSecond(const Second& argSecond)
    {
        const First* const first = secondToFirst.Find(argSecond);
        if (!first)
            throw std::out_of_range("The value has no partner in the map");
        firstToSecond.erase(*first);
        secondToFirst.erase(argSecond);
    }
    void Clear()
    {
        firstToSecond.clear();
        secondToFirst.clear();
    }

    void ExecuteOnEachFirst(const std::function<void(const First&)>& argDelegateToExecute) const
    {
        for (const auto& pair : firstToSecond)
            argDelegateToExecute(pair.first);
    }
    void ExecuteOnEachSecond(const std::function<void(const Second&)>& argDelegateToExecute) const
    {
        for (const auto& pair : secondToFirst)
            argDelegateToExecute(pair.first);
    }
    void FillWithFirsts(std::vector<First>& argToFill) const
    {
        ExecuteOnEachFirst([&](const First& first) { argToFill.push_back(first); });
    }
    void FillWithSeconds(std::vector<Second>& argToFill) const
    {
        ExecuteOnEachSecond([&](const Second& second) { argToFill.push_back(second); });
    }

private:
    OrderedMap<First, Second> firstToSecond;
    OrderedMap<Second, First> secondToFirst;
};

} // namespace vorpex
