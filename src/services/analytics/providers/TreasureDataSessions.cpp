/*
 * Tracks session ids and dates, and stores the dates as tick counts in text form. In a run, Load
 * comes first, then Begin for each session, with KeepCurrentAsPrevious ahead of it because Begin
 * overwrites the current values.
 */
#include "services/analytics/providers/TreasureDataSessions.h"

#include "core/time/KESDateTime.h"
#include "platform/base/Numbers.h"
#include "platform/device/KeyValueStore.h"

namespace vorpex
{
namespace
{

constexpr std::string_view TREASURE_DATA_FIRST_SESSION_DATE_KEY = "treasureDataFirstSessionDate";
constexpr std::string_view TREASURE_DATA_PREVIOUS_SESSION_ID_KEY = "treasureDataPreviousSessionID";
constexpr std::string_view TREASURE_DATA_PREVIOUS_SESSION_DATE_KEY = "treasureDataPreviousSessionDate";

DateTime StoredSessionDate(std::string_view key)
{
    // Text that isn't a number counts as 0. Zero, negative and too large values all give the
    // default date, so a damaged entry reads as no session.
    const std::int64_t ticks = ParseLong(KeyValueStore::Shared().GetText(key)).value_or(0);
    return ticks > 0 && ticks <= DateTime::MAXIMUM_TICKS ? DateTime(ticks) : DateTime();
}

} // namespace

void TreasureDataSessions::KeepCurrentAsPrevious()
{
    // What Load read from the last run therefore stays as the previous session.
    if (currentSessionID.empty())
        return;
    previousSessionID = currentSessionID;
    previousSessionDate = currentSessionDate;
}

void TreasureDataSessions::Begin(std::string sessionId)
{
    currentSessionID = std::move(sessionId);
    currentSessionDate = KESDateTime::Now();
    // Once known, the first date is kept through all later sessions.
    if (firstSessionDate == DateTime())
        firstSessionDate = currentSessionDate;
}

void TreasureDataSessions::Load()
{
    firstSessionDate = StoredSessionDate(TREASURE_DATA_FIRST_SESSION_DATE_KEY);
    previousSessionDate = StoredSessionDate(TREASURE_DATA_PREVIOUS_SESSION_DATE_KEY);
    previousSessionID = KeyValueStore::Shared().GetText(TREASURE_DATA_PREVIOUS_SESSION_ID_KEY);
}

void TreasureDataSessions::Save() const
{
    KeyValueStore& store = KeyValueStore::Shared();
    store.SetText(TREASURE_DATA_FIRST_SESSION_DATE_KEY, std::to_string(firstSessionDate.Ticks()));
    store.SetText(TREASURE_DATA_PREVIOUS_SESSION_DATE_KEY, std::to_string(currentSessionDate.Ticks()));
    store.SetText(TREASURE_DATA_PREVIOUS_SESSION_ID_KEY, currentSessionID);
}

} // namespace vorpex
