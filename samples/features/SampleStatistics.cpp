/*
 * Keeps the highest score, the shortest time and the average score of won deals. Each win updates
 * the records and sets two flags, from which other features choose their texts, so this feature
 * has to hear of a win before they do.
 */
#include "samples/features/SampleStatistics.h"

#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "core/statistics/TimeRecords.h"
#include "platform/scene/SceneObject.h"
#include "samples/game/SampleAppManager.h"
#include "samples/game/SampleDeal.h"
#include "samples/game/SampleRows.h"

namespace vorpex
{

VORPEX_COMPONENT(SampleStatistics);

SampleStatistics::SampleStatistics()
    : records({std::make_shared<KESMaximumIntRecord>(BEST_SCORE),
               std::make_shared<KESMinimumIntTimeRecord>(BEST_TIME),
               std::make_shared<KESAverageRecord>(AVERAGE_SCORE)})
{
}

SampleStatistics& SampleStatistics::Get()
{
    // Searches anew at each call and needs the component at or below the app manager's object, as
    // the result is not checked.
    return *SampleAppManager::Get().Object().GetComponentInChildren<SampleStatistics>();
}

void SampleStatistics::OnWon(SampleEnding&)
{
    const SampleDeal& deal = *SampleDeal::instance;
    // Asked before the updates, because the first of them gives the record valid data.
    const bool hasWonBefore = records.GetRecord(BEST_SCORE)->hasValidData();
    // The update stands left of the && so that it runs on the first win too; the other way round,
    // that win would not be recorded.
    isNewBestScore = records.UpdateMinMaxRecord(deal.score(), {BEST_SCORE}).front() && hasWonBefore;
    isNewBestTime = records.UpdateMinMaxRecord(ToInt(deal.seconds()), {BEST_TIME}).front() && hasWonBefore;
    records.UpdateAverageRecord(deal.score(), {AVERAGE_SCORE});
}

LocKey SampleStatistics::NewBestText(LocKey forScore, LocKey forTime, LocKey forBoth) const
{
    // Also the answer when neither is new, so callers check IsNewBest first.
    if (!isNewBestTime)
        return forScore;
    return isNewBestScore ? forBoth : forTime;
}

void SampleStatistics::AddStatistics(DOVListViewEntryModels& entries)
{
    for (const auto& [name, key] : {std::pair{LocKey::DOV_BEST_SCORE, BEST_SCORE},
                                    {LocKey::DOV_BEST_TIME, BEST_TIME},
                                    {LocKey::DOV_AVERAGE_SCORE, AVERAGE_SCORE}}) {
        const auto text = [record = records.GetRecord(key)](const Culture& culture) {
            return record->hasValidData() ? record->ValueString(culture)
                                          : LocStringExtentions::Get(LocKey::DOV_EMPTY_VALUE);
        };
        entries.push_back(SampleRows::Text(name, text));
    }
}

} // namespace vorpex
