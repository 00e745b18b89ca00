#pragma once

#include "core/containers/KESDynamicKeyValuePair.h"
#include "framework/analytics/DOVStandardAnalyticsManager.h"

namespace vorpex
{

/// The game's analytics: what its events tell of the player and the level, and what it hears of other
/// managers. Each Populate… operation reads the live game, and leaves out what a missing manager would tell.
class BubbleAnalyticsManager : public DOVStandardAnalyticsManager
{
public:
    static Ref<BubbleAnalyticsManager> gameInstance()
    {
        return dynamic_cast<BubbleAnalyticsManager*>(instance.Get());
    }

    /// Call it when a level is won: it logs levels 1, 10, 20, 50, 100 and so on.
    static void LogMilestoneEventIfEligible(int levelIndex);
    void ReportFirebaseUserProperties() override;

    /// The device, the player's settings, progress and inventory.
    void PopulateAllTreasureDataParameters(JsonObject& params) override;
    static void PopulateUnlimitedBoosterParameters(JsonObject& params);
    /// The level in play, and the help that the player has in it.
    static void PopulateGameParameters(JsonObject& params);
    /// The player's progress in that level.
    static void PopulateGamePlayStatsParameters(JsonObject& params);
    static void PopulatePreviousPlayParameters(JsonObject& params);

    /// "Rainbow, Glitter", each name behind the prefix.
    static std::string GetItemTypesClaimedJoinedString(const auto& types, std::string_view prefix)
    {
        std::string text;
        for (const auto& type : types)
            text += Format("{0}{1}{2}", text.empty() ? "" : ", ", prefix, type);
        return text;
    }

protected:
    void RegisterGameSystemAnalytics() override;
    std::unique_ptr<DOVConversionValueAnalytics> CreateConversionAnalytics() const override;

private:
    /// For support tickets: where this player's events can be found.
    std::vector<KESDynamicKeyValuePair<std::string, std::string>> CustomerServiceTreasureDataMetaData();
};

} // namespace vorpex
