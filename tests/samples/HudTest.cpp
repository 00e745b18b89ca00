// Toolbar, play menu and hints.
#include "core/localization/LocKeys.h"
#include "core/ui/widgets/Buttons.h"
#include "framework/lists/DOVListViewController.h"
#include "framework/ui/playmenu/DOVPlayMenuController.h"
#include "framework/ui/toolbar/DOVToolbarController.h"
#include "platform/ui/Image.h"
#include "platform/ui/ScreenPoints.h"
#include "samples/SampleStage.h"
#include "samples/features/SampleHints.h"
#include "support/ExpectedErrors.h"

namespace vorpex
{
namespace
{

using Slot = DOVToolbarButtonSlot;

struct SampleHud : testing::Test {
    // Must stay the first member, as the references below are taken from the running game. They
    // are bound once, so the test that restarts the game looks its buttons up anew through
    // game.Interface().
    SampleStage game{"sample hud"};
    SampleUIManager& ui = game.ui();
    DOVToolbarController& toolbar = *ui.Toolbar();
    DOVPlayMenuController& menu = *ui.PlayMenu();
    SampleHintManager& hints = game.FeatureOf<SampleHints>().hints;

    // Takes the toolbar as a parameter because one test measures a second toolbar of its own.
    Rect BarOnScreen(const DOVToolbarController& of) const
    {
        return ScreenRectOf(of.DisplayedLayout().Container(), *ui.GetUiCamera());
    }
    KESTMPButton& ButtonAt(Slot slot) const { return *toolbar.DisplayedLayout().GetToolbarButton(slot); }
    bool FlashesWithinACycle(Slot slot)
    {
        // A single frame could fall into the dark part of a flash, so 16 samples over 1.6 seconds
        // are taken and the brightest counts. A graphic without a material adds nothing and counts
        // as dark.
        float brightest = 0;
        for (int frame = 0; frame < 16; ++frame) {
            game.Pass(0.1f);
            if (const auto& material = ButtonAt(slot).targetGraphic->GetMaterial())
                brightest = std::max(brightest, material->GetColor("_ColorAdd", Color::Clear()).r);
        }
        return brightest > 0;
    }
};

TEST_F(SampleHud, ToolbarStandsAboveTheUnsafeMarginAndSlidesOutOfSight)
{
    EXPECT_GT(BarOnScreen(toolbar).y, SampleStage::PHONE.insetBottom);
    // Measured while the bar still stands, so that the same point can be probed again once the bar
    // has left.
    const Vector2 middle = BarOnScreen(toolbar).Center();
    EXPECT_TRUE(ui.IsScreenPointBlockedByUI(middle));

    int calls = 0;
    ui.SetToolbarShowing(true, [&] { ++calls; });
    ui.SetToolbarShowing(false, [&] { ++calls; });
    game.Pass(0.4f);
    // The second request comes before a frame has passed. Of the two callbacks just one may run.
    EXPECT_EQ(calls, 1);
    // The bar's upper edge lies on the lower edge of the screen, so no part of it is left in
    // sight.
    EXPECT_NEAR(BarOnScreen(toolbar).Max().y, 0, 0.5f);
    EXPECT_FALSE(ButtonAt(Slot::Center).IsActive());
    EXPECT_FALSE(ui.IsScreenPointBlockedByUI(middle));
}

TEST_F(SampleHud, AHudThatIsShownWhileItLeavesTurnsBackAndWorks)
{
    const float height = BarOnScreen(toolbar).y;
    ui.SetHUDVisible(false);
    game.Pass(0.1f);
    const float turningPoint = BarOnScreen(toolbar).y;
    // Without this the test would prove nothing, since a bar that hasn't moved yet can't turn
    // back.
    ASSERT_LT(turningPoint, height);
    ui.SetHUDVisible(true);
    // No time has passed since the call, so the bar must go on from where it is and not jump to
    // either end.
    EXPECT_FLOAT_EQ(BarOnScreen(toolbar).y, turningPoint);
    game.Pass(0.5f);
    EXPECT_FLOAT_EQ(BarOnScreen(toolbar).y, height);
    game.TapOn("Center");
    EXPECT_TRUE(ui.IsViewDisplayed(menu));
}

TEST_F(SampleHud, TheOtherHandMirrorsTheToolbarAlsoAfterARestart)
{
    const auto placeOf = [&](const char* button) {
        return game.MiddleOf(ShownPart(game.Interface(), button)).x;
    };
    const float left = placeOf("FarLeft");
    const float middle = placeOf("Center");
    game.TapOn("FarLeft");
    game.UntilShown<DOVListViewController>();
    game.TapOnText("Right-handed");
    // Closes the settings, so that the toolbar is free to be measured.
    game.UntilNextDeal();
    // A mirrored button is as far from the right edge as it was from the left. The one in the
    // middle mirrors onto itself and must not move.
    EXPECT_NEAR(placeOf("FarLeft"), SampleStage::PHONE.width - left, 0.5f);
    EXPECT_EQ(placeOf("Center"), middle);
    game.Restart();
    EXPECT_NEAR(placeOf("FarLeft"), SampleStage::PHONE.width - left, 0.5f);
}

TEST_F(SampleHud, ASideToolbarChangesSides)
{
    auto& side = *ui.InstantiateMultiLayoutUI<DOVToolbarController>(
        AssetLibrary::Shared().Load<Template>("ui/hud/SideToolbar"));
    // The side toolbar starts on the right, so its gap to the right edge is the margin to expect
    // on either side.
    const float margin = SampleStage::PHONE.width - BarOnScreen(side).Max().x;
    side.HandleHandednessChanged(KESHandedness::Left);
    EXPECT_NEAR(BarOnScreen(side).x, margin, 0.5f);
    side.HandleHandednessChanged(KESHandedness::Right);
    EXPECT_NEAR(BarOnScreen(side).Max().x, SampleStage::PHONE.width - margin, 0.5f);
}

TEST(SampleHudOnATurnedScreen, StandsInItsPlaceThoughItWasSliding)
{
    for (const Screen::Facts& screen : {SampleStage::PHONE, SampleStage::TABLET}) {
        SampleStage game("hud turned", screen);
        const auto places = [&] {
            std::vector<Vector2> found;
            for (const char* part : {"Stats", "Left", "Center", "Event"})
                found.push_back(game.MiddleOf(ShownPart(game.Interface(), part)));
            return found;
        };
        const auto turn = [&] {
            Screen::Resize(Screen::Height(), Screen::Width());
            game.Pass(1);
        };
        // Two turns visit both orientations and end in the first one, so each width has its
        // resting places before the sliding begins.
        std::map<int, std::vector<Vector2>> atRest; // by the screen's width
        for (int turns = 0; turns < 2; ++turns) {
            atRest[Screen::Width()] = places();
            turn();
        }
        // With W and H as the two widths, the rounds are turned from W, H, H and W. So coming and
        // leaving are each tried once from either width, thanks to the extra turn at the end of a
        // leaving round.
        for (const bool isShown : {true, false, true, false}) {
            SCOPED_TRACE(
                Format("{0}, turned from {1} pixels", isShown ? "comes" : "leaves", Screen::Width()));
            game.ui().SetHUDVisible(!isShown);
            game.Pass(1);
            game.ui().SetHUDVisible(isShown);
            // Long enough for the slide to begin and too short for it to end, so the turn catches
            // the HUD on its way.
            game.Pass(0.1f);
            turn();
            // A HUD that has left can't be measured. It is brought back to see whether the
            // interrupted slide has spoilt its resting place.
            if (!isShown) {
                game.ui().SetHUDVisible(true);
                game.Pass(1);
            }
            const std::vector<Vector2> now = places();
            for (std::size_t i = 0; i < now.size(); ++i)
                EXPECT_LT(Distance(now[i], atRest[Screen::Width()][i]), 1) << i;
            if (!isShown)
                turn();
        }
    }
}

TEST(SampleListsOnATablet, AQuickDoneLeadsBackToTheSettings)
{
    SampleStage game("lists", SampleStage::TABLET);
    SampleUIManager& ui = game.ui();
    const auto title = [&] {
        const auto* list = dynamic_cast<DOVListViewController*>(ui.GetTopDisplayedView());
        // The fallback makes a missing list fail as a readable mismatch instead of a null access.
        return list ? ShownText(list->Object(), "Title") : "no list";
    };
    // The names serve as the expected titles too.
    const std::pair<const char*, std::function<void()>> lists[] = {
        {"Statistics", [&] { ui.ShowStatisticsMenu(); }},
        {"Legal", [&] { ui.ShowLegalSettings(); }},
    };
    for (const auto& [name, open] : lists) {
        ui.ShowSettingsMenu();
        game.UntilViewsRest();
        // After 0.1 seconds the views are still moving, so each round opens and closes a list in
        // the middle of the previous change.
        for (int hastyTaps = 0; hastyTaps < 3; ++hastyTaps) {
            open();
            game.Pass(0.1f);
            EXPECT_EQ(title(), name);
            Ref(ui.GetShowingUI<DOVListViewController>())->delOnDoneButtonPressed();
            game.Pass(0.1f);
            EXPECT_EQ(title(), "Settings");
        }
        game.UntilViewsRest();
        const SceneObject& settings = ui.GetShowingUI<DOVListViewController>()->Object();
        // A fade that was cut short must not leave the settings half transparent.
        EXPECT_EQ(CanvasGroup::AlphaAt(ShownPart(settings, "Title")), 1);
        // Gives the next list a start without leftovers.
        ui.DismissAllViewsImmediately();
    }
}

TEST_F(SampleHud, ADisabledButtonFlashesOnceItIsEnabled)
{
    toolbar.SetButtonInteractable(Slot::Center, false);
    toolbar.SetButtonFlashing(Slot::Center, true);
    // The request to flash is kept while the button is disabled and takes effect on enabling,
    // without a second call.
    EXPECT_FALSE(FlashesWithinACycle(Slot::Center));
    toolbar.SetAllButtonsInteractable(true);
    EXPECT_TRUE(FlashesWithinACycle(Slot::Center));
    toolbar.SetButtonFlashing(Slot::Center, false);
    EXPECT_FALSE(FlashesWithinACycle(Slot::Center));
}

TEST_F(SampleHud, ThePlayMenuDealsOrIsCancelled)
{
    // Makes one move, so that a deal that goes on (1 move) can be told from a fresh one (0 moves).
    game.TapOn("Score");
    const std::function<void()> waysToCancel[] = {[&] { game.TapOn("CloseButton"); },
                                                  [&] { game.Tap({270, 60}); }};
    for (const auto& cancel : waysToCancel) {
        game.TapOn("Center");
        game.UntilViewsRest();
        ASSERT_TRUE(ui.IsViewDisplayed(menu));
        cancel();
        game.UntilViewsRest();
        EXPECT_FALSE(ui.IsViewDisplayed());
        EXPECT_EQ(game.deal().moves(), 1);
    }
    game.TapOn("Center");
    game.UntilViewsRest();
    game.TapOnText("New game");
    // Nothing is waited for here: the new deal must be there, and the menu gone, as soon as the
    // tap is done.
    EXPECT_EQ(game.deal().moves(), 0);
    EXPECT_FALSE(ui.IsViewDisplayed(menu));
}

TEST_F(SampleHud, ThePlayMenusButtonsJoinToOneCardAndAreReused)
{
    using enum SimpleButtonType;
    // The shapes are the expected result; the menu is told just how many buttons it gets. The row
    // shrinks from 5 to 1 and grows to 3, and the last example repeats the count.
    const std::vector<SimpleButtonType> examples[] = {
        {Top, Middle, Middle, Middle, Bottom}, {Single}, {Top, Middle, Bottom}, {Top, Middle, Bottom}};
    int pressed = -1;
    for (const auto& shapes : examples) {
        std::vector<DOVPlayButtonConfig> configs;
        // Ids equal positions here, which the taps at the end rely on.
        for (int id = 0; id < std::ssize(shapes); ++id)
            configs.push_back({id, LocKey::DOV_REPLAY, AssetLibrary::Shared().Load<Sprite>("hud/icon_replay"),
                               [&, id] { pressed = id; }});
        menu.ConfigureWithButtons(configs);
        ui.ShowView(menu);
        game.UntilViewsRest();

        std::vector<SimpleButtonType> shown;
        for (const auto* button : menu.Object().GetComponentsInChildren<DOVSimplePlayMenuButton>()) {
            shown.push_back(button->simpleButtonType());
            // The bottom shape is drawn as a graphic turned upside down, hence the negative scale.
            // The icon on it has to stay upright.
            EXPECT_EQ(button->targetGraphic->GetTransform().WorldScale().y < 0, shown.back() == Bottom);
            EXPECT_GT(button->buttonIcon->GetTransform().WorldScale().y, 0);
        }
        EXPECT_EQ(shown, shapes);
    }
    // Inactive buttons are counted too. The examples ask for 5 + 1 + 3 + 3 = 12 buttons, but 5
    // objects serve them all.
    EXPECT_EQ(
        menu.Object().GetComponentsInChildren<DOVSimplePlayMenuButton>(SceneObject::Inactive::Include).size(),
        5u);

    menu.SetButtonInteractability(false, {0});
    game.Do("three buttons", [&] { game.Tap(menu.DisplayedLayout().GetButton(2)->Object()); });
    // The button with id 0 is disabled, so pressed must keep the 2 from the tap before.
    game.Tap(menu.DisplayedLayout().GetButton(0)->Object());
    EXPECT_EQ(pressed, 2);
    // The error has to be announced before the call that raises it. The ids in use are 0 to 2.
    ExpectError("does not exist. ID is:9");
    menu.SetButtonVisibility(false, {9});
}

TEST_F(SampleHud, HintsFollowEachOtherAndASecondRequestIsIgnored)
{
    game.TapOn("MidRight");
    game.Pass(0.3f);
    EXPECT_TRUE(game.ShowsText("Try “Score”!"));
    game.TapOn("MidRight");
    // The second tap comes while hints are showing and must not count as a request.
    EXPECT_EQ(hints.numTimesHintsRequested, 1);
    // The second hint follows by itself, without another tap.
    game.Until([&] { return game.ShowsText("Try “Win”!"); }, 2);
    game.Until([&] { return !hints.ShowingHints(); }, 2);
    EXPECT_FALSE(game.ShowsText("Try “Win”!"));
}

TEST_F(SampleHud, AScheduledCancelTakesTwoFramesAndYieldsToARequest)
{
    hints.ScheduleCancelHints();
    game.Frames();
    // The request comes one frame after the cancel was scheduled and must call it off, or the
    // hints would be gone within the next 3 frames.
    hints.PerformHints();
    game.Frames(3);
    EXPECT_TRUE(hints.ShowingHints());
    hints.ScheduleCancelHints();
    game.Frames();
    EXPECT_TRUE(hints.ShowingHints());
    game.Frames();
    EXPECT_FALSE(hints.ShowingHints());
}

TEST_F(SampleHud, AnAutomaticHintWaitsForARestAndStaysUntilTheNextMove)
{
    hints.areAutoHintsEnabled = true;
    for (int move = 0; move < 2; ++move) {
        game.TapOn("Score");
        game.Pass(7);
        // The second round ends 14 seconds after the first move without a hint, yet 13 seconds
        // after the second move there is one. So a move has to start the wait afresh.
        EXPECT_FALSE(hints.ShowingHints());
    }
    game.Pass(6);
    EXPECT_TRUE(game.ShowsText("Try “Score”!"));
    game.TapOn("Score");
    EXPECT_FALSE(game.ShowsText("Try “Score”!"));
}

} // namespace
} // namespace vorpex
