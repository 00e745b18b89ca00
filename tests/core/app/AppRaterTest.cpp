/*
 * Drives KESAppRater against a fake store and a fake in-game box, which both write what they are
 * asked into one shared string, so a test can compare the whole order of events. The fixture puts
 * the fake store among the shared services while a test runs and builds raters that know the fake
 * box. Time is set by hand, either on the clock or as a date given to Show. Store answers arrive
 * when the main thread's posted work is run, which lets a test act between a request and its
 * answer.
 */
#include "core/app/KESAppRater.h"

#include "core/save/KESDictionaryStorage.h"
#include "platform/device/MainThread.h"
#include "platform/services/Services.h"
#include "support/AdParams.h"
#include "support/ExpectedErrors.h"
#include "support/Restored.h"
#include "support/TemporaryDataFolder.h"
#include "support/ViewStage.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

struct RatingStore : StoreReviewService {
    explicit RatingStore(std::string& argStory) : story(argStory) {}
    bool IsAvailable() const override { return isAvailable; }
    void Prepare(Listener<Result> onPrepared) override
    {
        story += "prepare ";
        AnswerLater(onPrepared, preparation);
    }
    // One launch gets two answers, so a rater that acted on both would open its own box twice
    // after a failure; the "no launch" example allows a single box.
    void Launch(Listener<Result> onClosed) override
    {
        story += "launch ";
        AnswerLater(onClosed, launch);
        AnswerLater(onClosed, launch); // as some real libraries do
    }

    std::string& story;
    bool isAvailable = false;
    Result preparation = Result::Done;
    Result launch = Result::Done;
};

struct RatingBox : KESIAppRaterUIProvider {
    explicit RatingBox(std::string& argStory) : story(argStory) {}
    // Answers before returning, so the rater hears of the dismissal while it is still inside its
    // call to the box.
    void ShowInGameAppRaterPrompt(OnDismissed onDismissed) override
    {
        story += "box ";
        onDismissed(false, declinesForGood);
    }

    std::string& story;
    bool declinesForGood = false;
};

struct AppRater : testing::Test, ChangeableDevice {
    // Runs after the members are set up, so store already refers to the fake. The swap moves
    // pointers, not the object, and the reference stays good while the services own it. The
    // destructor swaps back, and the fake then goes with the fixture.
    AppRater() { Services::Current().storeReview.swap(replaced); }
    ~AppRater() override { Services::Current().storeReview.swap(replaced); }

    // The 3 is the least number of days between two prompts and the 365 the length of a cycle, as
    // the examples of the first test show.
    KESAppRater MakeRater(std::vector<int> promptDays = {3, 7, 14})
    {
        KESAppRater rater("game", box);
        rater.SetupWithListOfPromptDays(3, 365, std::move(promptDays));
        return rater;
    }

    const DateTime installation{2024, 1, 1, 12, 0, 0};
    // Has to come before box and replaced, whose objects keep a reference to it, just as replaced
    // has to come before store: members are built in the order they are declared.
    std::string story;
    std::shared_ptr<RatingBox> box = std::make_shared<RatingBox>(story);
    std::unique_ptr<StoreReviewService> replaced = std::make_unique<RatingStore>(story);
    RatingStore& store = static_cast<RatingStore&>(*replaced);
};

// The store is unavailable here, so the box does the asking. In the third example day 6 serves
// prompt day 3, days 7 and 8 are too close to it, and day 9, three days on, serves prompt day 7. A
// refusal on day 3 holds until day 368, and the next prompt comes three days into the new cycle,
// on 371.
TEST_F(AppRater, AsksOnceForEachPromptDayOfACycle)
{
    const struct {
        const char* why;
        std::vector<int> daysPlayed;
        std::vector<int> daysAsked;
        bool declinesForGood = false;
        std::vector<int> promptDays = {3, 7, 14};
    } examples[] = {
        {"a daily player", {2, 3, 3, 5, 7, 9, 13, 14, 20, 300}, {3, 7, 14}},
        {"missed days aren't made up for", {8, 12, 14}, {8, 14}},
        {"three days lie between prompts", {6, 7, 8, 9}, {6, 9}},
        {"a no lasts for a year", {3, 7, 14, 367, 368, 370, 371}, {3, 371}, true},
        {"a list that ends in -1", {3, 30}, {}, false, {3, -1}},
    };
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        box->declinesForGood = example.declinesForGood;
        Clock::Set(installation);
        KESDictionaryStorage save;
        KESAppRater first = MakeRater();
        // Fixes the date from which the later runs count their days; their raters learn it from
        // the save.
        first.Reset(installation);
        first.SaveMyData(save);

        std::vector<int> daysAsked;
        for (const int day : example.daysPlayed) { // each is a run of its own
            KESAppRater rater = MakeRater(example.promptDays);
            rater.LoadMyData(save);
            if (rater.Show(installation.AddDays(day)))
                daysAsked.push_back(day);
            // Without this the next run wouldn't know of the prompt just shown, and the daily
            // player's second day 3 would ask again.
            rater.SaveMyData(save);
        }
        EXPECT_EQ(daysAsked, example.daysAsked);
    }
}

