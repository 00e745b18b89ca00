// A named value that is asked for anew each time it is read.
#pragma once

#include "platform/base/Format.h"

#include <functional>
#include <utility>

namespace vorpex
{

/// A pair seen without its types, for lists of facts of different kinds.
class KESIKeyValuePair
{
public:
    virtual ~KESIKeyValuePair() = default;
    virtual FormatArgument Key() const = 0;
    virtual FormatArgument Value() const = 0;
};

template <class KeyType, class ValueType> class KESDynamicKeyValuePair : public KESIKeyValuePair
{
public:
    KeyType key;
    std::function<ValueType()> dynamicValueGetter;

    KESDynamicKeyValuePair(KeyType argKey, std::function<ValueType()> getter)
        : key(std::move(argKey)), dynamicValueGetter(std::move(getter))
    {
    }

    /// An empty value without a getter.
    ValueType value() const { return dynamicValueGetter ? dynamicValueGetter() : ValueType(); }
    explicit operator std::pair<KeyType, ValueType>() const { return {key, value()}; }

    FormatArgument Key() const override { return key; }
    FormatArgument Value() const override { return value(); }
};

} // namespace vorpex
