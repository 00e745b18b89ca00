#pragma once

#include "platform/base/OrderedMap.h"

#include <stdexcept>

namespace vorpex
{

/// A set that is walked in the order of insertion and removes in constant time.
template <class Element> class KESOrderedSet
{
public:
    using value_type = Element;
    using const_iterator = typename OrderedSet<Element>::const_iterator;

    KESOrderedSet() = default;
    template <class Range>
        requires requires(const Range& range) { range.begin(); }
    explicit KESOrderedSet(const Range& range)
    {
        AddRange(range);
    }

    /// False when it was there already; it keeps its place then.
    bool Add(const Element& element) { return elements.insert(element); }
    template <class Range> void AddRange(const Range& range)
    {
        for (const Element& element : range)
            Add(element);
    }
    bool Remove(const Element& element) { return elements.erase(element); }
    bool Contains(const Element& element) const { return elements.contains(element); }
    int Count() const { return static_cast<int>(elements.size()); }
    void Clear() { elements.clear(); }
    /// The oldest element still present.
    const Element& GetFirstItem() const
    {
        if (elements.empty())
            throw std::out_of_range("The set is empty");
        return elements.front();
    }

    auto begin() const { return elements.begin(); }
    auto end() const { return elements.end(); }

private:
    OrderedSet<Element> elements;
};

} // namespace vorpex
