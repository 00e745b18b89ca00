#pragma once

#include "core/containers/KESTuple.h"
#include "platform/base/EnumNames.h"
#include "platform/base/OrderedMap.h"

#include <algorithm>
#include <optional>
#include <stdexcept>
#include <vector>

namespace vorpex
{

/// A dictionary with an enumeration's values as keys, filled by designers. Designers edit the stored list.
/// The dictionary is built from it on first use; after that, changes to one don't affect the other.
template <class Key, class Value> class KESEnumDictionary
{
public:
    using Pair = KESTuple<Key, Value>;
    using Dictionary = OrderedMap<Key, Value>;

    std::vector<Pair> serializedKeyValuePairList;

    KESEnumDictionary() = default;
    explicit KESEnumDictionary(std::vector<Pair> entries) : serializedKeyValuePairList(std::move(entries)) {}

    /// Throws std::invalid_argument when the stored list holds a key twice.
    Dictionary& dictionary()
    {
        if (!_dictionary) {
            Dictionary built;
            for (const Pair& pair : serializedKeyValuePairList)
                AddTo(built, pair.item1, pair.item2);
            _dictionary = std::move(built);
        }
        return *_dictionary;
    }
    const Dictionary& dictionary() const { return const_cast<KESEnumDictionary*>(this)->dictionary(); }

    bool ContainsKey(Key key) const { return dictionary().contains(key); }
    /// The key's value, or null.
    const Value* Find(Key key) const { return dictionary().Find(key); }
    Value* Find(Key key) { return dictionary().Find(key); }
    /// Throws std::out_of_range for a missing key.
    const Value& operator[](Key key) const
    {
        if (const Value* value = Find(key))
            return *value;
        throw std::out_of_range("The enumeration value is not in the dictionary");
    }
    void Set(Key key, Value value) { dictionary()[key] = std::move(value); }
    /// Throws std::invalid_argument for a key that is there already.
    void Add(Key key, const Value& value) { AddTo(dictionary(), key, value); }
    bool Remove(Key key) { return dictionary().erase(key) > 0; }
    void Clear() { dictionary().clear(); }
    int Count() const { return static_cast<int>(dictionary().size()); }
    auto begin() const { return dictionary().begin(); }
    auto end() const { return dictionary().end(); }

    /// Call before storing the list. A row with a duplicate key gets a free key, or is removed when none is
    /// free. The last row, which is where editors add one, gets the next free key after its own.
    void OnBeforeSerialize()
    {
        const std::vector<Key> all = AllKeys();
        std::vector<Key> free = all;
        std::vector<Key> seen;
        std::vector<Pair> kept;
        const std::size_t count = serializedKeyValuePairList.size();
        for (std::size_t i = 0; i < count; ++i) {
            Pair pair = serializedKeyValuePairList[i];
            if (std::find(seen.begin(), seen.end(), pair.item1) == seen.end()) {
                seen.push_back(pair.item1);
            } else {
                if (free.empty())
                    continue;
                pair.item1 = i + 1 == count ? NextFree(all, free, pair.item1) : free.front();
            }
            free.erase(std::remove(free.begin(), free.end(), pair.item1), free.end());
            kept.push_back(std::move(pair));
        }
        serializedKeyValuePairList = std::move(kept);
    }

    template <class Visitor> void Describe(Visitor& fields) { fields("entries", serializedKeyValuePairList); }

private:
    static void AddTo(Dictionary& target, Key key, const Value& value)
    {
        if (target.contains(key))
            throw std::invalid_argument("The enumeration value is in the dictionary already");
        target[key] = value;
    }

    /// Ascending as unsigned numbers, so that -1 comes last.
    static std::vector<Key> AllKeys()
    {
        std::vector<std::uint64_t> values;
        for (const EnumName& row : EnumNames<Key>::ROWS)
            values.push_back(static_cast<std::uint64_t>(row.value));
        std::sort(values.begin(), values.end());
        values.erase(std::unique(values.begin(), values.end()), values.end());
        std::vector<Key> keys;
        for (const std::uint64_t value : values)
            keys.push_back(static_cast<Key>(value));
        return keys;
    }

    static Key NextFree(const std::vector<Key>& all, const std::vector<Key>& free, Key present)
    {
        for (auto key = std::find(all.begin(), all.end(), present); key != all.end(); ++key)
            if (std::find(free.begin(), free.end(), *key) != free.end())
                return *key;
        return free.front();
    }

    std::optional<Dictionary> _dictionary;
};

} // namespace vorpex
