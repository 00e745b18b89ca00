/*
 * Adds simple draws to a seeded generator; the choices depend on the order of the calls, so an
 * added draw changes those after it.
 */
#pragma once

#include "platform/base/Random.h"

#include <initializer_list>
#include <iterator>

namespace vorpex
{

/// Random choices that a case's number brings back.
struct Chance : Random {
    using Random::Random;

    bool OneIn(int count) { return Range(0, count) == 0; }
    template <class List> auto OneOf(const List& choices)
    {
        return std::begin(choices)[Range(0, static_cast<int>(std::size(choices)))];
    }
    // A braced list can't be deduced by the template above.
    template <class Value> Value OneOf(std::initializer_list<Value> choices)
    {
        return OneOf<std::initializer_list<Value>>(choices);
    }
};

} // namespace vorpex
