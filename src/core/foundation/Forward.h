/*
 * Declares types without their definitions, for headers that only refer to them. LocKey's fixed
 * int base lets it be used by value too.
 */
#pragma once

#include "core/containers/Forward.h"

namespace vorpex
{
class KESEventPeriod;
class KESLocalization;
class LocString;
class LocalizationLanguageAsset;
struct KESDayMonth;
struct KESTimeSpan;
struct KESTimeVals;
enum class LocKey : int;
} // namespace vorpex
