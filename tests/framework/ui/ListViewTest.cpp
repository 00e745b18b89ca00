/*
 * Builds lists of settings entries on a simulated screen, taps and drags them, and compares what
 * shows and what was reported with the expected result. A test fills `models` through Add and then
 * calls Show, which hands them to the ui and keeps the controller in `list`; View, Row, Scroller
 * and Height read from that controller, so they need Show first. Callbacks append words to the
 * diary, and TakeDiary returns and empties it, so each check sees what happened since the one
 * before. The last test builds its own stage per screen, because phone and tablet arrange menus
 * differently.
 */
#include "core/ui/widgets/Toggles.h"
#include "framework/lists/DOVListViewController.h"
#include "platform/ui/ScreenPoints.h"
#include "platform/ui/controls/ScrollView.h"
#include "support/ExpectedErrors.h"
#include "support/KeepsDiary.h"
#include "support/PopupFaults.h"
#include "support/ShownParts.h"
#include "support/StandardUIStage.h"
#include "support/WatchableScene.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

constexpr Screen::Facts LIST_PHONE{.width = 540, .height = 1080, .dotsPerInch = 210, .insetTop = 40};
constexpr Screen::Facts LIST_TABLET{.width = 1024, .height = 768, .dotsPerInch = 132, .isTablet = true};

struct ListStage : KeepsDiary, StandardUIStage<WatchableScene> {
    explicit ListStage(const Screen::Facts& screen = LIST_PHONE)
        : ViewStage(screen.isTablet ? "list tablet" : "list phone", screen)
    {
        AddDimmer();
    }

    DOVListViewEntryModels models;
    Ref<DOVListViewController> list;

    /// Named like its ID.
    template <class Model> Model& Add(const std::string& id)
    {
        // The models are held by shared pointers, so the returned reference stays good while later
        // calls make the vector grow. Tests rely on this when they fill in a model after adding
        // it.
        const auto model = std::make_shared<Model>();
        model->ID = id;
        // The choice is made at compile time by the fields a model has: `name` goes before
        // `header`, and a model with neither gets just its ID.
        if constexpr (requires { model->name; })
            model->name = id;
        else if constexpr (requires { model->header; })
            model->header = id;
        models.push_back(model);
        return *model;
    }
    void Show()
    {
        list = ui.CreateAndShowListView({.title = "Options", .entries = models, .onClose = Write("done")});
        Frames(60);
    }
    // Takes the first entry with this ID, so IDs that a test looks up should be unique.
    DOVListViewEntryBase& View(std::string_view id) const
    {
        return *list->GetAllListViewEntriesForID(id).at(0);
    }
    SceneObject& Row(std::string_view id) const { return View(id).Object(); }
    ScrollView& Scroller() const { return list->DisplayedLayout().scrollRect(); }
    // This is the height of the whole content and not of the window onto it, so it shrinks when
    // sections fold.
    float Height() const { return Scroller().content->Size().y; }
};
struct Lists : testing::Test, ListStage {
};