TEST_F(AppRater, UsesTheStoresWindowAndFallsBackToItsOwn)
{
    using enum StoreReviewService::Result;
    const struct {
        const char* why;
        const char* story;
        // With 0, Show is called while the store's answer is still waiting, and the launch has to
        // follow when it comes.
        int framesToPrepare = 1;
        StoreReviewService::Result preparation = Done;
        StoreReviewService::Result launch = Done;
        const char* error = nullptr;
        int sdkLevel = 21;
        bool isSwitchedOff = false;
    } examples[] = {
        {"prepared", "prepare show launch "},
        {"still preparing", "prepare show launch ", 0},
        {"no request", "prepare show box ", 1, Failed, Done, "Error requesting Google In-App Rater: Failed."},
        {"no launch", "prepare show launch box ", 1, Done, Failed,
         "Unable to Launch Google In-App Rater: Failed."},
        {.why = "an old system", .story = "show box ", .sdkLevel = 20},
        {.why = "switched off", .story = "show box ", .isSwitchedOff = true},
    };
    store.isAvailable = true;
    // Day 4 is past prompt day 3, so a prompt is due when Show reads the clock.
    Clock::Set(installation.AddDays(4));
    for (const auto& example : examples) {
        SCOPED_TRACE(example.why);
        const GivenAdParams adParams({{"DisableGPReviewSDK", example.isSwitchedOff}});
        device->sdkLevel = example.sdkLevel;
        store.preparation = example.preparation;
        store.launch = example.launch;
        if (example.error)
            ExpectError(example.error);
        KESAppRater rater = MakeRater();
        rater.Reset(installation);
        rater.onShowingCallback = [this] { story += "show "; };

        rater.PrepareRaterIfNeeded();
        if (example.framesToPrepare > 0)
            MainThread::RunPosted();
        EXPECT_TRUE(rater.Show());
        MainThread::RunPosted();
        // If the first round was spent on the preparation's answer, the launch's own answers need
        // this second one.
        MainThread::RunPosted();
        EXPECT_EQ(std::exchange(story, {}), example.story);
    }
}

TEST_F(AppRater, DropsTheStoresWindowWhenThePlayerHasGoneOn)
{
    store.isAvailable = true;
    Clock::Set(installation.AddDays(4));
    const TemporaryDataFolder data;
    for (const bool hasGoneOn : {false, true}) {
        ViewStage<Stage> stage;
        stage.ui.ShowView(stage.ui.CreateMessageBox());
        KESAppRater rater = MakeRater();
        rater.Reset(installation);
        // Nobody prepared a request, so Show makes it. Its answer is still waiting at this point,
        // and closing the views before it arrives has to keep the launch from following.
        EXPECT_TRUE(rater.Show());
        if (hasGoneOn)
            stage.ui.DismissAllViewsImmediately();
        MainThread::RunPosted();
        EXPECT_EQ(std::exchange(story, {}), hasGoneOn ? "prepare " : "prepare launch ");
    }
}

// The clock limits the requests, while the date passed to Show decides whether a prompt is due.
// The rounds run at 0, 20 and 40 seconds: the second is too soon after the first request, so it
// logs the expected error and shows the box, and the third may ask the store again.
TEST_F(AppRater, AsksTheStoreAtMostEveryThirtySeconds)
{
    store.isAvailable = true;
    Clock::Set(installation);
    KESAppRater rater = MakeRater();
    rater.Reset(installation);
    ExpectError("request missing");
    for (const int day : {3, 7, 14}) {
        rater.Show(installation.AddDays(day));
        MainThread::RunPosted();
        Clock::Advance(TimeSpan::FromSeconds(20));
    }
    EXPECT_EQ(story, "prepare launch box prepare launch ");
}

} // namespace
} // namespace vorpex
