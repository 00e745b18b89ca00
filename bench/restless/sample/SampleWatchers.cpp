/*
 * Compares the sample's state with what it was at the previous call, and words a complaint when a
 * player would object; an empty string means no complaint. The three watchers defined here each
 * keep their last reading in fields and swap in the new one with std::exchange, so a call that
 * returns early has often updated them already. MakeSampleWatchers joins them with a check of the
 * header's numbers and one of the videos. SampleDeal::instance must exist before Watch is called.
 */
#include "SampleWatchers.h"

#include "../NumbersAreRight.h"
#include "../VideosPay.h"
#include "core/save/KESStorageManager.h"
#include "framework/ui/header/DOVHeaderController.h"
#include "framework/ui/header/DOVHeaderField.h"
#include "framework/weekly/DOVWeeklyEventsManager.h"
#include "framework/weekly/map/views/DOVSagaMapWorldSpaceController.h"
#include "platform/base/Format.h"
#include "samples/game/SampleDeal.h"
#include "samples/game/SampleUIManager.h"

#include <climits>

namespace vorpex
{
namespace
{

/// "I haven't made that move."
class MovesAreMeant : public Watcher
{
    std::string Watch(const Senses& senses) override
    {
        const SampleDeal& deal = *SampleDeal::instance;
        const int count = deal.moves() + deal.gamesWon;
        // Before the first call there is no earlier count, and INT_MAX stands in for it, so that
        // moves already made raise no complaint. After 7 moves and 2 wins the count is 9, and only
        // 10 or more goes on to the checks below.
        if (count <= std::exchange(moves, count).value_or(INT_MAX))
            return {};
        const Press& press = senses.lastPress;
        // An empty optional is unequal to every time, so a finger that is still down doesn't
        // account for a move either.
        if (press.lifted != senses.now)
            return "a move was made without a touch";
        if (!press.wasAlone)
            return {};
        constexpr double SECONDS_TO_COME_IN = 0.5;
        // For a press that began at 10.0, a view opened at 9.4 is blamed, but one opened at 9.6 is
        // excused as still coming in.
        for (const Senses::View& view : senses.views)
            if (!view.isLeaving && view.opened < press.began - SECONDS_TO_COME_IN)
                return Format("a move was made beneath {0}", view.name);
        if (!press.wasSeen)
            return Format("a move was made by {0}, which had stood still for {1:0.00} seconds", press.target,
                          press.targetRested);
        return {};
    }

    std::optional<int> moves; // with the wins
};

/// "A new deal runs, but an old popup covers it."
class NewDealsAreUncovered : public Watcher
{
    std::string Watch(const Senses& senses) override
    {
        constexpr double SECONDS_TO_LEAVE = 4;
        const float played = SampleDeal::instance->seconds();
        // The deal's clock running backwards marks a new deal. Another one within the wait sets
        // the time again, and the wait starts over.
        if (played < std::exchange(seconds, played))
            dealt = senses.now;
        if (!dealt || senses.now < *dealt + SECONDS_TO_LEAVE)
            return {};
        // Emptying the time here lets each deal be judged only once.
        const double since = *std::exchange(dealt, std::nullopt);
        for (const Senses::View& view : senses.views)
            if (!view.isLeaving && view.opened < since && SampleDeal::instance->IsInProgress())
                return Format("{0} stands over the new deal, but is older", view.name);
        return {};
    }

    float seconds = 0;
    std::optional<double> dealt;
};

/// "I had won three deals this week."
class TheWeekIsKept : public Watcher
{
    std::string Watch(const Senses& senses) override
    {
        constexpr double SECONDS_UNTIL_SAVED = 0.3;
        if (senses.clockError > TimeSpan())
            saved = {}; // a week that seemed to be over is over
        if (!senses.IsClockRight())
            return {};
        // An event that began while the clock was ahead ends earlier than on its saved date.
        const Week week{Events().EndOfCurrentEvent(), Events().dealsCompleted};
        if (week != std::exchange(now, week))
            since = senses.now;
        // Must be judged before the record below is replaced, or a loss would be compared with
        // itself. With 3 deals saved and 2 left before the event's end, one is lost.
        const bool isLost = Clock::LocalNow() < saved.end && week.deals < saved.deals;
        // A change is recorded only after it has stood for 0.3 seconds with no write going on.
        if (senses.now > since + SECONDS_UNTIL_SAVED && !KESStorageManager::IsWritingInBackground())
            saved = now;
        return isLost ? Format("{0} deals are left of those won in an event that isn't over", week.deals)
                      : "";
    }
    Json Remember() const override { return JsonObject{{"end", saved.end.Ticks()}, {"deals", saved.deals}}; }
    void Recall(const Json& memory) override
    {
        saved = {DateTime(memory["end"].LongOr(0)), memory["deals"].IntOr(0)};
    }

    static const DOVWeeklyEventsManager& Events() { return *DOVWeeklyEventsManager::instance; }
    struct Week {
        DateTime end;
        int deals = 0;
        bool operator==(const Week&) const = default;
    };
    Week now;
    Week saved;
    double since = 0;
};

/// The event's next level, unless a video opens it.
int LevelsOpen()
{
    const DOVWeeklyEventsManager& events = *DOVWeeklyEventsManager::instance;
    const Ref<DOVSagaMapWorldSpaceController> map = events.sagaMapWorldSpaceController;
    return map && map->GetBlockerLevel() != events.highestUnlockedLevel();
}

/// The header's fields in their order.
std::optional<int> InHeader(std::size_t field)
{
    const auto fields = SampleUIManager::Get().Header()->Object().GetComponentsInChildren<DOVHeaderField>();
    // A header with too few fields yields no number instead of a read past the end.
    return field < fields.size() ? NumbersAreRight::In(fields[field]->Object(), "Value") : std::nullopt;
}

std::vector<NumbersAreRight::Number> Numbers()
{
    return {{"score", [] { return InHeader(0); }, [] { return SampleDeal::instance->score(); }},
            {"number of moves", [] { return InHeader(1); }, [] { return SampleDeal::instance->moves(); }}};
}

} // namespace

Watchers MakeSampleWatchers()
{
    Watchers watchers = MakeWatchers<MovesAreMeant, NewDealsAreUncovered, TheWeekIsKept>();
    watchers.push_back(std::make_unique<NumbersAreRight>(Numbers()));
    watchers.push_back(std::make_unique<VideosPay>(&LevelsOpen));
    return watchers;
}

} // namespace vorpex
