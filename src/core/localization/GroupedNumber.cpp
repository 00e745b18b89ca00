#include "core/localization/GroupedNumber.h"

#include "core/localization/KESLocalization.h"
#include "platform/base/Format.h"

namespace vorpex
{

std::string GroupedNumber(long long argNumber)
{
    return FormatWith(KESLocalization::currentCulture(), "{0:N0}",
                      std::initializer_list<FormatArgument>{argNumber});
}

} // namespace vorpex
