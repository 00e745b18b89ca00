/*
 * Shows and dismisses views through the UI manager and checks what they are told, in what order,
 * and what is visible meanwhile. A TestView writes its events to one shared diary; with motion
 * parameters it slides in and out over several frames, without them it comes and goes within the
 * call. Its callbacks can call the manager again, and most of the harder tests are about such
 * nested calls. The random test mixes all of this and checks that every view is still told "will
 * show", "shown", "will go" and "gone" in turn.
 */
#include "core/tween/ValueTweeners.h"
#include "core/ui/KESPopup.h"
#include "platform/base/Log.h"
#include "support/ViewStage.h"

#include <gtest/gtest.h>

#include <array>
#include <map>
#include <random>
#include <sstream>

namespace vorpex
{
namespace
{

// Shared by all views and tests, so each test has to empty it before it begins.
std::string diary;

std::string TakeDiary()
{
    return std::exchange(diary, {});
}

/// A view that writes down what it is told. Its letter is its object's name.
class TestView : public Component, public KESIDimmableView, public KESIFullScreenCover
{
public:
    std::shared_ptr<KESPresentationParams> motion;
    bool isCover = false;
    // Destroys the object as the last step of ViewWasDismissed, while the manager is still at work
    // on the view.
    bool destroysItself = false;
    // Called even when a test has not set it, in which case nothing happens.
    Listener<> whenShown;
    Listener<> whenWillBeDismissed;

    void ViewWillBeShown() override { Write("will show"); }
    void ViewWasShown() override
    {
        Write("shown");
        whenShown();
    }
    void ViewWillBeDismissed() override
    {
        Write("will go");
        whenWillBeDismissed();
    }
    void ViewWasDismissed() override
    {
        Write("gone");
        if (destroysItself)
            Object().Destroy();
    }
    bool HandleBackButtonPressed() override
    {
        Write("back");
        return true;
    }
    std::shared_ptr<KESPresentationParams> GetPresentationParams() override { return motion; }
    Transform* GetPresentationTarget() override { return nullptr; }
    bool onlyDimTablet() override { return false; }
    bool clickingDimmerDismissesView() override { return true; }
    // Only writes the event down. The view stays until the test dismisses it.
    void ViewDismissedByClickingDimmer() override { Write("dimmer"); }
    bool ShouldDoSafeAreaDim() override { return false; }
    bool IsCovering() override { return isCover; }

private:
    void Write(const std::string& event) { diary += Object().Name() + " " + event + ", "; }
};

struct ViewStack : testing::Test, ViewStage<Stage> {
    ViewStack() { TakeDiary(); }

