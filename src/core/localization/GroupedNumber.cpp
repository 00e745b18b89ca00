/*
 * Formats with N0, grouped digits without decimals, in KESLocalization's current culture, which
 * starts the localization if need be.
 */
#include "core/localization/GroupedNumber.h"

#include "core/localization/KESLocalization.h"
#include "platform/base/Format.h"

namespace vorpex
{

std::string GroupedNumber(long long number)
{
    return FormatWith(KESLocalization::currentCulture(), "{0:N0}",
                      std::initializer_list<FormatArgument>{number});
}

} // namespace vorpex
