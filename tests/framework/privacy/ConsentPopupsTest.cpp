/*
 * Plays the consent dialogs of a first start with real taps on a drawn scene, for several
 * countries and languages. FirstStart sets country and language, then asks the handler to settle
 * the consent; a test inspects the popups, taps buttons or links and reads the resulting flags.
 * numConsents counts how often the handler reported that the start may go on. Popups are found by
 * name among the shown parts, so a hidden one counts as absent.
 */
#include "framework/privacy/consent/DOVUserDataRightsConsentHandler.h"

#include "core/localization/KESLocalization.h"
#include "platform/services/ServiceLog.h"
#include "platform/ui/layout/LayoutElement.h"
#include "support/ConsentingPlayer.h"
#include "support/OpenedAddresses.h"
#include "support/PopupFaults.h"
#include "support/ShownParts.h"
#include "support/TemporaryDataFolder.h"
#include "support/WatchableScene.h"

#include <gmock/gmock.h>

namespace vorpex
{
namespace
{

using testing::ElementsAre;
using testing::HasSubstr;

const Screen::Facts consentPhone{
    .width = 540, .height = 1080, .dotsPerInch = 210, .insetTop = 50, .insetBottom = 24};

/// The loading scene, as far as the consent needs it.
struct FirstStart : ConsentingPlayer, WatchableScene {
    // Country and language are set before Settle, which chooses the popup by them, and the
    // localization restarts in between so that its texts follow the new language.
    FirstStart(const std::string& argName, const std::string& country, const std::string& language)
        : WatchableScene(argName, consentPhone)
    {
        device->country = country;
        device->language = language;
        KESLocalization::Restart();
        isAsked = Settle();
    }
    ~FirstStart() override { KESLocalization::Restart(); }

    // True means that the player is being asked and the callback waits for an answer. If the
    // consent is already known, the callback runs at once and the result is false.
    bool Settle()
    {
        return handler->SettleConsent("Vorpex!", [this] { ++numConsents; });
    }
    const SceneObject& Popup(std::string_view argName) const { return ShownPart(handler->Object(), argName); }
    bool Shows(std::string_view argName) const { return FindShown(handler->Object(), argName) != nullptr; }
    // Taps the button's place on the screen, so a popup lying over it takes the tap, as it would
    // from a finger.
    void Click(std::string_view popup, std::string_view button) { Tap(ShownPart(Popup(popup), button)); }

    /// Keeps a picture, upright and sideways, and finds fault with it.
    void Inspect(const std::string& popup)
    {
        for (const char* pose : {" upright", " sideways"}) {
            Do(popup + pose, [] {});
            EXPECT_THAT(FindPopupFaults(Popup(popup)), ElementsAre()) << popup << pose;
            // Swaps width and height after each pose; the second swap makes the screen upright
            // again.
            Screen::Resize(Screen::Height(), Screen::Width());
        }
        Frames(2);
    }
    // Searches the text's box in steps of 30 for a point on the link and returns a place 10
    // further in. The point 20 further must lie on a link too, so the tap does not land on its
    // very edge. The result is in screen coordinates.
    Vector2 PlaceOfLink(std::string_view popup, std::string_view link) const
    {
        const TextLabel& body = *ShownPart(Popup(popup), "Body").GetComponent<TextLabel>();
        const Rect box = body.GetRectTransform().GetRect();
        for (Vector2 point = box.Min(); point.y < box.Max().y; point.y += 30)
            for (point.x = box.Min().x; point.x < box.Max().x; point.x += 30)
                if (const std::string* found = body.LinkAt(point);
                    found && *found == link && body.LinkAt(point + Vector2(20, 20)))
                    return interfaceCamera->WorldToScreen(
                        body.GetRectTransform().LocalToWorld(point + Vector2(10, 10)));
        throw std::runtime_error("There is no such link.");
    }

