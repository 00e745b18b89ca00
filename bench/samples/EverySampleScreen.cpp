// Measures every popup and screen of the sample, as survey/ScreenSurvey.h tells.
#include "core/ui/widgets/Buttons.h"
#include "framework/goals/DOVGoalTrigger.h"
#include "framework/goals/DOVGoalsManager.h"
#include "framework/leagues/DOVLeaguesManager.h"
#include "framework/leagues/views/DOVLeaguesUIManager.h"
#include "framework/progression/views/bar/DOVProgressionController.h"
#include "framework/ui/DOVMessageBoxController.h"
#include "framework/ui/DOVToastSystem.h"
#include "framework/ui/hints/DOVHintsBannerController.h"
#include "framework/ui/toolbar/DOVToolbarController.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"
#include "platform/ui/ScreenPoints.h"
#include "samples/daily/DailyStage.h"
#include "samples/eventmap/EventMapStage.h"
#include "samples/weekly/WeeklyEventsStage.h"
#include "survey/ScreenSurvey.h"

namespace vorpex
{
namespace
{

// Packs a stage and the steps that lead to a screen into one entry. Nothing is built yet: each
// call of the stored function makes a new game, takes the steps in it and hands it to the caller,
// so no state passes from one measurement to the next.
template <class Stage>
ShownScreen Reached(std::string name, void (*reach)(Stage&), std::string part = {}, bool hasSounds = true)
{
    return {std::move(name),
            [=](const std::string& picture, const Screen::Facts& screen) {
                auto game = std::make_unique<Stage>(picture, screen);
                reach(*game);
                return game;
            },
            std::move(part), hasSounds};
}

/// What passes by itself.
template <class Stage> ShownScreen Moment(std::string name, void (*reach)(Stage&), std::string part)
{
    // The false leaves these entries out of the sound tests, which would have to press controls
    // while the moment lasts.
    return Reached(std::move(name), reach, std::move(part), false);
}

// Waits for the part instead of a fixed time, then lets the game run on for the given seconds, so
// that the picture is taken at a known point of the part's stay.
void UntilPartShows(SampleStage& game, const char* name, float restSeconds)
{
    game.Until([&] { return FindShown(game.Interface(), name); });
    game.Pass(restSeconds);
}

Rect PixelsOf(const SceneObject& object)
{
    return ScreenRectOf(*object.GetRectTransform(), *Canvas::Of(object)->SeenBy());
}

void UntilToastShows(SampleStage& game)
{
    DOVToastSystem& toasts = *game.ui().ToastSystem();
    game.Until([&] { return toasts.GetState() == DOVToastSystem::ToastState::Showing; });
    // The parent of the text is taken, because the toast's box can cover a button that the words
    // alone don't reach.
    const Rect toast = PixelsOf(*ShownPart(toasts.Object(), "Text").Parent());
    // EXPECT_FALSE doesn't end the function, so all three buttons are checked and the screen is
    // still measured after a failure.
    for (const char* button : {"Event", "Lose", "Center"})
        EXPECT_FALSE(toast.Overlaps(PixelsOf(ShownPart(game.Interface(), button))))
            << "The toast covers " << button;
}

void ShowTable(SampleStage& game)
{
    game.Pass(1);
}

/// In place of the sample's own toolbar, and with its buttons.
void ShowSideToolbar(SampleStage& game)
{
    DOVToolbarController& own = *game.ui().Toolbar();
    auto& side = *game.ui().InstantiateMultiLayoutUI<DOVToolbarController>(
        AssetLibrary::Shared().Load<Template>("ui/hud/SideToolbar"));
    // Each slot of the own toolbar must hold a button, since the result is used without a check.
    // The copies get an empty action: they are there to be looked at.
    for (std::size_t index = 0; index < TOOLBAR_SLOT_COUNT; ++index) {
        const auto slot = static_cast<DOVToolbarButtonSlot>(index);
        const SceneObject& button = own.DisplayedLayout().GetToolbarButton(slot)->Object();
        side.SetButton(slot, ShownPart(button, "Icon").GetComponent<Image>()->GetSprite(),
                       ShownText(button, "Label"), {});
    }
    // Comes after the loop, which reads icons and labels from the layout that the own toolbar
    // displays.
    own.ToggleToolbar();
    game.Pass(1);
}

void ShowBusy(SampleStage& game)
{
    game.ui().ShowLoadingIndicator({}, 0.1f, true);
    game.Pass(1);
}

void ShowHint(SampleStage& game)
{
    game.TapOn("MidRight");
    game.Pass(0.8f);
}

void ShowVictory(SampleStage& game)
{
    game.TapOn("Win");
    UntilPartShows(game, "VictoryBanner", 1.6f);
}

void ShowExperience(SampleStage& game)
{
    game.TapOn("Win");
    UntilPartShows(game, "ExperienceEarned", 0.8f);
}

void ShowGoalProgress(SampleStage& game)
{
    // The trigger is handed to the goals directly, twice, so no deal has to be played to bring up
    // the toast.
    const DOVGoalTriggerGameWon won;
    for (int wins = 0; wins < 2; ++wins)
        DOVGoalsManager::instance->EvaluateGoals(&won);
    UntilToastShows(game);
}

void ShowLeagueGame(SampleStage& game)
{
    DOVLeaguesManager::instance->DealNextLeaguesGame();
    game.UntilViewsRest();
}

void ShowFirstLeague(SampleStage& game)
{
    DOVLeaguesManager::instance->ShowLeaguesInfoPopupIfNeeded();
    // Clears away the information popup before the hub opens. Dismissing the views any later would
    // take the hub with them.
    game.ui().DismissAllViewsImmediately();
    DOVLeaguesManager::instance->uiManager->ShowLeaguesHubUI();
    game.UntilViewsRest();
}

// The page is a template argument so that ShowDailyHelp<3> remains a plain function, which is what
// Reached takes. The help opens on page 1, and the loop taps one time fewer than the page's
// number: page 3 takes two taps.
template <int page> void ShowDailyHelp(DailyStage& game)
{
    game.OpenCalendar();
    game.TapAndRest("Help");
    for (int shown = 1; shown < page; ++shown) {
        game.TapOn("Next");
        game.Pass(0.6f);
    }
}

void ShowDailyToast(DailyStage& game)
{
    game.Crown({2024, 3, 1}, 9);
    game.OpenCalendar();
    // Toasts left from the steps above go first, or the wait at the end could be met by one of
    // them instead of the toast that follows Play.
    DOVGoalsManager::instance->DismissGoalToasts();
    game.TapAndRest("Play");
    UntilToastShows(game);
}

void ShowCrown(DailyStage& game)
{
    ShowDailyToast(game);
    game.TapOn("Win");
    game.Pass(0.8f);
}

// These daily steps build on one another: toast, crown, crown in the calendar, trophy. A changed
// delay in an earlier one therefore shifts the later ones too.
void ShowCrownInCalendar(DailyStage& game)
{
    ShowCrown(game);
    UntilPartShows(game, "Grid", 2);
}

void ShowTrophy(DailyStage& game)
{
    ShowCrownInCalendar(game);
    // The grid was showing when the previous step ended, so this waits for it to go before the
    // time to the trophy is counted.
    game.Until([&] { return !FindShown(game.Interface(), "Grid"); });
    game.Pass(1.1f);
}

void ShowObjective(WeeklyEventsStage& game)
{
    game.BeginDeal();
    game.UntilObjectiveRests();
}

// Stops after one second, while ShowObjective waits until the objective rests. The two must stay
// apart to show different states.
void ShowObjectiveComing(WeeklyEventsStage& game)
{
    game.BeginDeal();
    game.Pass(1);
}

void ShowObjectiveFailed(WeeklyEventsStage& game)
{
    ShowObjective(game);
    game.TapOn("Lose");
    game.UntilShown<DOVMessageBoxController>();
}

void ShowEventComingSoon(WeeklyEventsStage& game)
{
    game.TapOn("Event");
    game.UntilViewsRest();
}

/// The map of an event with nine levels, some seconds after a win.
ShownScreen EventMapAfter(std::string name, int levelWon, float seconds, std::string part = {})
{
    // Without a part the whole map is meant, to be measured and listened to. With one, the entry
    // is a passing moment: it gets no sound test, and the steps below neither close anything nor
    // wait any longer.
    const bool hasSounds = part.empty();
    return {std::move(name),
            [=](const std::string& picture, const Screen::Facts& screen) {
                auto game = std::make_unique<EventMapStage>(levelWon, 9, picture, screen);
                game->Win();
                game->Pass(seconds);
                // After a win another view may stand over the map. It is closed by whichever of
                // the two button names it has, so that the map is on top when it is measured.
                if (hasSounds && &TopView() != &game->ui().SagaMapScreen()->Object())
                    // A prompt, or the badges.
                    game->TapOn(FindShown(TopView(), "Close") ? "Close" : "CloseButton");
                game->Pass(hasSounds ? 1 : 0);
                return game;
            },
            std::move(part), hasSounds};
}

/// Only the current level of the event's map can be played, the map itself is dragged, and the chosen day
/// stays chosen.
bool LeadsNowhere(const SceneObject& control)
{
    // Looks upwards, since the control may be a part inside the level's node. If level 3 is the
    // highest unlocked, nodes 2 and 4 are excused from making a sound, and node 3 is not.
    if (const auto* node = control.GetComponentInParents<DOVSagaMapLevelNode>())
        return node->LevelNumber() != DOVWeeklyEventsManager::instance->highestUnlockedLevel();
    // Null for whatever isn't a day of the calendar, hence the test before IsOn.
    const auto* day = control.GetComponent<DOVDailyChallengeDayIcon>();
    return control.Name() == "TouchArea" || (day && day->IsOn());
}

// Built before main runs, which is possible because it holds only names and functions; games start
// when Run calls them. The stage of each entry is deduced from the parameter of its function. The
// third argument names the part to measure, and without it everything in the scene counts.
const ScreenSurvey survey{.walk = {{"sample/Views"},
                                   [](const std::string& name, const Screen::Facts& screen) {
                                       return std::make_unique<SampleStage>(name, screen);
                                   }},
                          .screens =
                              {
                                  Reached("Table", ShowTable),
                                  Moment("SideToolbar", ShowSideToolbar, "SideToolbar"),
                                  Reached("SampleBusy", ShowBusy, "LoadingIndicator"),
                                  Moment("Hint", ShowHint, "HintBanner"),
                                  Moment("Victory", ShowVictory, "VictoryBanner"),
                                  Moment("Experience", ShowExperience, "ExperienceEarned"),
                                  Moment("SampleGoalToast", ShowGoalProgress, "Toasts"),
                                  Reached("LeagueGame", ShowLeagueGame),
                                  Reached("FirstLeague", ShowFirstLeague, "LeaguesHub"),
                                  Reached("DailyHelpPage2", ShowDailyHelp<2>, "DailyHelp"),
                                  Reached("DailyHelpPage3", ShowDailyHelp<3>, "DailyHelp"),
                                  Moment("DailyToast", ShowDailyToast, "Toasts"),
                                  Moment("Crown", ShowCrown, "DailyVictory"),
                                  Moment("CrownInCalendar", ShowCrownInCalendar, "DailyVictory"),
                                  Moment("Trophy", ShowTrophy, "DailyVictory"),
                                  Moment("ObjectiveComing", ShowObjectiveComing, "Objective"),
                                  Reached("Objective", ShowObjective),
                                  Reached("ObjectiveFailed", ShowObjectiveFailed, "MessageBox"),
                                  Reached("EventComingSoon", ShowEventComingSoon, "EventPrompt"),
                                  EventMapAfter("EventMapBadge", 3, 1, "EarnedBadge"),
                                  EventMapAfter("EventMapOpen", 1, 8),
                                  EventMapAfter("EventMapBlocked", 3, 12),
                                  EventMapAfter("EventMapDone", 9, 12),
                              },
                          .isIdle = LeadsNowhere};

} // namespace
} // namespace vorpex

// The arguments go on to Run, and its result becomes the exit code, so a failed test makes the
// program fail.
int main(int numArguments, char** arguments)
{
    return vorpex::survey.Run(numArguments, arguments);
}
