/*
 * Tests the log screen from the player's side and the text of the mail it sends. The screen is
 * reached either through the settings, showing what the sample itself has logged, or directly with
 * a history made up by the test. LogRows reads back the rows on display, so a search or a clearing
 * can be compared as a list of strings. The last test needs no game and feeds statements straight
 * to LogMailBody.
 */
#include "framework/ui/DOVStandardLazyLoadingDefinitions.h"
#include "framework/ui/log/DOVLogViewController.h"
#include "framework/ui/log/LogMail.h"
#include "platform/base/Text.h"
#include "platform/ui/controls/InputField.h"
#include "samples/SampleStage.h"
#include "support/OpenedAddresses.h"
#include "support/PopupWalk.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

using testing::ElementsAre;
using testing::EndsWith;

DOVLogViewController& OpenLogFromSettings(SampleStage& game)
{
    game.TapOn("FarLeft");
    game.UntilViewsRest();
    game.TapOnText("Log");
    return game.UntilShown<DOVLogViewController>();
}

DOVLogViewController& OpenLogWith(SampleStage& game, const std::vector<std::string>& history)
{
    auto& view =
        *game.ui().InstantiateMultiLayoutUI<DOVLogViewController>(game.ui().PrefabDefs().debugLogViewPath);
    // Has to be replaced before the view is shown, or the rows would come from the real log. The
    // history is captured by copy, so it outlives the caller's argument.
    view.getLogHistory = [history] { return history; };
    game.ui().ShowView(view);
    game.UntilViewsRest();
    return view;
}

// The two scores give the walked screen some rows to show.
const PopupOpener logOpener({.name = "Log", .listedAs = "debugLogViewPath", .open = [](WatchableScene& game) {
                                 SampleStage::deal().Score();
                                 SampleStage::deal().Score();
                                 OpenLogFromSettings(static_cast<SampleStage&>(game));
                             }});

std::vector<std::string> LogRows(const DOVLogViewController& view)
{
    std::vector<std::string> rows;
    for (const TextLabel* row : ShownPart(view.Object(), "Rows").GetComponentsInChildren<TextLabel>())
        rows.push_back(row->Text());
    return rows;
}

TEST(SampleLogView, ListsSearchesMailsAndClears)
{
    SampleStage game("log");
    OpenedAddresses opened;
    game.TapOn("Score");
    game.TapOn("Score");
    // Held as a Ref and not as a plain reference, so that the last line can ask whether the view
    // is gone.
    const Ref view(OpenLogFromSettings(game));
    EXPECT_THAT(LogRows(*view),
                ElementsAre(EndsWith("Dealt"), EndsWith("100 points"), EndsWith("200 points")));

    game.TapOn("InputField");
    // The odd case shows that the search ignores upper and lower case.
    game.Type("dEAL");
    game.TapOn("Search");
    EXPECT_THAT(LogRows(*view), ElementsAre(EndsWith("Dealt")));

    game.TapOn("Mail");
    // The mail holds the whole log though the search still shows one row, and it runs from the
    // newest statement to the oldest, against the order on screen.
    EXPECT_THAT(opened.Take(),
                ElementsAre(testing::MatchesRegex("mailto:\\?subject=&body=%28Sorted%20by%20newest%20first%"
                                                  "29%3A%0A%0A.*200%20points.*Dealt%0A%0A")));
    game.TapOn("Clear");
    game.TapOn("Search");
    EXPECT_THAT(LogRows(*view), ElementsAre()) << "cleared rows must not come back";
    game.TapOn("Done");
    game.UntilViewsRest();
    EXPECT_FALSE(view);
}

TEST(SampleLogView, ARowThatWasHiddenDuringATurnComesBackWhole)
{
    SampleStage game("log turned", SampleStage::TABLET);
    // 25 words are enough to wrap, so the row needs more lines once the screen is narrower.
    DOVLogViewController& view = OpenLogWith(game, {Join(std::vector<std::string>(25, "again"), " ")});
    const TextLabel& row = *ShownPart(view.Object(), "Rows").GetComponentInChildren<TextLabel>();
    const float heightSideways = row.GetRectTransform().Size().y;

    // Hides the row through the search, so that it misses the turn and has to be measured again on
    // its return.
    view.DisplayedLayout().InputSearch("never");
    Screen::Resize(Screen::Height(), Screen::Width());
    game.Frames(3);
    view.DisplayedLayout().InputSearch("");
    game.Frames();
    EXPECT_GT(row.GetRectTransform().Size().y, heightSideways);
}

TEST(SampleLogView, ATapUnfoldsOnlyALongStatement)
{
    SampleStage game("log rows");
    const std::string lengthy = Join(std::vector<std::string>(90, "<b>again"), " ");
    const DOVLogViewController& view = OpenLogWith(game, {"short", lengthy});
    game.Do("folded", [] {}, 0);

    const auto rows = ShownPart(view.Object(), "Rows").GetComponentsInChildren<TextLabel>();
    const auto heightAfterTap = [&](const TextLabel* row) {
        game.Tap(row->Object());
        game.Pass(0.3f);
        return row->GetRectTransform().Size().y;
    };
    // The rows stand in the reverse order of the history: rows[1] is the short statement and
    // rows[0] the lengthy one. A tap on the short one must change neither.
    EXPECT_LT(heightAfterTap(rows[1]), 300);
    EXPECT_EQ(rows[0]->GetRectTransform().Size().y, 500);
    EXPECT_GT(heightAfterTap(rows[0]), 800);
    // A second tap folds the row to the same 500 as before.
    EXPECT_EQ(heightAfterTap(rows[0]), 500);
}

TEST(LogMail, ShortensLongEventsButKeepsTheirNamesAndWholeCharacters)
{
    const std::string start = "Treasure Data event "; // 20 letters
    const auto dots = [](std::size_t count) { return std::string(count, 'x'); };
    // Statements with this start are cut after 100 units, others stay whole: 20 + 80 fits, 20 +
    // 130 becomes 20 + 80 and dots. The face takes two units, so after 20 + 79 it would end at 101
    // and is dropped whole. A name in parentheses is kept from further back: 20 + 55, 4 for the
    // dots and space and 21 for the name make 100. An unclosed one is kept to its end, even beyond
    // 100.
    const struct {
        std::string statement, mailed;
    } examples[] = {
        {dots(150), dots(150)},
        {start + dots(80), start + dots(80)},
        {start + dots(130), start + dots(80) + "..."},
        {start + dots(79) + "🙂" + dots(9), start + dots(79) + "..."},
        {start + "td_session_event" + dots(90), start + "td_session_event" + dots(64) + "..."},
        {start + dots(90) + "(td_session_event, a)(b", start + dots(55) + "... (td_session_event, a)..."},
        {start + dots(90) + "(td_session_event" + dots(90), "... (td_session_event" + dots(90) + "..."},
    };
    for (const auto& example : examples)
        EXPECT_EQ(LogMailBody({example.statement}),
                  "(Sorted by newest first):\n\n" + example.mailed + "\n\n");
    // The heading takes 27 units and each entry 5 and two line breaks, 35,027 in all, so the body
    // has to be cut to its limit.
    EXPECT_EQ(LengthInUnits(LogMailBody(std::vector<std::string>(5000, "Grüße"))), 32'760u);
}

} // namespace
} // namespace vorpex
