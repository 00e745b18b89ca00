// From an entry of the data-rights menu to the server and back, with touches.
#include "core/localization/LocKeys.h"
#include "framework/privacy/DOVUserDataRightsManager.h"

#include "ServedGame.h"
#include "core/localization/LocString.h"
#include "platform/services/ServiceLog.h"
#include "platform/services/Services.h"
#include "support/ConsentingPlayer.h"
#include "support/LoggedEvents.h"
#include "support/OpenedAddresses.h"
#include "support/ReceivedEvents.h"
#include "support/WebPeer.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

using LocStringExtentions::GetEnglish;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

// Each test begins a flow through rights(), answers its popups by the names of their parts, and
// then compares what the server received with what the player sees. The helpers wait for a part
// before they touch or read it, because views are animated and answers take time to arrive.
struct DataRightsFlows : testing::Test, ConsentingPlayer {
    static DOVUserDataRightsManager& rights() { return *DOVUserDataRightsManager::dovInstance(); }

    /// Until the analytics have their identifiers, and the server has confirmed the consent.
    void StartIn(const std::string& country)
    {
        ConsentIn(country);
        WebPeer::WaitUntil([this] { return flags->HasUserConsentBeenAcknowledged(); },
                           [this] { game.Frames(1, 0.2f); });
    }
    void WaitFor(std::string_view part)
    {
        // A view that is still moving doesn't count as showing its parts, so after this call the
        // part can be tapped where it stands.
        WebPeer::WaitUntil([&] { return game.TopViewShows(part); }, [this] { game.Frames(1, 0.1f); });
    }
    std::string TextOf(std::string_view part)
    {
        WaitFor(part);
        return ShownText(TopView(), part);
    }
    void Confirm(std::string_view word, std::string_view button)
    {
        // The field needs a tap before it takes keys. The button is tapped whether or not the word
        // is right, so callers must check what came of it.
        WaitFor("InputField");
        game.Click("InputField");
        game.Type(word);
        game.Click(button);
    }
    void DismissErrorBox()
    {
        EXPECT_EQ(TextOf("Message"), GetEnglish(LocKey::DOV_GDPR_ERROR_BODY));
        game.Click("Button1");
        // Closing the box must leave no view at all, so an indicator left over beneath it is found
        // here.
        EXPECT_FALSE(game.ui().IsViewDisplayed()) << "the loading indicator stays";
    }
    static bool HasSaveFile()
    {
        return std::ranges::any_of(std::filesystem::directory_iterator(DataFolder()), [](const auto& entry) {
            return entry.path().filename().string().starts_with("KESPlayerPrefs");
        });
    }
    std::vector<std::string> PrivacyPaths()
    {
        std::vector<std::string> paths;
        for (const WebPeer::Request& request : peer.Requests())
            if (request.path.starts_with("/privacy/") && request.status == 200)
                paths.push_back(request.path.substr(sizeof "/privacy"));
        return paths;
    }

    // Members are built in this order and destroyed in reverse, so the peer is there before the
    // game starts and is still there while the game shuts down.
    WebPeer peer;
    ReceivedEvents analytics; // they begin anew
    ServedGame game;
    LoggedEvents events;
};

TEST_F(DataRightsFlows, ARevocationDeletesThePlayersDataOnlyWhenTheServerConfirms)
{
    StartIn("DE");
    // Puts a save file on the disk, without which the later check for its deletion would prove
    // nothing.
    game.app().SaveApplicationState(SaveTime::Now);
    // Goes from the menu's entry through the warning to the typed word. It stops short of the
    // result, which differs between the two uses below.
    const auto revoke = [this] {
        rights().BeginRevocationRequestFlow();
        EXPECT_EQ(TextOf("Message"), GetEnglish(LocKey::DOV_GDPR_REVOKE_WARNING_BODY));
        game.Click("Button2");
        Confirm("withdraw", "Delete");
    };

    // The first attempt fails on the server. The save, the consent and the three reminders must
    // all outlast it, since the server hasn't deleted anything yet.
    peer.Answer("/privacy/revoke", WebPeer::Reply{.status = 500});
    revoke();
    DismissErrorBox();
    EXPECT_TRUE(HasSaveFile());
    EXPECT_TRUE(flags->HasUserConsented());
    EXPECT_EQ(Services::Current().notifications->Scheduled().size(), 3u);

    // Takes the prepared failure away again, so that the second attempt succeeds.
    peer.Answer("/privacy/revoke", std::nullopt);
    revoke();
    WaitFor("Picture");
    EXPECT_EQ(TextOf("Body"), GetEnglish(LocKey::DOV_GDPR_REVOKED_FINAL_BODY));
    // The files are looked for after the game has quit, so a save written on the way out would be
    // noticed as well.
    game.world.Quit();
    EXPECT_FALSE(HasSaveFile());
    EXPECT_FALSE(flags->HasUserConsented());
    EXPECT_TRUE(Services::Current().notifications->Scheduled().empty());
    // "revoke" is listed once although it was sent twice, because PrivacyPaths drops the attempt
    // that was answered with 500.
    EXPECT_THAT(PrivacyPaths(), ElementsAre("consent", "version", "consent", "version", "consent", "revoke"));
    EXPECT_THAT(peer.Requests().back().body, testing::AllOf(HasSubstr("\"GID\""), HasSubstr("\"TDUUID\"")));
    // Both attempts were confirmed by the player, but only the one that the server accepted is
    // reported.
    EXPECT_THAT(events.Names(), Contains("gdpr_confirm").Times(1));
}

