// What std::ranges lacks in C++20.
#pragma once

#include <algorithm>

namespace vorpex
{

template <class Range, class Value> bool Contains(const Range& range, const Value& value)
{
    return std::find(std::begin(range), std::end(range), value) != std::end(range);
}

} // namespace vorpex