    enum class Moves { Yes, No };
    // The object is switched off before the component is added, so the view first becomes active
    // when it is shown.
    TestView& Make(const char* letter, Moves moves = Moves::No)
    {
        SceneObject& object = SceneObject::Create(letter, &canvas->Object(), SceneObject::Space::Interface);
        object.SetActive(false);
        TestView& view = object.AddComponent<TestView>();
        if (moves == Moves::Yes)
            view.motion = std::make_shared<KESPresentationParams>(); // up from below in 0.2 s, and back
        return view;
    }
};

TEST_F(ViewStack, TellsViewsWhatHappensInOrder)
{
    TestView& a = Make("a");
    ui.ShowView(a, {.onViewTweenComplete = [] { diary += "done, "; }});
    EXPECT_EQ(TakeDiary(), "a will show, a shown, done, ");
    // A second request for a displayed view is dropped as a whole, without any event.
    ui.ShowView(a);
    EXPECT_EQ(TakeDiary(), "") << "it is displayed already";
    EXPECT_TRUE(ui.DismissView(a, {.onViewTweenComplete = [] { diary += "done, "; }}));
    EXPECT_EQ(TakeDiary(), "a will go, a gone, done, ");
    // The result tells whether there was something to dismiss.
    EXPECT_FALSE(ui.DismissView(a));
    EXPECT_FALSE(a.Object().IsSwitchedOn());
}

TEST_F(ViewStack, AnimatesOneComingViewAtATime)
{
    TestView& a = Make("a", Moves::Yes);
    TestView& b = Make("b", Moves::Yes);
    const auto height = [](TestView& view) { return view.GetTransform().LocalPosition().y; };
    const float below = ui.GetCanvasPosition(KESAnchor::Bottom, Vector2{100, 100} / 1.5f).y;

    ui.ShowView(a);
    EXPECT_FLOAT_EQ(height(a), below);
    Frames(8);
    EXPECT_GT(height(a), below);
    EXPECT_LT(height(a), 0);
    // Showing b ends the animation of a first: a jumps to height 0 and hears "shown" before b
    // hears "will show".
    ui.ShowView(b);
    EXPECT_EQ(TakeDiary(), "a will show, a shown, b will show, ");
    EXPECT_EQ(height(a), 0) << "the first one jumped to its place";

    Frames(8);
    const float halfWay = height(b);
    // Dismissed on its way in, b is still told "shown" before "will go", so a view never misses a
    // step of its cycle.
    EXPECT_TRUE(ui.DismissView(b));
    EXPECT_EQ(TakeDiary(), "b shown, b will go, ");
    EXPECT_EQ(height(b), halfWay) << "it turns back where it is";
    EXPECT_TRUE(ui.IsViewAnimating());
    // The back button is refused while something moves; after the animation it reaches a, the view
    // that is left on top.
    EXPECT_FALSE(ui.OnAndroidBackButtonPressed());
    EXPECT_FALSE(ui.DismissView(b)) << "it is leaving";
    // Has no effect on a view that is leaving: after 20 frames b is gone and stands below the
    // screen again.
    ui.ShowView(b);
    Frames(20);
    EXPECT_EQ(TakeDiary(), "b gone, ");
    EXPECT_NEAR(height(b), below, 0.1f);
    EXPECT_TRUE(ui.OnAndroidBackButtonPressed());
    EXPECT_EQ(TakeDiary(), "a back, ");
}

TEST_F(ViewStack, HidesWhatACoveringViewCovers)
{
    TestView& a = Make("a");
    TestView& cover = Make("c", Moves::Yes);
    TestView& top = Make("t");
    cover.isCover = true;
    ui.ShowView(a);
    ui.ShowView(cover);
    EXPECT_TRUE(a.Object().IsSwitchedOn()) << "as long as the cover is on its way";
    Frames(20);
    EXPECT_FALSE(a.Object().IsSwitchedOn());
    // A view above the cover that doesn't cover anything itself must not bring a back.
    ui.ShowView(top);
    EXPECT_FALSE(a.Object().IsSwitchedOn());
    // The cover is taken out from beneath the top view. It still has to slide away, so what lies
    // behind it must already be there.
    ui.DismissView(cover);
    EXPECT_TRUE(a.Object().IsSwitchedOn()) << "as soon as the cover leaves";
}

TEST_F(ViewStack, ReportsWhenViewsBlockTheGame)
{
    // Blocking is a matter of the whole stack: it is reported for the first view that comes and
    // the last one that goes, not for b in between.
    ui.onViewBlocked += Listener<>([] { diary += "blocked, "; });
    ui.onViewUnblocked += Listener<>([] { diary += "unblocked, "; });
    ui.OnViewDismissed += Listener<>([] { diary += "dismissed, "; });
    TestView& a = Make("a");
    TestView& b = Make("b");
    ui.ShowView(a);
    ui.ShowView(b);
    EXPECT_EQ(TakeDiary(), "a will show, a shown, blocked, b will show, b shown, ");
    // Without this option a view can be dismissed from anywhere in the stack; with it a is refused
    // because b lies above it.
    EXPECT_FALSE(ui.DismissView(a, {.ignoreViewState = false})) << "only the top one";
    ui.DismissView(b);
    ui.DismissView(a);
    EXPECT_EQ(TakeDiary(), "b will go, b gone, dismissed, a will go, a gone, unblocked, dismissed, ");

    ui.ShowView(a);
    TakeDiary();
    a.Object().Destroy();
    Frames(2);
    // A destroyed view is not told anything and doesn't count as dismissed, yet the block must be
    // lifted.
    EXPECT_EQ(TakeDiary(), "unblocked, ") << "a destroyed view doesn't block for ever";
    EXPECT_FALSE(ui.IsViewDisplayed());
}

TEST_F(ViewStack, SurvivesViewsThatChangeItWhileTheyAreTold)
{
    TestView& a = Make("a", Moves::Yes);
    TestView& b = Make("b", Moves::Yes);
    a.destroysItself = b.destroysItself = true;
    ui.ShowView(a);
    ui.ShowView(b);
    // Dismisses a from within b's "will go", before b's own way out is done. Thus a is gone first,
    // and both then destroy their objects.
    b.whenWillBeDismissed = [&] { ui.DismissView(a); };
    TakeDiary();
    ui.DismissView(b);
    Frames(30);
    EXPECT_EQ(TakeDiary(), "b shown, b will go, a will go, a gone, b gone, ");

    TestView& c = Make("c");
    TestView& d = Make("d");
    c.destroysItself = true;
    ui.ShowView(c);
    ui.ShowView(d);
    TakeDiary();
    // Goes from the oldest view to the newest. As c destroys itself on the way, the loop must not
    // depend on it afterwards.
    ui.DismissAllViewsImmediately();
    EXPECT_EQ(TakeDiary(), "c will go, c gone, d will go, d gone, ");
    EXPECT_FALSE(ui.IsViewDisplayed());
}

TEST_F(ViewStack, TellsViewsOnceThoughTheyActWhenTheirAnimationIsCutShort)
{
    TestView& a = Make("a", Moves::Yes);
    TestView& b = Make("b", Moves::Yes);
    a.whenShown = [&] { ui.DismissView(a); };
    ui.ShowView(a);
    // The dismissal cuts the way in short, which tells a "shown", and a asks for its own dismissal
    // from there. The outer call then finds it already leaving and must not send "will go" again,
    // but still reports success.
    EXPECT_TRUE(ui.DismissView(a));
    Frames(30);
    EXPECT_EQ(TakeDiary(), "a will show, a shown, a will go, a gone, ");

    a.whenShown = [&] { ui.ShowView(b); };
    ui.ShowView(a);
    // The same with showing: ending a's animation makes a show b, the very view that the outer
    // call is about to show. It must enter the stack once.
    ui.ShowView(b);
    Frames(30);
    EXPECT_EQ(TakeDiary(), "a will show, a shown, b will show, b shown, ");
    EXPECT_EQ(ui.DisplayedViews().size(), 2u);
}

TEST_F(ViewStack, KeepsTheDimmerBelowTheNewestView)
{
    KESBackgroundDimmerShared& dimmer = AddDimmer();
    // Lists the visible children of the canvas in their order, where later ones lie above earlier
    // ones.
    const auto order = [&] {
        std::string names;
        for (const auto& child : canvas->Object().Children())
            if (child->IsSwitchedOn())
                names += child->Name() + " ";
        return names;
    };
    TestView& a = Make("a");
    TestView& b = Make("b");
    ui.ShowView(a);
    EXPECT_EQ(order(), "Toasts SharedDimmer a ");
    EXPECT_FALSE(dimmer.isVisible()) << "it fades in";
    Frames(30);
    EXPECT_TRUE(dimmer.isVisible());
    ui.ShowView(b);
    // The dimmer moves up between a and b, so a is dimmed as well. When b goes it moves down again
    // and stays visible, without fading anew.
    EXPECT_EQ(order(), "Toasts a SharedDimmer b ");

    TakeDiary();
    // A point in the corner, outside the views, so the dimmer receives the tap. Only the newest
    // view is told.
    Tap(Vector2{5, 5});
    EXPECT_EQ(TakeDiary(), "b dimmer, ");
    ui.DismissView(b);
    EXPECT_EQ(order(), "Toasts SharedDimmer a ");
    EXPECT_TRUE(dimmer.isVisible());
    ui.DismissView(a);
    Frames(30);
    EXPECT_FALSE(dimmer.isVisible());
}

TEST_F(ViewStack, ForgetsDestroyedViewsBeforeAnythingElse)
{
    KESBackgroundDimmerShared& dimmer = AddDimmer();
    TestView& a = Make("a");
    TestView& b = Make("b");
    ui.ShowView(b);
    ui.ShowView(a);
    Frames(30);
    a.Object().Destroy();
    // No frame has passed since a was destroyed, so the manager has to notice that by itself
    // before it decides what is left. If a still counted, the dimmer would stay for it.
    EXPECT_TRUE(ui.DismissView(b)); // in the same frame
    Frames(30);
    EXPECT_FALSE(dimmer.isVisible());
    EXPECT_FALSE(ui.IsViewDisplayed());
}

TEST_F(ViewStack, KnowsOfAnimationsThatBeginWhileOthersAreCutShort)
{
    TestView& a = Make("a", Moves::Yes);
    TestView& b = Make("b", Moves::Yes);
    ui.ShowView(a);
    ui.ShowView(b);
    Frames(30);
    // The completion of b's way out starts that of a. FinishCurrOutTweener calls it while it is
    // clearing up after b, so it must not mark the manager as idle afterwards.
    ui.DismissView(b, {.onViewTweenComplete = Listener<>([&] { ui.DismissView(a); })});
    ui.FinishCurrOutTweener();
    EXPECT_TRUE(ui.IsViewAnimating()) << "the other one is leaving now";
    Frames(30);
    EXPECT_FALSE(ui.IsViewAnimating());
}

/// Views that show, dismiss and destroy each other at random, most of all while they are told something.
struct RandomViews : ViewStage<Stage> {
    // The sequence of numbers for a seed is fixed by the C++ standard, so a seed that fails can be
    // run again.
    std::mt19937 random;
    std::array<Ref<TestView>, 4> views;
    int made = 0;
    bool isQuiet = false; // views keep still when they are told something