TEST_F(Lists, ShowEveryKindOfEntryAndReportChanges)
{
    // These locals play the part of the stored settings. The models read and write them through
    // the callbacks, so the test can change a setting behind the list's back and see when the list
    // notices.
    bool hasHints = false, isRed = true;
    int speed = 0, wins = 3;
    Add<DOVListViewEntryModelHeader>("Game");
    auto& hints = Add<DOVListViewEntryModelToggle>("Hints");
    hints.description = "Shows a good move after a while.";
    hints.getCheckBoxValue = [&] { return hasHints; };
    hints.setCheckBoxValue = [&](bool isOn) {
        hasHints = isOn;
        diary += isOn ? "on " : "off ";
    };
    auto& red = Add<DOVListViewEntryModelToggle>("Red");
    red.displayAsRadioButton = true;
    red.getCheckBoxValue = [&] { return isRed; };
    red.setCheckBoxValue = [&](bool isOn) { isRed = isOn; };
    auto& pace = Add<DOVListViewEntryModelToggleGroup>("Speed");
    pace.multiSelectionOptions = {"Slow", "Usual", "Fast"};
    pace.getSelection = [&] { return speed; };
    pace.setSelection = [&](int index) {
        speed = index;
        diary += "speed ";
    };
    Add<KESListViewEntryModelSpacer>("");
    Add<DOVListViewEntryModelHeader>("More").isCollapsible = false;
    Add<DOVListViewEntryModelStat>("Wins").stat = [&](const Culture&) { return std::to_string(wins); };
    auto& help = Add<DOVListViewEntryModelLink>("Help");
    help.onSelected = [&] { diary += "help "; };
    help.onLongPressed = [&] { diary += "long "; };
    Show();
    Do("all kinds", [&] { View("Help").AddBadgeToButton(ui.BadgePrefab(), 2); }, 0);
    EXPECT_THAT(FindPopupFaults(list->Object()), testing::IsEmpty());
    EXPECT_EQ(ShownText(list->Object(), "Done"), "Done");
    EXPECT_EQ(ShownText(Row("Help"), "Badge"), "2");

    // The row and its switch both toggle, which gives "on off". Red is a radio button that is
    // already on, so a tap leaves it on. The second tap on "Last" selects nothing new and reports
    // nothing. Holding Help for 48 frames gives "long", and the release adds no second "help".
    Tap(Row("Hints"));
    Tap(ShownPart(Row("Hints"), "Switch"));
    Tap(Row("Red"));
    Tap(ShownPart(Row("Speed"), "Last"));
    Tap(ShownPart(Row("Speed"), "Last"));
    Tap(Row("Help"));
    Press(MiddleOf(Row("Help")));
    Frames(48);
    Release(MiddleOf(Row("Help")));
    EXPECT_EQ(TakeDiary(), "on off speed help long ");
    EXPECT_EQ(speed, 2);
    EXPECT_TRUE(isRed && ShownPart(Row("Red"), "Radio").GetComponent<Toggle>()->IsOn());

    // The variables change without the setters, so the list has to fetch them in Refresh. The
    // renamed entry is still found as "Wins", because lookups go by ID and not by the name shown.
    hasHints = true, speed = 1, wins = 4;
    list->Refresh();
    list->UpdateEntrySettingName("Wins", "Victories");
    EXPECT_EQ(TakeDiary(), "") << "a refresh sets nothing";
    EXPECT_TRUE(ShownPart(Row("Hints"), "Switch").GetComponent<Toggle>()->IsOn());
    EXPECT_TRUE(ShownPart(Row("Speed"), "Middle").GetComponent<Toggle>()->IsOn());
    EXPECT_EQ(ShownText(Row("Wins"), "Name") + ShownText(Row("Wins"), "Value"), "Victories4");
}

TEST_F(Lists, FoldTheirSections)
{
    constexpr float HEADER_HEIGHT = 183, ROW_HEIGHT = 274;
    Add<DOVListViewEntryModelHeader>("Empty");
    Add<DOVListViewEntryModelHeader>("Folding").collapsibleStatusChanged = [this](bool isCollapsed) {
        diary += isCollapsed ? "folded " : "open ";
    };
    Add<DOVListViewEntryModelLink>("a");
    Add<DOVListViewEntryModelLink>("b");
    Add<DOVListViewEntryModelHeader>("Fixed").isCollapsible = false;
    Add<DOVListViewEntryModelLink>("c");
    Show();
    // Turns the content height back into a number of rows, after giving a fold 30 frames to
    // finish. With three headers and three links the height is 549 + 822 = 1371, and (1371 - 549)
    // / 274 = 3.
    const auto rowsShown = [&] {
        Frames(30);
        return (Height() - 3 * HEADER_HEIGHT) / ROW_HEIGHT;
    };
    EXPECT_EQ(rowsShown(), 3);
    // The fixed header ignores its tap. The second tap on "Folding" comes during the movement and
    // is ignored too, so a and b stay folded, just c is left, and the diary gets a single
    // "folded".
    Tap(Row("Fixed"));
    Tap(Row("Folding"));
    Tap(Row("Folding")); // while it moves
    EXPECT_EQ(rowsShown(), 1);
    list->ExpandAllHeaders();
    EXPECT_EQ(rowsShown(), 3);
    EXPECT_EQ(TakeDiary(), "folded open ");
    // No frames run before the height is read, so the row must go without an animation: 549 + 2 *
    // 274 = 1097.
    list->ToggleEntrySetting("a", false);
    EXPECT_EQ(Height(), 3 * HEADER_HEIGHT + 2 * ROW_HEIGHT) << "at once";

    list->ClearEntries();
    EXPECT_EQ(Scroller().content->Object().ChildCount(), 0u);
}

