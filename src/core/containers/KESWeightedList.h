// A list whose items are drawn at random by their weights.
#pragma once

#include "core/containers/KESRandomGenerator.h"
#include "core/containers/ListExtensions.h"
#include "platform/base/FieldList.h"
#include "platform/base/Random.h"

#include <algorithm>
#include <initializer_list>
#include <stdexcept>
#include <utility>
#include <vector>

namespace vorpex
{

class KESIWeightedItem
{
public:
    virtual ~KESIWeightedItem() = default;
    virtual int weight() const = 0;
};

/// Gives a weight to a value that has none.
template <class Value> struct KESWeightedContainer {
    int _weight = 0;
    Value item{};

    int weight() const { return _weight; }
    bool operator==(const KESWeightedContainer&) const = default;

    template <class Visitor> void Describe(Visitor& fields)
    {
        fields("weight", _weight);
        VORPEX_FIELDS(fields, item);
    }
};

/// `Item` has a `weight()` or points at something that has one (a shared KESIWeightedItem).
/// The list itself is open: fill, search and sort it as any vector.
template <class Item> class KESWeightedList
{
public:
    std::vector<Item> list;

    KESWeightedList() = default;
    KESWeightedList(std::initializer_list<Item> items) : list(items) {}
    explicit KESWeightedList(std::vector<Item> collection) : list(std::move(collection)) {}

    operator std::vector<Item>&() { return list; }
    operator const std::vector<Item>&() const { return list; }
    int Count() const { return static_cast<int>(list.size()); }
    void Add(Item item) { list.push_back(std::move(item)); }
    Item& operator[](int index) { return list.at(static_cast<std::size_t>(index)); }
    const Item& operator[](int index) const { return list.at(static_cast<std::size_t>(index)); }
    auto begin() { return list.begin(); }
    auto end() { return list.end(); }
    auto begin() const { return list.begin(); }
    auto end() const { return list.end(); }

    /// An item drawn with a probability in proportion to its weight; an empty Item when none is left to draw.
    /// Each excluded entry takes one equal item out of the draw.
    Item GetRandomItem(Random& random, const std::vector<Item>& excludedItems = {}) const
    {
        if (excludedItems.empty())
            return ItemAt(GetRandomIndex(random), list);
        std::vector<Item> candidates = list;
        ListExtensions::RemoveAll(candidates, excludedItems);
        return ItemAt(Draw(random, candidates), candidates);
    }
    /// Like GetRandomItem, but returns the item's index; -1 for an empty list.
    int GetRandomIndex(Random& random) const { return Draw(random, list); }
    Item GetRandomItem(int rngSeed, const std::vector<Item>& excludedItems) const
    {
        Random random(static_cast<std::uint32_t>(rngSeed));
        return GetRandomItem(random, excludedItems);
    }
    Item GetRandomItem(const std::vector<Item>& excludedItems = {}) const
    {
        return GetRandomItem(TimeSeed(), excludedItems);
    }
    /// Leaves out one item; an empty one leaves out nothing.
    Item GetRandomItem(const Item& excludedItem) const
    {
        return GetRandomItem(std::vector<Item>{excludedItem});
    }

    template <class Visitor> void Describe(Visitor& fields) { VORPEX_FIELDS(fields, list); }

private:
    static int WeightOf(const Item& item)
    {
        if constexpr (requires { item.weight(); })
            return item.weight();
        else
            return item ? item->weight() : 0;
    }

    static Item ItemAt(int index, const std::vector<Item>& candidates)
    {
        return index < 0 ? Item{} : candidates[static_cast<std::size_t>(index)];
    }

    static int Draw(Random& random, const std::vector<Item>& candidates)
    {
        if (candidates.empty())
            return -1;
        std::int64_t total = 0;
        for (const Item& candidate : candidates)
            total += WeightOf(candidate);
        if (total < 0 || total > INT32_MAX)
            throw std::out_of_range("The weights of a weighted list must add up to a positive 32-bit number");
        int remaining = random.Range(0, static_cast<int>(total));
        for (std::size_t i = 0; i < candidates.size(); ++i) {
            const int weight = WeightOf(candidates[i]);
            if (remaining < weight)
                return static_cast<int>(i);
            remaining -= weight;
            if (remaining < 0) // behind a negative weight
                break;
        }
        return 0;
    }
};

} // namespace vorpex
