#include "platform/services/Services.h"

#include "platform/device/DataFolder.h"
#include "platform/device/MainThread.h"
#include "platform/device/Settings.h"
#include "platform/services/ServiceLog.h"
#include "support/ExpectedErrors.h"
#include "support/Restored.h"
#include "support/TemporaryDataFolder.h"

#include <gtest/gtest.h>

#include <functional>
#include <thread>

namespace vorpex
{
namespace
{

// The folder is declared before the services, so it exists when they are made and goes after them.
// Keep that order.
struct StandInServices : testing::Test, ChangeableDevice {
    TemporaryDataFolder folder;
    Services services = Services::Local();
    std::string answers;
};

TEST_F(StandInServices, EveryAnswerArrivesOnceInALaterFrame)
{
    // Takes arguments of whatever kind and number, so one callback fits the differing signatures
    // below.
    const auto note = [this](auto&&...) { answers += "x"; };
    const std::pair<const char*, std::function<void()>> calls[] = {
        {"ad parameters", [&] { services.adParameters->Fetch("game", note); }},
        {"configure", [&] { services.remoteConfiguration->Configure(1, 1, note); }},
        {"fetch",
         [&] { services.remoteConfiguration->Fetch(RemoteConfigurationService::Interval::Respect, note); }},
        {"activate", [&] { services.remoteConfiguration->Activate(note); }},
        {"installation", [&] { services.remoteConfiguration->RequestInstallationId(note); }},
        {"token", [&] { services.remoteConfiguration->RequestToken(note); }},
        {"instance", [&] { services.appAnalytics->RequestInstanceId(note); }},
        {"crash reports", [&] { services.crashReports->Start(note); }},
        {"permission", [&] { services.notifications->RequestPermission(note); }},
        {"review", [&] { services.storeReview->Prepare(note); }},
        {"review window", [&] { services.storeReview->Launch(note); }},
    };
    for (const auto& [name, call] : calls) {
        answers.clear();
        call();
        // Still empty, because an answer must not come from within the call. The first round then
        // brings one "x", and the second round shows that the answer isn't repeated.
        EXPECT_EQ(answers, "") << name;
        MainThread::RunPosted();
        EXPECT_EQ(answers, "x") << name;
        MainThread::RunPosted();
        EXPECT_EQ(answers, "x") << name;
    }
}

TEST_F(StandInServices, LibrariesAnswerOnTheirOwnThreadsUnlessSilentOrHanging)
{
    // The id is taken while the test's own thread runs this line, so the callback can later tell
    // whether it was called from there.
    const auto note = [this, main = std::this_thread::get_id()](auto&&...) {
        answers += std::this_thread::get_id() == main ? "main thread" : "other thread";
    };
    // Start and RequestUnreadCount take no callback, so their answers are caught through these
    // events. Both outcomes of a conversion leave a note, because "fails" has to answer as well.
    services.attribution->onConversionData += note;
    services.attribution->onConversionDataFailed += note;
    services.supportDesk->onEvent += note;
    const std::pair<std::string, std::function<void()>> calls[] = {
        {"eventData", [&] { services.eventData->AddRecord("games", "events", {}, note); }},
        {"appAnalytics", [&] { services.appAnalytics->RequestInstanceId(note); }},
        {"attribution", [&] { services.attribution->Start(); }},
        {"crashReports", [&] { services.crashReports->Start(note); }},
        {"supportDesk", [&] { services.supportDesk->RequestUnreadCount(); }},
    };
    const std::pair<const char*, const char*> behaviours[] = {
        {"works", "other thread"}, {"fails", "other thread"}, {"silent", ""}, {"hangs", ""}};
    for (const auto& [service, call] : calls) {
        for (const auto& [behaviour, expected] : behaviours) {
            // The services exist already, so a changed behaviour has to take effect at the next
            // call.
            settings->Set("services." + service + ".behaviour", behaviour);
            call();
            MainThread::RunPosted();
            // Emptying the string gives the next round a clean start. An answer given twice would
            // read "other threadother thread" and fail.
            EXPECT_EQ(std::exchange(answers, {}), expected) << service << " " << behaviour;
        }
    }
}

TEST_F(StandInServices, AMisspeltBehaviourIsReportedAndTheServiceWorks)
{
    settings->Set("services.notifications.behaviour", "fials");
    ExpectError("services.notifications.behaviour is \"fials\"");
    // A word that is no behaviour counts as working, so notifications are still enabled.
    EXPECT_TRUE(services.notifications->AreEnabled());
}

TEST_F(StandInServices, ValuesComeFromTheSettingsOnceTheyAreFetched)
{
    Settings::Shared().Set("services", JsonObject{{"adParameters", JsonObject{{"days", 3}}},
                                                  {"remoteConfiguration", JsonObject{{"price", 90}}}});
    // Adds to the object set above without replacing it: "days" must still be 3 afterwards.
    Settings::Shared().AddAssignment("services.adParameters.isOn=true");
    // The setting holds 3 already, but before the fetch is answered the caller's default of 0
    // comes back.
    EXPECT_EQ(services.adParameters->Int("days", 0), 0);
    services.adParameters->Fetch("game", {});
    services.remoteConfiguration->Activate({});
    MainThread::RunPosted();
    EXPECT_EQ(services.adParameters->Int("days", 0), 3);
    EXPECT_TRUE(services.adParameters->Bool("isOn", false));
    EXPECT_EQ(services.remoteConfiguration->Get("price").text, "90");
    EXPECT_EQ(services.remoteConfiguration->Get("other").source, RemoteConfigurationService::Source::Unknown);
}

TEST_F(StandInServices, ScheduledNotificationsOutliveTheProgram)
{
    // Looks like what a write leaves behind when the program dies halfway. It has to be gone by
    // the end of the test.
    const Path leftByAKill = DataFolder() / "vorpex-notifications.json.new-abcdef";
    ASSERT_TRUE(WriteFileAtomically(leftByAKill, "["));
    // The next call uses request code 1 again and replaces this one, so "Old" must not turn up
    // below.
    services.notifications->Schedule({.fireTimeMs = 1'700'000'000'000, .requestCode = 1, .title = "Old"});
    services.notifications->Schedule(
        {.fireTimeMs = 1'700'000'000'000, .requestCode = 1, .title = "Come back"});
    services.notifications->Schedule({.requestCode = 2, .title = "Cancelled"});
    services.notifications->Cancel(2);

    // A second set of services plays the restarted program: it knows only what the first one
    // stored.
    const auto scheduled = Services::Local().notifications->Scheduled();
    ASSERT_EQ(scheduled.size(), 1u);
    EXPECT_EQ(scheduled[0].title, "Come back");
    EXPECT_EQ(scheduled[0].fireTimeMs, 1'700'000'000'000);
    EXPECT_NE(ReadServiceLog().find("notifications: cancel 2\n"), std::string::npos);
    EXPECT_FALSE(std::filesystem::exists(leftByAKill));
}

} // namespace
} // namespace vorpex
