/*
 * Drives the support desk with a test device and checks what its listeners, its event handler, the
 * service log and the mail address receive. The handler and the tests' own listeners write into
 * one string, so a single comparison shows what was heard, how often and in which order. Events
 * may come from another thread and are heard when the thread manager is updated. Each test
 * prepares its settings and then calls Start, which creates the desk.
 */
#include "services/support/KESCustomerServiceManager.h"

#include "core/app/KESAppSessionInfo.h"
#include "core/managers/KESThreadManager.h"
#include "platform/device/MainThread.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"
#include "platform/services/ServiceLog.h"
#include "support/ExpectedErrors.h"
#include "support/OpenedAddresses.h"
#include "support/Restored.h"
#include "support/TemporaryDataFolder.h"

#include <gmock/gmock.h>

#include <thread>

namespace vorpex
{
namespace
{

using testing::HasSubstr;

// Every note ends with a semicolon and a space, so repeated or swapped calls show up in the text.
struct ReplyNotes : Referable, KESICustomerServiceEventHandler {
    void HandleOnCustomerServiceResponseReceived(int count) override
    {
        text += Format("replies {0}; ", count);
    }
    void HandleOnUnreadMessageCountFetched(int count) override { text += Format("fetched {0}; ", count); }
    void HandleCustomerServiceSessionBegan() override { text += "began; "; }
    std::string text;
};

struct SupportDesk : testing::Test, ChangeableDevice {
    // Not part of the constructor, because some tests must change the settings before the desk
    // exists.
    KESCustomerServiceManager& Start()
    {
        auto& desk = SceneObject::Create("Desk").AddComponent<KESCustomerServiceManager>();
        desk.SetEventHandler(notes);
        return desk;
    }
    // Posted work runs before the update, so whatever it hands to the thread manager can be
    // delivered in the same frame.
    void Frame()
    {
        MainThread::RunPosted();
        threads.DoUpdate({});
    }
    // The lambda keeps the pointer and not the text, so the value must outlive the entry. String
    // literals do.
    static KESCustomerServiceManager::MetaDataEntry Fact(const char* key, const char* value)
    {
        return {key, [value] { return value; }};
    }

