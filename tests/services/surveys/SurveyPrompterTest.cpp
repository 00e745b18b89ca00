/*
 * Plays through a series of game runs and checks on which of them the survey prompt appears. Each
 * call of ShowsAfter is one run: it moves the clock on, creates a new prompter, loads the save,
 * tries to show the prompt, answers it and saves again. The save, the clock and the opened
 * addresses carry over from run to run, so the order of the calls within a test matters.
 */
#include "services/surveys/KESSurveyPrompter.h"

#include "core/app/KESAppSessionInfo.h"
#include "core/save/KESDictionaryStorage.h"
#include "services/surveys/KESAdParamsSurveyDataProvider.h"
#include "support/AdParams.h"
#include "support/OpenedAddresses.h"
#include "support/Restored.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

// Shows nothing and keeps the callback, so ShowsAfter can answer in the player's place.
struct WaitingPrompt : KESISurveyPromptUIProvider {
    void ShowSurveyPrompt(const std::string&, Listener<bool> onDismissed) override { answer = onDismissed; }
    Listener<bool> answer;
};

// The player has a place in "prices" with bucket 2, while "left out" is a test that is listed but
// does not count for the player.
struct PlayerInTests : KESAdParamsSurveyDataProvider {
    std::vector<TestPlace> GetActiveABTests() const override { return {{"left out"}, {"prices", true, 2}}; }
};

struct Survey : testing::Test, ChangeableDevice {
    Survey()
    {
        device->language = "en";
        settings->Set("services.assumeNetwork", true);
        Clock::Set(DateTime(2024, 6, 1));
        // The wait for the first prompt is measured from this moment.
        KESAppSessionInfo::currVersionInstallDateTime = Clock::LocalNow();
    }
    /// In a new run, with what the last one has saved.
    bool ShowsAfter(double days, JsonObject params = {}, bool isTaken = false)
    {
        // Days add up over the calls of a test, as the clock is never set back.
        Clock::Advance(TimeSpan::FromDays(days));
        // Fills in an address when the test gives none, so a test can still pass its own.
        if (!params.contains("surveyUrl"))
            params["surveyUrl"] = "https://survey.example/1";
        const GivenAdParams adParams(params);
        const auto prompt = std::make_shared<WaitingPrompt>();
        KESSurveyPrompter prompter(std::make_shared<PlayerInTests>(), prompt);
        prompter.LoadMyData(save);
        bool isDismissed = false;
        const bool shows = prompter.AttemptToShowSurveyPrompt([&] { isDismissed = true; });
        // This also runs when no prompt was shown and the answer is unset, so it relies on
        // Listener accepting such a call.
        prompt->answer(isTaken);
        // The caller must be told of a dismissal exactly when there was a prompt, whether the
        // player took the survey or not.
        EXPECT_EQ(isDismissed, shows);
        prompter.SaveMyData(save);
        return shows;
    }

    KESDictionaryStorage save;
    OpenedAddresses opened;
};

TEST_F(Survey, AsksTwiceThreeDaysApartAndAnewForANewVersion)
{
    // The runs fall on days 2.9, 3.01, 5.91 and 6.02, so a prompt needs three days since the
    // install and again since the last prompt.
    EXPECT_FALSE(ShowsAfter(2.9));
    EXPECT_TRUE(ShowsAfter(0.11));
    EXPECT_FALSE(ShowsAfter(2.9));
    EXPECT_TRUE(ShowsAfter(0.11));
    // No waiting time is asked for here, so it is the limit of two prompts that refuses.
    EXPECT_FALSE(ShowsAfter(0, {{"surveyMinDays", 0}}));
    EXPECT_FALSE(ShowsAfter(1, {{"surveyVersion", 2}})) << "the last prompt still counts";
    // Version 2 starts a new count, but the wait since the prompt on day 6.02 goes on until day
    // 9.02.
    EXPECT_TRUE(ShowsAfter(2, {{"surveyVersion", 2}}));
    EXPECT_TRUE(opened.Take().empty());
}

TEST_F(Survey, OpensWhenTakenAndThenRestsUntilThereIsAnother)
{
    EXPECT_TRUE(ShowsAfter(3, {}, true));
    EXPECT_THAT(opened.Take(), testing::ElementsAre("https://survey.example/1"));
    EXPECT_FALSE(ShowsAfter(9, {{"surveyUrl", ""}}));
    EXPECT_FALSE(ShowsAfter(9)) << "a day without a survey forgets nothing";
    // Another address makes it another survey, which may be shown at once because the last prompt
    // is 18 days old.
    EXPECT_TRUE(ShowsAfter(0, {{"surveyUrl", "https://survey.example/2"}}));
}

TEST_F(Survey, IsOnlyForThosePlayersThatItNames)
{
    // Platform names match in any case. A list of nothing but unknown platforms restricts nobody,
    // whereas one known platform among them is enough to shut out the others. A bucket is compared
    // when one is given.
    const struct {
        JsonObject params;
        bool shows;
    } examples[] = {
        {{{"surveyAppVersions", JsonArray{"0.9", "1.0"}}}, false},
        {{{"surveyAppVersions", JsonArray{"0.9", KESUtil::versionFull()}}}, true},
        {{{"surveyPlatforms", JsonArray{"IOS", "toaster"}}}, false},
        {{{"surveyPlatforms", JsonArray{"ios", "ANDROID"}}}, true},
        {{{"surveyPlatforms", JsonArray{"toaster"}}}, true},
        {{{"surveyExistingUsersOnly", true}}, false},
        {{{"surveyABTestName", "unknown"}}, false},
        {{{"surveyABTestName", "left out"}}, false},
        {{{"surveyABTestName", "prices"}}, true},
        {{{"surveyABTestName", "prices"}, {"surveyABTestBucketId", 1}}, false},
        {{{"surveyABTestName", "prices"}, {"surveyABTestBucketId", 2}}, true},
    };
    for (const auto& example : examples) {
        // Prompts from earlier examples would otherwise count against this one.
        save.DeleteAll();
        EXPECT_EQ(ShowsAfter(3, example.params), example.shows) << Json(example.params).Write();
    }
    save.DeleteAll();
    device->isOnline = false;
    EXPECT_FALSE(ShowsAfter(3));
    // Back online, so the language is the one reason left for the last refusal.
    device->isOnline = true;
    device->language = "de";
    EXPECT_FALSE(ShowsAfter(3));
}

} // namespace
} // namespace vorpex
