// What the player complains about today. A line goes when its cause is mended.
#pragma once

#include <algorithm>
#include <string_view>
#include <vector>

namespace vorpex
{

/// Parts of complaints, as they are printed. These are only counted, unless a run says `--all`.
class KnownComplaints
{
public:
    static bool Have(std::string_view complaint)
    {
        return !areReported && std::ranges::any_of(texts, [complaint](std::string_view text) {
            return complaint.find(text) != complaint.npos;
        });
    }
    static inline bool areReported = false;

private:
    static inline const std::vector<std::string_view> texts{
        "CoinsAreSpentOnPurpose", "DoubleTapsAreTaps",
        "EndlessAdsPass",         "EventsHaveCauses",
        "GoalsAreOpenInTime",     "GoalsDealTheirLevel",
        "LevelsEndOnce",          "NewLevelsAreUncovered",
        "NumbersAreRight",        "OneAsksAtATime",
        "PagesOpenOnRequest",     "PrizeBoxesAreGiven",
        "ProgressSurvivesAKill",  "PromptsDontNag",
        "ReachedGoalsCount",      "RemindersAreReportedRight",
        "RestsWhenLeftAlone",     "ShooterStandsStillWhileAiming",
        "ShotsAreMeant",          "SongSuitsTheScreen",
        "StumblesArePassed",      "TapsSoundLikeTaps",
    };
};

} // namespace vorpex
