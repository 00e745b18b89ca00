// What a player has done with a day's challenge, and what a month of them earns.
#pragma once

#include "platform/base/DateTime.h"
#include "platform/base/EnumNames.h"

namespace vorpex
{

/// A day's status only rises. The numbers stand in saves.
enum class DOVDailyChallengeDayStatus {
    NeverAttempted,
    Viewed, // dealt
    Attempted,
    CompletedLate,  // a plain crown
    CompletedOnTime // a jewelled crown: dealt on or before its own date
};

/// Marks that a game's crowns may show. The archives don't store them.
enum class DOVDailyChallengeDayStandardFlags { None, PerfectWin };

enum class DOVDailyChallengeTrophyType { None, Bronze, Silver, Gold };
VORPEX_ENUM_NAMES(DOVDailyChallengeTrophyType, None, Bronze, Silver, Gold);

struct DOVDailyChallengeDayRecord {
    DateTime date;
    DOVDailyChallengeDayStatus status = DOVDailyChallengeDayStatus::NeverAttempted;

    bool HasCrown() const { return status >= DOVDailyChallengeDayStatus::CompletedLate; }
    bool HasJeweledCrown() const { return status == DOVDailyChallengeDayStatus::CompletedOnTime; }
};

} // namespace vorpex
