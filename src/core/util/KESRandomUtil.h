// Random numbers from several ranges.
#pragma once

#include "platform/base/FieldList.h"

#include <vector>

namespace vorpex::KESRandomUtil
{

struct FloatRange {
    float min = 0;
    float max = 0;
    float range() const { return max - min; }

    template <class Visitor> void Describe(Visitor& fields) { VORPEX_FIELDS(fields, min, max); }
};

/// Evenly from all ranges taken together; 0 without ranges.
float RandomFromFloatRanges(const std::vector<FloatRange>& ranges);

} // namespace vorpex::KESRandomUtil
