#pragma once

#include "framework/daily/Forward.h"
#include "framework/daily/archive/DOVDailyChallengeDayRecord.h"
#include "platform/base/Referable.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

/// The two ways to show an earned trophy: the month's own with its wreath, or one picture for all months in
/// the trophy's metal. A template has either, or both.
struct TrophyDisplay {
    Ref<DOVTrophyViewProxy> proxy;
    Ref<Image> image;

    void Show(int month, DOVDailyChallengeTrophyType type) const;
    /// Also gives the proxy's art back.
    void Hide() const;
};

} // namespace vorpex
