// A map and a set that are walked in the order of insertion.
#pragma once

#include <functional>
#include <initializer_list>
#include <list>
#include <unordered_map>
#include <utility>

namespace vorpex
{

/// Keys keep their place when their value is written again; a removed key that comes back goes last.
template <class Key, class Value, class Hash = std::hash<Key>, class Equal = std::equal_to<Key>>
class OrderedMap
{
public:
    using Entry = std::pair<const Key, Value>;
    using value_type = Entry;
    using iterator = typename std::list<Entry>::iterator;
    using const_iterator = typename std::list<Entry>::const_iterator;

    OrderedMap() = default;
    // A repeated key keeps its first place and takes its last value: {a, 1}, {b, 2}, {a, 3} is
    // walked as a = 3, b = 2.
    OrderedMap(std::initializer_list<Entry> list)
    {
        for (const Entry& entry : list)
            (*this)[entry.first] = entry.second;
    }
    // The index holds iterators into the map's own list. A copied index would point into the other
    // map, so it is built anew.
    OrderedMap(const OrderedMap& other) : entries(other.entries) { Reindex(); }
    OrderedMap(OrderedMap&& other) noexcept { swap(other); }
    // The parameter is already a copy or a moved map, so swapping suffices, even for
    // self-assignment. The old entries go with the parameter.
    OrderedMap& operator=(OrderedMap other) noexcept
    {
        swap(other);
        return *this;
    }
    void swap(OrderedMap& other) noexcept
    {
        // Swapping lists keeps the iterators to their elements valid, so both indexes still fit
        // once they are swapped along.
        entries.swap(other.entries);
        index.swap(other.index);
    }

    iterator begin() { return entries.begin(); }
    iterator end() { return entries.end(); }
    const_iterator begin() const { return entries.begin(); }
    const_iterator end() const { return entries.end(); }
    std::size_t size() const { return entries.size(); }
    bool empty() const { return entries.empty(); }
    void clear()
    {
        index.clear();
        entries.clear();
    }

    bool contains(const Key& key) const { return index.count(key) != 0; }
    iterator find(const Key& key)
    {
        const auto found = index.find(key);
        return found == index.end() ? entries.end() : found->second;
    }
    const_iterator find(const Key& key) const { return const_cast<OrderedMap*>(this)->find(key); }
    /// The value of a key, or null.
    Value* Find(const Key& key)
    {
        const auto found = find(key);
        return found == end() ? nullptr : &found->second;
    }
    const Value* Find(const Key& key) const { return const_cast<OrderedMap*>(this)->Find(key); }

    // Reading a missing key adds it at the end with a default value; use Find to look without
    // adding.
    Value& operator[](const Key& key)
    {
        if (Value* value = Find(key))
            return *value;
        entries.emplace_back(key, Value());
        index.emplace(key, std::prev(entries.end()));
        return entries.back().second;
    }
    std::size_t erase(const Key& key)
    {
        const auto found = index.find(key);
        if (found == index.end())
            return 0;
        // Copied out first, since erasing from the index invalidates `found`.
        const iterator place = found->second;
        index.erase(found);
        entries.erase(place);
        return 1;
    }
    iterator erase(const_iterator place)
    {
        // The index goes first because the key is read from the list node that the next line
        // destroys. `place` must not be end(); the result is the following entry, so a loop can
        // continue from it.
        index.erase(place->first);
        return entries.erase(place);
    }

private:
    // Expects an empty index, as emplace wouldn't replace iterators that are already there.
    void Reindex()
    {
        for (auto it = entries.begin(); it != entries.end(); ++it)
            index.emplace(it->first, it);
    }

    std::list<Entry> entries;
    std::unordered_map<Key, iterator, Hash, Equal> index;
};

// Pairs a list with an index as OrderedMap does. It offers only const iterators: a value changed
// in place would no longer match its copy in the index.
template <class Value, class Hash = std::hash<Value>, class Equal = std::equal_to<Value>> class OrderedSet
{
public:
    using value_type = Value;
    using const_iterator = typename std::list<Value>::const_iterator;

    OrderedSet() = default;
    OrderedSet(std::initializer_list<Value> list)
    {
        for (const Value& value : list)
            insert(value);
    }
    OrderedSet(const OrderedSet& other)
    {
        for (const Value& value : other)
            insert(value);
    }
    OrderedSet(OrderedSet&& other) noexcept { swap(other); }
    OrderedSet& operator=(OrderedSet other) noexcept
    {
        swap(other);
        return *this;
    }
    void swap(OrderedSet& other) noexcept
    {
        values.swap(other.values);
        index.swap(other.index);
    }

    const_iterator begin() const { return values.begin(); }
    const_iterator end() const { return values.end(); }
    // The oldest value; the set must not be empty.
    const Value& front() const { return values.front(); }
    std::size_t size() const { return values.size(); }
    bool empty() const { return values.empty(); }
    void clear()
    {
        index.clear();
        values.clear();
    }
    bool contains(const Value& value) const { return index.count(value) != 0; }
    /// False when the value was there already; it keeps its place then.
    bool insert(const Value& value)
    {
        if (contains(value))
            return false;
        values.push_back(value);
        index.emplace(value, std::prev(values.end()));
        return true;
    }
    // The argument may refer to a value inside the set, as in `set.erase(set.front())`, since it
    // isn't used after the lookup.
    bool erase(const Value& value)
    {
        const auto found = index.find(value);
        if (found == index.end())
            return false;
        const const_iterator place = found->second;
        index.erase(found);
        values.erase(place);
        return true;
    }

private:
    std::list<Value> values;
    std::unordered_map<Value, const_iterator, Hash, Equal> index;
};

} // namespace vorpex
