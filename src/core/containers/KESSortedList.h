// Lists that keep themselves in ascending order.
#pragma once

#include <algorithm>
#include <cstddef>
#include <vector>

namespace vorpex
{

// Ordering uses the element's `<`, while searching and counting use `==`, so the two must agree.
// Elements are handed out as const only, since changing one in place could break the order.
template <class Element> class KESSortedList
{
public:
    using value_type = Element;
    using const_iterator = typename std::vector<Element>::const_iterator;

    KESSortedList() = default;
    // A negative capacity counts as 0; cast to an unsigned size it would be huge.
    explicit KESSortedList(int capacity) { list.reserve(static_cast<std::size_t>(std::max(capacity, 0))); }
    virtual ~KESSortedList() = default;

    /// Inserts in order; before an equal element, if the search finds one.
    virtual void Add(const Element& element)
    {
        std::ptrdiff_t low = 0;
        // Signed, because `high` is -1 for an empty list and may drop to -1 during the search.
        std::ptrdiff_t high = static_cast<std::ptrdiff_t>(list.size()) - 1;
        while (low <= high) {
            const std::ptrdiff_t middle = low + (high - low) / 2;
            if (list[middle] < element) {
                low = middle + 1;
            } else if (element < list[middle]) {
                high = middle - 1;
            } else {
                // Stops at whichever equal element it meets, not necessarily the first of them.
                low = middle;
                break;
            }
        }
        // Here `low` is the insertion point. Adding 5 to {1, 3, 7} looks at 3, then at 7, and ends
        // with `low` at 2, between them.
        list.insert(list.begin() + low, element);
    }
    /// Removes the first equal element.
    bool Remove(const Element& element)
    {
        const auto found = std::find(list.begin(), list.end(), element);
        if (found == list.end())
            return false;
        list.erase(found);
        return true;
    }
    bool Contains(const Element& element) const { return NumContained(element) > 0; }
    int NumContained(const Element& element) const
    {
        return static_cast<int>(std::count(list.begin(), list.end(), element));
    }
    void Clear() { list.clear(); }
    int Count() const { return static_cast<int>(list.size()); }
    /// Throws std::out_of_range.
    const Element& operator[](int index) const { return list.at(static_cast<std::size_t>(index)); }

    auto begin() const { return list.begin(); }
    auto end() const { return list.end(); }

private:
    std::vector<Element> list;
};

/// The same without equal elements.
template <class Element> class KESSortedSet : public KESSortedList<Element>
{
public:
    using KESSortedList<Element>::KESSortedList;

    // Add is virtual so that adding through a KESSortedList reference rejects duplicates too. A
    // duplicate is dropped silently.
    void Add(const Element& element) override
    {
        if (!this->Contains(element))
            KESSortedList<Element>::Add(element);
    }
};

} // namespace vorpex
