/*
 * Sends an analytics event the first time a value hits one of its milestones, within a limited
 * number of days after installation. The constructor builds the table of events with their name
 * formats and milestones; LogEvent checks against it and remembers what was sent. Saving and
 * loading carry that memory across sessions, so loading before the first LogEvent keeps milestones
 * from being sent twice.
 */
#include "framework/analytics/DOVConversionValueAnalytics.h"

#include "core/app/KESAppSessionInfo.h"
#include "core/managers/KESIStorage.h"
#include "core/time/KESDateTime.h"
#include "core/util/KESUtilData.h"
#include "platform/base/Format.h"
#include "services/analytics/KESAnalyticsEventBases.h"

namespace vorpex
{

static std::shared_ptr<std::set<int>> MilestonesUpTo(int last, std::set<int> beyond = {})
{
    for (int value = 1; value <= last; ++value)
        beyond.insert(value);
    return std::make_shared<std::set<int>>(std::move(beyond));
}

DOVConversionValueAnalytics::DOVConversionValueAnalytics()
{
    using enum DOVConversionEventType;
    // Both impression events are given this same set, so a value added to one through
    // AddValuesToEvent counts for the other as well.
    const auto impressions = MilestonesUpTo(20);
    const auto deals = MilestonesUpTo(10, {12, 14, 16, 18, 20, 25, 30, 35, 40, 45, 50, 75, 100});
    _events = {
        {InterstitialImpression, {"InterstitialImpression", "imp_{0}", impressions}},
        {PaidInterstitialAndRVImpression, {"PaidInterstitialAndRVImpression", "paid_imp_{0}", impressions}},
        {BonusCompleted, {"BonusCompleted", "bonus_completed_{0}", MilestonesUpTo(5)}},
        {GoalCompleted, {"GoalCompleted", "goal_completed_{0}", MilestonesUpTo(10)}},
        {DailyChallengeCompleted,
         {"DailyChallengeCompleted", "dailychallenge_completed_{0}", MilestonesUpTo(8)}},
        {GamesDealt, {"gamesDealt", "games_dealt_{0}", deals}},
    };
}

bool DOVConversionValueAnalytics::ShouldLogEvent()
{
    return KESDateTime::Since(KESAppSessionInfo::freshInstallDateTime).TotalDays() <=
           LOG_EVENT_INSTALLED_DAYS_LIMIT;
}

void DOVConversionValueAnalytics::LogEvent(DOVConversionEventType type, int value)
{
    ConversionEvent& event = _events.at(type);
    // The insert comes last because it marks the value as sent, which must not happen to one that
    // is too late or no milestone. For GamesDealt, 12 passes once as games_dealt_12, while 11 is
    // ignored.
    if (!ShouldLogEvent() || !event.values->contains(value) || !event.loggedValues.insert(value))
        return;
    const std::string name = Format(event.eventNameFormatString, value);
    LogAnalyticsEvent(KESFaAfEventBase(name, name));
}

void DOVConversionValueAnalytics::AddValuesToEvent(DOVConversionEventType type, std::span<const int> values)
{
    _events.at(type).values->insert(values.begin(), values.end());
}

// Stores the sent values only. Milestones added at run time are not kept and have to be added
// again in each session.
void DOVConversionValueAnalytics::SaveMyData(KESIStorageWriter& writer)
{
    for (const auto& [type, event] : _events) {
        const std::vector<int> values(event.loggedValues.begin(), event.loggedValues.end());
        writer.SetString(event.StorageKey(), KESUtil::SerializeIntArrayToString(values));
    }
}

void DOVConversionValueAnalytics::LoadMyData(KESIStorageReader& reader)
{
    for (auto& [type, event] : _events) {
        event.loggedValues.clear();
        for (const int value : KESUtil::DeserializeStringToIntArray(reader.GetString(event.StorageKey())))
            event.loggedValues.insert(value);
    }
}

} // namespace vorpex