    // Declared before the handler, so it is there when the handler is made and outlives it.
    TemporaryDataFolder data;
    OpenedAddresses opened;
    const Ref<DOVUserDataRightsConsentHandler> handler =
        AssetLibrary::Shared()
            .Load<Template>("privacy/ConsentHandler")
            ->Instantiate<DOVUserDataRightsConsentHandler>(&canvas->Object());
    bool isAsked = false;
    int numConsents = 0;
};

TEST(ConsentPopups, InGermanyADeclineOnlyLeadsBack)
{
    FirstStart start("consent Germany", "DE", "de");
    ASSERT_TRUE(start.isAsked);
    start.Inspect("GdprConsent");
    EXPECT_THAT(ShownText(start.Popup("GdprConsent"), "Body"), testing::StartsWith("Vorpex! is free"));
    start.Tap(start.PlaceOfLink("GdprConsent", "TOS"));
    start.Tap(start.PlaceOfLink("GdprConsent", "PP"));
    EXPECT_THAT(start.opened.Take(), ElementsAre(HasSubstr("/terms-and-service"), HasSubstr("/privacy")));

    start.Click("GdprConsent", "Back");
    start.Inspect("GdprDeclined");
    start.Click("GdprConsent", "Accept"); // covered
    // Escape must not close the popup either: the next click still needs it open.
    start.Key("Escape");
    start.Click("GdprDeclined", "Back");
    EXPECT_FALSE(start.Shows("GdprDeclined"));
    EXPECT_EQ(start.numConsents, 0);
    EXPECT_FALSE(start.flags->HasUserConsented());
    // Nothing may have reached the services while the question was open.
    EXPECT_EQ(ReadServiceLog(), "");

    start.Click("GdprConsent", "Accept");
    EXPECT_EQ(start.numConsents, 1);
    // The earlier decline stays on record although the player accepted in the end.
    EXPECT_TRUE(start.flags->didDenyConsentOnInitialPopup);
    EXPECT_FALSE(start.Settle()) << "the next start";
    // The second start asks nothing and reports the consent at once.
    EXPECT_EQ(start.numConsents, 2);
    EXPECT_FALSE(start.Shows("GdprConsent"));
}

TEST(ConsentPopups, InCaliforniaTheLinkLeadsToAnOptOut)
{
    FirstStart start("consent California", "US", "en");
    start.Inspect("CcpaNotice");
    start.Tap(start.PlaceOfLink("CcpaNotice", "CCPA"));
    start.Inspect("CcpaOptOut");
    EXPECT_FALSE(start.Shows("CcpaNotice"));
    start.Click("CcpaOptOut", "Back");
    // Gives the notice time to return before its link is looked for.
    start.Frames(30);
    start.Tap(start.PlaceOfLink("CcpaNotice", "CCPA"));
    EXPECT_EQ(start.numConsents, 0);

    // Accept means the opt-out here: the player may go on, with both flags set.
    start.Click("CcpaOptOut", "Accept");
    EXPECT_EQ(start.numConsents, 1);
    EXPECT_TRUE(start.flags->HasUserConsented());
    EXPECT_TRUE(start.flags->CCPA_HasUserOptedOut());
    EXPECT_FALSE(start.Shows("Panel"));
}

TEST(ConsentPopups, TheNoticeIsTranslatedAndAcceptingItOptsIn)
{
    // The country decides which popup appears and the language only its text: Switzerland gets the
    // same notice as the United States, but in German.
    FirstStart start("consent Switzerland", "CH", "de");
    start.Inspect("CcpaNotice");
    EXPECT_THAT(ShownText(start.Popup("CcpaNotice"), "Body"), testing::StartsWith("Vorpex! ist kostenlos"));
    start.Click("CcpaNotice", "Accept");
    EXPECT_EQ(start.numConsents, 1);
    EXPECT_FALSE(start.flags->CCPA_HasUserOptedOut());
}

TEST(ConsentPopups, ALinkThatIsScrolledOutOfViewTakesNoTap)
{
    FirstStart start("consent scrolled", "US", "en");
    // At this height the text no longer fits its window. PlaceOfLink searches the whole text, so
    // it still finds the link in the part that is cut off, and a tap there must do nothing.
    ShownPart(start.Popup("CcpaNotice"), "Window").GetComponent<LayoutElement>()->SetPreferredHeight(500);
    start.Frames(30);
    start.Tap(start.PlaceOfLink("CcpaNotice", "CCPA"));
    EXPECT_FALSE(start.Shows("CcpaOptOut"));
}

} // namespace
} // namespace vorpex