TEST_F(DataRightsFlows, TheDeleteButtonIsLockedUntilTheWordIsRight)
{
    StartIn("US");
    rights().BeginDeleteMyDataFlow();
    WaitFor("Button2");
    game.Click("Button2");
    // The field is still empty at this point, so this tap has to do nothing. After it, Confirm
    // tries again with five of the six letters.
    game.Click("Delete");
    Confirm("delet", "Delete");
    game.Click("InputField");
    game.Key("End");
    game.Type("eeee"); // the field takes one
    EXPECT_EQ(TextOf("CodeAbove"), "DELETE");
    // Leaves one letter too few once more. A button that was unlocked by the full word must be
    // locked again by this.
    game.Key("Backspace");
    game.Click("Delete");
    ASSERT_TRUE(game.TopViewShows("InputField"));
    // These two requests stem from the start; none of the taps on the locked button has sent
    // anything.
    EXPECT_THAT(PrivacyPaths(), ElementsAre("consent", "version"));

    game.Click("InputField");
    game.Key("End");
    // One of these letters completes the word. It is a capital behind small ones, so the
    // comparison can't depend on the case.
    game.Type("EEE");
    game.Click("Delete");
    WaitFor("Picture");
    EXPECT_EQ(TextOf("Body"), GetEnglish(LocKey::DOV_GDPR_RTBF_FINAL_BODY));
    EXPECT_FALSE(flags->HasUserConsented());
}

TEST_F(DataRightsFlows, ACopyIsAskedForOnceAndThenFollowed)
{
    StartIn("DE");
    rights().BeginPortabilityRequestFlow();
    WaitFor("Cancel");
    // A cancelled flow must leave no trace: the list of requests and the events below hold a
    // single submission, made by the second try.
    game.Click("Cancel");
    rights().BeginPortabilityRequestFlow();
    Confirm("Copy", "Copy");
    EXPECT_EQ(TextOf("Status"), GetEnglish(LocKey::DOV_GDPR_PORTABILITY_STATUS_RECEIVED));
    EXPECT_EQ(TextOf("Code"), "CLAIM-42");
    game.Click("Done");

    peer.Set("portabilityStatus", "Completed");
    // The request is already known, so this time the flow goes to its status without asking for
    // the word again.
    rights().BeginPortabilityRequestFlow();
    EXPECT_EQ(TextOf("Status"), GetEnglish(LocKey::DOV_GDPR_PORTABILITY_STATUS_READY));
    // Must exist before the tap, to catch the address that the button opens.
    OpenedAddresses opened;
    game.Click("Results");
    EXPECT_THAT(opened.Take(), ElementsAre(peer.Url("/results/CLAIM-42")));
    // The code from the server's first answer comes back in the path of the status request, which
    // shows that the game has kept it.
    EXPECT_THAT(PrivacyPaths(), ElementsAre("consent", "version", "version", "consent", "portability",
                                            "version", "status/CLAIM-42"));
    EXPECT_THAT(events.Names(), Contains("gdpr_portability_submit").Times(1));
}

TEST_F(DataRightsFlows, WithoutAServerEachEndsInTheErrorBox)
{
    settings->Set("web.privacy.baseUrl", "");
    using Manager = DOVUserDataRightsManager;
    // The three flows share one signature, so pointers to them can take the same path. Each must
    // end without a view, or the next one would start on top of it.
    for (const auto begin : {&Manager::BeginPortabilityRequestFlow, &Manager::BeginRevocationRequestFlow,
                             &Manager::BeginDeleteMyDataFlow}) {
        (rights().*begin)();
        DismissErrorBox();
    }
}

TEST_F(DataRightsFlows, OnlyAChangedCaliforniaChoiceIsReported)
{
    StartIn("US");
    const auto flip = [this](int times) {
        rights().ShowCaliforniaRightsPopup();
        WaitFor("Mark"); // opted out
        for (int i = 0; i < times; ++i)
            game.Click("Switch");
        game.Click("Done");
    };
    // Two flips lead back to the choice that was there, so closing the popup brings no message
    // and, as the count of consents below shows, no request.
    flip(2);
    EXPECT_FALSE(game.ui().IsViewDisplayed());

    flip(1);
    EXPECT_EQ(TextOf("Message"), GetEnglish(LocKey::DOV_CCPA_CALIFORNIA_NEXT_LAUNCH_BODY));
    WebPeer::WaitUntil([this] { return flags->HasUserConsentBeenAcknowledged(); });
    // The first consent was sent by StartIn and the second by the single flip, so the one at index
    // 1 carries the new choice.
    const auto grants = peer.RequestsFor("/privacy/consent");
    ASSERT_EQ(grants.size(), 2u);
    EXPECT_EQ(grants[1].query, "c=US&r=CCPA&optOut=false");
    EXPECT_THAT(events.Take(), Contains("CCPAStatusChange: CCPAYesData").Times(1));
    EXPECT_THAT(ReadServiceLog(), HasSubstr("ads: allow sale"));
}

} // namespace
} // namespace vorpex
