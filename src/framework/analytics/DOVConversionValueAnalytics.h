// Milestones of a new player's first two weeks, by which campaigns are judged: "games_dealt_25".
#pragma once

#include "core/managers/KESISaveable.h"
#include "platform/base/OrderedMap.h"

#include <map>
#include <memory>
#include <set>
#include <span>
#include <string>

namespace vorpex
{

enum class DOVConversionEventType {
    InterstitialImpression = 0,
    PaidInterstitialAndRVImpression = 1,
    BonusCompleted = 2,
    GoalCompleted = 3,
    DailyChallengeCompleted = 4,
    GamesDealt = 5,
};

class DOVConversionValueAnalytics : public KESISaveable
{
public:
    static constexpr int LOG_EVENT_INSTALLED_DAYS_LIMIT = 14;

    DOVConversionValueAnalytics();

    /// Takes a lifetime counter whenever it changes, and reports each of its milestones once.
    void LogEvent(DOVConversionEventType type, int value);
    /// More milestones. The two kinds of impression share theirs.
    void AddValuesToEvent(DOVConversionEventType type, std::span<const int> values);
    static bool ShouldLogEvent();

    void SaveMyData(KESIStorageWriter& writer) override;
    void LoadMyData(KESIStorageReader& reader) override;

private:
    struct ConversionEvent {
        std::string storagePrefix;
        std::string eventNameFormatString;
        std::shared_ptr<std::set<int>> values;
        OrderedSet<int> loggedValues;

        std::string StorageKey() const { return "CVA_" + storagePrefix + "_LoggedValues"; }
    };
    std::map<DOVConversionEventType, ConversionEvent> _events;
};

} // namespace vorpex
