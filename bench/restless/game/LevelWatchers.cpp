/*
 * Looks for levels that end twice or not at all, popups left over a new level, and music that
 * doesn't suit the screen. Watch gets what can be seen at the moment and answers with a complaint,
 * or with an empty text when there is none. The watchers share no state: each keeps its own
 * between calls, so what one sees changes nothing for the others. Two of them wait some seconds
 * before they judge, so that changes under way have time to finish.
 */
#include "GameWatchers.h"

#include "game/screens/BubbleScreenController.h"
#include "game/session/BubbleGameLogic.h"
#include "platform/base/Format.h"
#include "platform/base/Ranges.h"

namespace vorpex
{
namespace
{

/// "My level was lost, and nobody told me."
class LevelsEndOnce : public Watcher
{
    std::string Watch(const Senses& senses) override
    {
        // Read it backwards: the key is the new event, and its list holds those that may have come
        // just before. After "LevelWon" a "LevelStart" is a complaint, for only "LevelComplete"
        // may precede it.
        static const std::map<std::string, std::vector<std::string>> mayFollow{
            {"LevelStart", {"LevelComplete"}},
            {"LevelFirstMove", {"LevelStart", "LevelContinued"}},
            {"LevelContinued", {"LevelStart", "LevelFirstMove", "LevelContinued"}},
            {"LevelWon", {"LevelStart", "LevelFirstMove", "LevelContinued"}},
            {"LevelFailed", {"LevelStart", "LevelFirstMove", "LevelContinued"}},
            {"LevelQuit", {"LevelStart", "LevelFirstMove", "LevelContinued"}},
            {"LevelComplete", {"LevelWon", "LevelFailed", "LevelQuit"}},
        };
        std::string complaint;
        for (const Senses::Event& event : senses.events) {
            const auto rule = mayFollow.find(event.name);
            if (rule == mayFollow.end())
                continue;
            if (!last.empty() && !Contains(rule->second, last))
                complaint = Format("{0} followed {1}", event.name, last);
            // Taken over even after a complaint, so that one slip isn't held against the events
            // that follow it.
            last = event.name;
            if (event.name == "LevelStart" && senses.IsAdShowing())
                complaint = "a level began beneath an ad";
        }
        return complaint;
    }

    std::string last; // unknown at a start, which may go on with a level
};

/// "A new level runs, but an old popup covers it."
class NewLevelsAreUncovered : public Watcher
{
    std::string Watch(const Senses& senses) override
    {
        constexpr double SECONDS_TO_COME_IN = 4;
        for (const Senses::Event& event : senses.events)
            if (event.name == "LevelStart")
                dealt = senses.now;
        if (!dealt || senses.now < *dealt + SECONDS_TO_COME_IN)
            return {};
        // Emptied as it is read, so each deal is judged once, and a "LevelStart" during the wait
        // begins the wait anew.
        const double since = *std::exchange(dealt, std::nullopt);
        for (const Senses::View& view : senses.views)
            if (!view.isLeaving && view.opened < since && BubbleGameLogic::instance->IsGameInProgress())
                return Format("{0} stands over the new level, but is older", view.name);
        return {};
    }

    std::optional<double> dealt;
};

/// "That is the wrong music."
class SongSuitsTheScreen : public Watcher
{
    std::string Watch(const Senses& senses) override
    {
        constexpr double SECONDS_TO_CHANGE = 3;
        const BubbleScreenController& screens = *BubbleScreenController::instance();
        // The map's song follows the prize box, which waits until no finger is down.
        if (senses.screen != std::exchange(screen, senses.screen) || !senses.views.empty() ||
            screens.IsAnimatingScreenTransition() || screens.IsPerformingPostScreenTransitionSequences() ||
            !senses.presses.empty())
            since = senses.now;
        if (senses.now < since + SECONDS_TO_CHANGE)
            return {};
        // Set before the look at the songs, so without a disturbance the next look comes 63
        // seconds later, whether this one finds a fault or not.
        since = senses.now + 60; // told once in a while
        // The meadow belongs to the map and to no other screen, so both the meadow elsewhere and
        // another song on the map are wrong. Silence passes.
        for (const std::string& song : senses.songs)
            if ((song == "music/meadow") != (senses.screen == "map"))
                return Format("{0} plays on the {1}", song, senses.screen);
        return {};
    }

    std::string screen;
    double since = 0;
};

} // namespace

Watchers MakeLevelWatchers()
{
    return MakeWatchers<LevelsEndOnce, NewLevelsAreUncovered, SongSuitsTheScreen>();
}

} // namespace vorpex