    TemporaryDataFolder data;
    World world;
    KESThreadManager& threads = SceneObject::Create("Threads").AddComponent<KESThreadManager>();
    ReplyNotes notes;
};

TEST_F(SupportDesk, WithoutAnAccountItIsNotInstalledButStillOpens)
{
    settings->Set("support.appId", "");
    // Expected before the desk starts, so that an error raised while starting is already covered.
    ExpectError("KESCustomerServiceManager needs app id");
    Start().ShowFaqs();
    EXPECT_EQ(ReadServiceLog(), "support desk: show questions\n");
}

TEST_F(SupportDesk, ListenersHearOnceAndTheHandlerOfEachNewCount)
{
    KESCustomerServiceManager& desk = Start();
    // The handler hears a count that is above zero and differs from the last one. The text "2"
    // reads as 2 and is no news. "many" gives listeners 0 but leaves the remembered count alone,
    // so the 2 after it is still old. A real 0 resets it, and the last 2 is news again.
    const struct {
        Json count;
        const char* heard;
    } events[] = {{2, "asked 2; replies 2; "},
                  {"2", "asked 2; "},
                  {"many", "asked 0; "},
                  {2, "asked 2; "},
                  {0, "asked 0; "},
                  {2, "asked 2; replies 2; "}};
    for (const auto& event : events) {
        // A new listener is added in each round, yet "asked" appears once per event, so a listener
        // is dropped after it has been called.
        desk.GetUnreadMessagesCount([this](int count) { notes.text += Format("asked {0}; ", count); });
        // The event is raised on another thread, and the join makes it safe to read the text
        // afterwards. Nothing may be heard until the update below.
        std::thread([&] {
            desk.HandleHelpshiftEvent("receivedUnreadMessageCount", {{"count", event.count}});
        }).join();
        EXPECT_EQ(notes.text, "") << "on the desk's thread";
        // The thread manager is updated alone, without Frame, so work posted to the main thread
        // does not mix into the text.
        threads.DoUpdate({});
        EXPECT_EQ(std::exchange(notes.text, {}), event.heard);
    }
}

TEST_F(SupportDesk, ASessionIsReportedAndAListenerMayAskAgain)
{
    Frame(); // what earlier tests have asked
    KESCustomerServiceManager& desk = Start();
    // The second question is asked from inside the answer to the first. It would go unheard if the
    // desk cleared its listeners after calling them.
    desk.AddHelpshiftSessionEndedListener([&] {
        desk.IsCustomerServiceResponseWaiting([&](bool) {
            desk.IsCustomerServiceResponseWaiting(
                [&](bool isWaiting) { notes.text += Format("{0}; ", isWaiting); });
        });
    });
    desk.ContactUs();
    desk.ContactUs();
    // The end of the session and the two answers may each need a frame of their own.
    for (int frame = 0; frame < 4; ++frame)
        Frame();
    // Two sessions begin, but the listener for the end of a session runs once, so there is a
    // single answer.
    EXPECT_EQ(notes.text, "began; began; False; ");
}

TEST_F(SupportDesk, OneThatFailsOpensNothingAndHasNoReplyWaiting)
{
    Frame(); // what earlier tests have asked
    // The service claims two unread messages, so the answer False below comes from its failure and
    // not from an empty inbox.
    settings->Set("services.supportDesk", JsonObject{{"behaviour", "fails"}, {"unreadCount", 2}});
    KESCustomerServiceManager& desk = Start();
    desk.ContactUs();
    desk.IsCustomerServiceResponseWaiting([&](bool isWaiting) { notes.text += Format("{0}; ", isWaiting); });
    Frame();
    EXPECT_EQ(notes.text, "False; ");
}

TEST_F(SupportDesk, MetaDataIsReadAnewAndSurvivesABrokenEntry)
{
    // The install time is static and would otherwise carry over into later tests.
    const Restored installed(KESAppSessionInfo::freshInstallDateTime);
    Clock::Set(DateTime(2024, 6, 1));
    KESAppSessionInfo::freshInstallDateTime = Clock::LocalNow();
    KESCustomerServiceManager& desk = Start();
    // The return type is written out because a lambda that only throws would return void.
    desk.RegisterMetaData({{"Broken", []() -> std::string { throw std::runtime_error("no value"); }},
                           Fact("Store", "another")});
    ExpectError("no value");
    Clock::Advance(TimeSpan::FromDays(7));
    // Exactly seven days after the install the player still counts as new. One day later the tag
    // is gone, which shows that the tags are worked out at each call.
    EXPECT_EQ(Json(desk.GetCurrMetaData())["tags"], "android,new user");

    Clock::Advance(TimeSpan::FromDays(1));
    const Json details = desk.GetHelpshiftCustomMetaData();
    EXPECT_EQ(details["enableContactUs"], "ALWAYS");
    EXPECT_EQ(details["customMetadata"]["tags"], "android");
    EXPECT_EQ(details["customMetadata"]["Store"], "another");
    // The entry that threw is kept as null, and the one registered after it still arrives.
    EXPECT_TRUE(details["customMetadata"]["Broken"].IsNull());
}

TEST_F(SupportDesk, AnUpdateMovesOnlyChangedEntriesToTheEnd)
{
    KESCustomerServiceManager& desk = Start();
    desk.RegisterMetaData({Fact("Coins", "5"), Fact("Level", "1")});
    desk.UpdateMetaData({Fact("Coins", "3"), Fact("Level", "1"), Fact("Stars", "2")});
    // Level is unchanged and keeps its place, Coins is taken out and added again, and Stars is
    // new. Other entries come first, so just the end is compared.
    EXPECT_THAT(Json(desk.GetCurrMetaData()).Write(),
                testing::EndsWith(R"("Level":"1","Coins":"3","Stars":"2"})"));
}

TEST_F(SupportDesk, TheMailHoldsTheSortedFactsEscaped)
{
    OpenedAddresses opened;
    KESCustomerServiceManager& desk = Start();
    // Sorting ignores case: by plain character codes AB would come before aa. The value holds an
    // ampersand and an equals sign, which unescaped would add a cc field to the mail.
    desk.RegisterMetaData({Fact("AB", "x&cc=y"), Fact("aa", "1")});
    desk.ComposeCustomerServiceEmail();
    EXPECT_THAT(opened.Take(), testing::ElementsAre(testing::StartsWith(
                                   "mailto:support@tarnwick.example?subject=Vorpex%21%20Support"
                                   "&body=aa%20%3A%201%0AAB%20%3A%20x%26cc%3Dy%0AAndroid%20SDK")));
}

} // namespace
} // namespace vorpex
