// Comparisons that designers configure.
#pragma once

#include "platform/base/EnumNames.h"

#include <cmath>
#include <type_traits>

namespace vorpex
{

// The relations a condition can ask for between a given value and its stored one.
enum class LogicalOperators { LessThan, LessThanOrEqual, Equal, NotEqual, GreaterThanOrEqual, GreaterThan };
VORPEX_ENUM_NAMES(LogicalOperators, LessThan, LessThanOrEqual, Equal, NotEqual, GreaterThanOrEqual,
                  GreaterThan);

// A configured condition: the given value stands left of the operator and the stored one right, so
// LessThan with 5 stored holds for 3. Both are first reduced to one order, negative, zero or
// positive, from which each operator is read.
template <class T> struct KESLogicOperatorBase {
    LogicalOperators logicOp = LogicalOperators::LessThan;
    T storedRhs{};

    /// Whether the value stands in this relation to the stored one.
    bool Evaluate(const T& lhs) const
    {
        const int order = Compare(lhs, storedRhs);
        switch (logicOp) {
        case LogicalOperators::LessThan:
            return order < 0;
        case LogicalOperators::LessThanOrEqual:
            return order <= 0;
        case LogicalOperators::Equal:
            return order == 0;
        case LogicalOperators::NotEqual:
            return order != 0;
        case LogicalOperators::GreaterThanOrEqual:
            return order >= 0;
        case LogicalOperators::GreaterThan:
            return order > 0;
        }
        // Reached only by a number outside the enumeration; such a condition never holds.
        return false;
    }

    template <class Visitor> void Describe(Visitor& fields)
    {
        fields("operator", logicOp);
        fields("value", storedRhs);
    }

private:
    /// Not-a-number equals itself and comes before every number.
    static int Compare(const T& a, const T& b)
    {
        // Without this branch not-a-number would seem equal to every number, as both tests below
        // fail for it. Against 5 it gives 0 - 1 = -1, so it counts as less.
        if constexpr (std::is_floating_point_v<T>)
            if (std::isnan(a) || std::isnan(b))
                return static_cast<int>(std::isnan(b)) - static_cast<int>(std::isnan(a));
        return a < b ? -1 : b < a ? 1 : 0;
    }
};

using KESLogicOperatorInt = KESLogicOperatorBase<int>;
using KESLogicOperatorFloat = KESLogicOperatorBase<float>;

} // namespace vorpex