TEST_F(Lists, ScrollToAnEntryAndReportTheFirstScrollOfEachShowing)
{
    for (int i = 0; i < 40; ++i)
        Add<DOVListViewEntryModelLink>(std::to_string(i));
    Show();
    list->delOnFirstScrolled = [this] { diary += "scrolled "; };
    const Rect window = WorldRectOf(Scroller().Viewport());
    using enum DOVListViewElements::Align;
    // The index serves both as the place in `models` and as the row's ID, since the entries are
    // named by their numbers. The 20 frames let the short scroll end before the row is measured.
    const auto focus = [&](int index, DOVListViewElements::Align align) {
        list->DisplayedLayout().FocusOnEntry(*models[index], 0.1f, align);
        Frames(20);
        return WorldRectOf(*Row(std::to_string(index)).GetRectTransform());
    };
    focus(2, WithTop);
    EXPECT_EQ(TakeDiary(), "") << "it is in view";
    // World y grows upwards, so Min is the lower edge. Entry 20 lies below the view and Nearest
    // stops as soon as it touches the lower edge. From entry 25 at the top, entry 5 lies above, so
    // Nearest brings it to the upper edge. Three scrolls give one report.
    EXPECT_NEAR(focus(20, Nearest).Min().y, window.Min().y, 0.01f);
    EXPECT_NEAR(focus(25, WithTop).Max().y, window.Max().y, 0.01f);
    EXPECT_NEAR(focus(5, Nearest).Max().y, window.Max().y, 0.01f);
    EXPECT_EQ(TakeDiary(), "scrolled ");

    // Showing the list again arms the report anew, and the return to the top must not use it up.
    // The drag then counts as the first scroll of this showing.
    ui.DismissViewImmediately(*list);
    ui.ShowView(*list);
    Frames(60);
    EXPECT_EQ(TakeDiary(), "") << "it begins at the top again";
    Drag({270, 400}, {270, 700});
    EXPECT_EQ(TakeDiary(), "scrolled ");
}

TEST_F(Lists, SkipAnEntryWithoutATemplate)
{
    struct Unknown : DOVListViewEntryModelBase {
        // Names a type for which the list has no prefab, so that building this entry fails while
        // its neighbours are built.
        std::type_index viewType() const override { return typeid(Camera); }
    };
    Add<DOVListViewEntryModelHeader>("Section");
    Add<Unknown>("unknown");
    Add<DOVListViewEntryModelLink>("Link");
    ExpectError("Could not find prefab that matches type Camera.");
    Show();
    list->ForEachEntryModel([this](const auto& model) { diary += model.ID + " "; });
    EXPECT_EQ(diary, "Section Link ");
}

TEST(ListMenus, StackOnAPhoneAndTakeTurnsOnATablet)
{
    for (const Screen::Facts& screen : {LIST_PHONE, LIST_TABLET}) {
        ListStage stage(screen);
        // Waits for the views to settle before it asks which one is on top, so every use of `top`
        // also lets 60 frames pass.
        const auto top = [&]() -> SceneObject& {
            stage.Frames(60);
            return TopView();
        };
        stage.ui.ShowSettingsMenu();
        stage.Tap(ShownPart(top(), "Link"));
        EXPECT_EQ(ShownText(top(), "Title"), "Statistics");
        EXPECT_EQ(stage.ui.DisplayedViews().size(), screen.isTablet ? 1u : 2u);
        stage.Do("statistics", [&] { EXPECT_THAT(FindPopupFaults(top()), testing::IsEmpty()); }, 0);

        // The answer that keeps the wins has to come first. After "Button1" has set them to 0, a 7
        // could no longer be seen.
        for (const auto& [answer, wins] : {std::pair("Button2", "7"), std::pair("Button1", "0")}) {
            stage.Tap(ShownPart(top(), "Reset"));
            stage.Tap(ShownPart(top(), answer));
            EXPECT_EQ(ShownText(top(), "Value"), wins);
        }
        stage.ui.OnAndroidBackButtonPressed();
        EXPECT_EQ(ShownText(top(), "Title"), "Settings");
        stage.Tap(screen.isTablet ? Vector2{10, 10} : stage.MiddleOf(ShownPart(top(), "Done")));
        stage.Frames(60);
        EXPECT_FALSE(stage.ui.IsViewDisplayed());
    }
}

} // namespace

} // namespace vorpex
