// The results screen after a win. Deals of other features have endings of their own.
#include "core/localization/GroupedNumber.h"
#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "core/statistics/IntRecords.h"
#include "framework/ui/results/DOVResultsController.h"
#include "platform/base/Numbers.h"
#include "samples/features/SampleStatistics.h"
#include "samples/game/SampleDeal.h"
#include "samples/game/SampleUIManager.h"

namespace vorpex
{

class SampleResults : public SampleFeature
{
public:
    void OnWon(SampleEnding& ending) override
    {
        // Queues the screen as a pair of functions, one to show it and one to take it away. Both
        // are static and capture nothing, so Show reads the deal and the records when its turn
        // comes, not when the deal is won.
        if (!SampleDeal::instance->IsDealtByAFeature())
            ending.results.push_back(std::make_shared<KESSequenceableAction>(&Show, &Dismiss));
    }

private:
    enum Icon { Wreath, Cup };
    static constexpr float STAR_TURN_SECONDS = 6;

    static std::string TextOf(LocKey key) { return LocStringExtentions::Get(key); }
    static void Dismiss(bool) { SampleUIManager::Get().DismissResultsScreen(); }

    static void Show(const Listener<>& done)
    {
        using enum LocKey;
        // Relies on SampleStatistics having dealt with this win already. The flags and bests read
        // here would otherwise belong to the win before.
        const SampleStatistics& statistics = SampleStatistics::Get();
        const bool isRecord = statistics.IsNewBest();
        // Without a new best this is still the score text, so it may be used just where isRecord
        // is true, as in the subheader below.
        const LocKey record = statistics.NewBestText(DOV_CONGRATS_NEW_BEST_SCORE, DOV_CONGRATS_NEW_BEST_TIME,
                                                     DOV_CONGRATS_NEW_BEST_SCORE_TIME);
        DOVResultsController& screen = *SampleUIManager::Get().ResultsScreen();
        // After a quick win it may still be leaving, and would not be shown again.
        SampleUIManager::Get().DismissViewImmediately(screen);
        screen.SetHeaderText(TextOf(DOV_RESULTS));
        screen.SetSubHeaderText(TextOf(isRecord ? record : DOV_AWESOME), isRecord);
        screen.SetInfoText(TextOf(DOV_GAMES_WON) + ": " + GroupedNumber(SampleDeal::instance->gamesWon));
        screen.SetResultIcon(isRecord ? Cup : Wreath);
        // The sample's deals are all alike, so both buttons lead to the same.
        screen.SetupButtonOne(TextOf(DOV_REPLAY), done);
        screen.SetupButtonTwo(TextOf(DOV_NEXT_DEAL), done);
        const DOVResultsData table = Table();
        // The rows have to be in the layouts before ShowStars goes through them.
        screen.InsertTableEntries(table);
        screen.ForEachLayout([&table](DOVResultsElements& layout) { ShowStars(layout, table); });
        SampleUIManager::Get().ShowResultsScreen();
    }

    static DOVResultsData Table()
    {
        const SampleDeal& deal = *SampleDeal::instance;
        const SampleStatistics& statistics = SampleStatistics::Get();
        // The win is already in the records, so a new best shows the same number in both columns:
        // after an old best of 400, a win at 500 reads 500 and 500.
        const auto best = [&](const char* key) {
            return statistics.records.GetRecord<KESSingleIntRecordBase>(key)->value();
        };
        // The number is counted up as a float, and each step is rounded before it is formatted, so
        // 12.6 on the way shows as 13.
        const auto counted = [](int number) {
            return DOVResultsTweenedValue{static_cast<float>(number),
                                          [](float value) { return GroupedNumber(RoundToInt(value)); }};
        };
        // Times are cut to whole seconds before formatting, in the same way as SampleStatistics
        // stores them, so a new best agrees with the time of this game. Moves have no record,
        // hence the empty value and the false in the last row.
        const auto time = &KESStatistics::FormatTimeValueInSeconds;
        return {TextOf(LocKey::DOV_THIS_GAME),
                TextOf(LocKey::DOV_YOUR_BEST),
                {{TextOf(LocKey::DOV_SCORE), counted(deal.score()),
                  DOVResultsStaticValue{GroupedNumber(best(SampleStatistics::BEST_SCORE))},
                  statistics.isNewBestScore},
                 {TextOf(LocKey::DOV_TIME), time(ToInt(deal.seconds())),
                  time(best(SampleStatistics::BEST_TIME)), statistics.isNewBestTime},
                 {TextOf(LocKey::DOV_MOVES), counted(deal.moves()),
                  DOVResultsStaticValue{TextOf(LocKey::DOV_EMPTY_VALUE)}, false}}};
    }

    static void ShowStars(DOVResultsElements& layout, const DOVResultsData& table)
    {
        // Table row i belongs to layout row i, so a layout needs at least as many rows as the
        // table; at() throws otherwise.
        for (std::size_t i = 0; i < table.resultRows.size(); ++i) {
            DOVResultsElementsRow& row = *layout.resultRows.at(i);
            // The same screen serves one win after another, so a star from an earlier win is
            // hidden before the rows with a new best start theirs.
            row.personalRecordStar->Object().SetActive(false);
            if (table.resultRows[i].newPersonalRecord)
                row.StartStarRotation(STAR_TURN_SECONDS);
        }
    }
};
VORPEX_COMPONENT(SampleResults);

} // namespace vorpex
