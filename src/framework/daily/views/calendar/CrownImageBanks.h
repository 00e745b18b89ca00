// The sprites of crowns.
#pragma once

#include "core/ui/widgets/HotSwapping.h"
#include "framework/daily/archive/DOVDailyChallengeDayRecord.h"

namespace vorpex
{

enum class CrownImages { Crown, JeweledCrown };
VORPEX_ENUM_NAMES(CrownImages, Crown, JeweledCrown);

/// For games that mark perfect wins. It begins as CrownImages does.
enum class StandardFlagCrownImages { Crown, JeweledCrown, PerfectWinCrown, PerfectWinJeweledCrown };
VORPEX_ENUM_NAMES(StandardFlagCrownImages, Crown, JeweledCrown, PerfectWinCrown, PerfectWinJeweledCrown);

inline CrownImages CrownImageOf(const DOVDailyChallengeDayRecord& record)
{
    return record.HasJeweledCrown() ? CrownImages::JeweledCrown : CrownImages::Crown;
}

class DOVCrownImageBank : public KESTypedHotSwapImageBank<CrownImages>
{
};
class DOVCrownStdFlagImageBank : public KESTypedHotSwapImageBank<StandardFlagCrownImages>
{
};

} // namespace vorpex