    explicit RandomViews(int seed) : random(static_cast<unsigned>(seed)) { AddDimmer(); }

    // Gives 0 to count - 1, so count must be above 0. A plain remainder is used because the
    // results of the standard distributions differ between libraries.
    int Below(int count) { return static_cast<int>(random() % static_cast<unsigned>(count)); }
    TestView& Any()
    {
        // One of four places. A place whose view was destroyed gets a new one with the next number
        // as its name, so names in the diary are never used twice.
        Ref<TestView>& view = views[Below(4)];
        if (view)
            return *view;
        SceneObject& object =
            SceneObject::Create(std::to_string(++made), &canvas->Object(), SceneObject::Space::Interface);
        object.SetActive(false);
        view = object.AddComponent<TestView>();
        if (Below(3) > 0)
            view->motion = std::make_shared<KESPresentationParams>();
        view->isCover = Below(3) == 0;
        view->destroysItself = Below(2) == 0;
        view->whenShown = view->whenWillBeDismissed = [this] {
            // An action taken inside a callback can call further callbacks; isQuiet keeps those
            // still and so limits the nesting to one level.
            if (isQuiet || Below(2) == 0)
                return;
            isQuiet = true;
            Act();
            isQuiet = false;
        };
        return *view;
    }
    void Act()
    {
        // Out of 20 draws 10 show a view, 7 dismiss one, and one each destroys a view, cuts an
        // animation short or lets frames pass. Showing is the most frequent so that the stack
        // doesn't run empty.
        const int action = Below(20);
        if (action < 10)
            ui.ShowView(Any());
        else if (action < 17)
            ui.DismissView(Any(), {.addTweenIfMissing = Below(4) > 0});
        else if (action == 17)
            Any().Object().Destroy();
        else if (action == 18)
            ui.FinishCurrOutTweener();
        else
            Frames(isQuiet ? 0 : Below(20));
    }
};

TEST(ViewStackAtRandom, TellsEachViewInOrder)
{
    const std::array<std::string, 4> order = {"will show", "shown", "will go", "gone"};
    // Stops at the first seed with a failure, to keep its report readable.
    for (int seed = 0; seed < 100 && !testing::Test::HasFailure(); ++seed) {
        SCOPED_TRACE(seed);
        TakeDiary();
        const LogCapture log;
        RandomViews stage(seed);
        for (int i = 0; i < 60; ++i)
            stage.Act();
        // From here on views no longer act when they are told something; otherwise they could show
        // new ones while the stack is being emptied. The second wait gives the dimmer time to fade
        // out.
        stage.isQuiet = true;
        stage.Frames(30);
        stage.ui.DismissAllViewsImmediately();
        stage.Frames(30);
        EXPECT_FALSE(stage.ui.IsViewDisplayed());
        EXPECT_FALSE(stage.ui.IsViewAnimating());
        EXPECT_FALSE(stage.ui.sharedBackgroundDimmer->isVisible());
        EXPECT_FALSE(log.Contains("error: ")) << log.Text();

        // Counts the events of each view by name. The remainder by 4 lets a view that is shown
        // again start over, and a view that was destroyed may stop anywhere in the cycle.
        std::map<std::string, std::size_t> told;
        std::istringstream events(diary);
        // An entry such as "12 will show," is a name up to the blank and an event up to the comma.
        for (std::string name, event; events >> name && std::getline(events >> std::ws, event, ',');)
            EXPECT_EQ(event, order[told[name]++ % 4]) << "for view " << name << " in " << diary;
    }
}

TEST(ViewStackLayouts, FollowTheScreen)
{
    // The shorter side of the canvas is always 2048: 1440 by 2880 becomes 2048 by 4096, and 1000
    // by 1340 becomes 2048 by 2744.32. The drag threshold is a sixteenth of the dots per inch
    // without its fraction, so 40 gives 2. The last screen has a ratio of 1.34, just beyond 4:3,
    // and already counts as SixteenNine although it is a tablet.
    const struct {
        Screen::Facts facts;
        const char* name;
        KESLayout::LayoutAspectRatios aspectRatio;
        Vector2 canvas;
        int dragThreshold;
    } examples[] = {
        {{.width = 1440, .height = 2880, .dotsPerInch = 480},
         "phonePortrait",
         KESLayout::LayoutAspectRatios::SixteenNine,
         {2048, 4096},
         30},
        {{.width = 2048, .height = 1536, .dotsPerInch = 40, .isTablet = true},
         "padLandscape",
         KESLayout::LayoutAspectRatios::FourThree,
         {2730.6667f, 2048},
         2},
        {{.width = 1000, .height = 1340, .dotsPerInch = 240, .isTablet = true},
         "padPortrait",
         KESLayout::LayoutAspectRatios::SixteenNine,
         {2048, 2744.32f},
         15},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.name);
        // The layout is static and outlives a stage, so each example builds its own stage to have
        // it worked out anew for its screen.
        ViewStage<Stage> stage(example.facts);
        const KESUIManager& ui = stage.ui;
        EXPECT_EQ(stage.ui.GetCurrentDeviceAndOrientationString(), example.name);
        EXPECT_EQ(KESUIManager::currentLayout.aspectRatio, example.aspectRatio);
        EXPECT_NEAR(ui.GetCanvasSize().x, example.canvas.x, 0.01);
        EXPECT_NEAR(ui.GetCanvasSize().y, example.canvas.y, 0.01);
        EXPECT_EQ(stage.events->dragThreshold, example.dragThreshold);
    }
}

} // namespace
} // namespace vorpex
