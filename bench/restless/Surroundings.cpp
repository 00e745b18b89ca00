#include "Surroundings.h"

#include "platform/base/Format.h"
#include "platform/services/Services.h"

namespace vorpex
{
namespace
{

FickleAds& ReplaceAds()
{
    // The reference is taken before the pointer is moved away. Moving a unique_ptr leaves the
    // object where it is, so the reference holds for as long as Services keeps these ads.
    auto ads = std::make_unique<FickleAds>();
    FickleAds& fickle = *ads;
    Services::Current().ads = std::move(ads);
    return fickle;
}

} // namespace

Surroundings::Surroundings(int caseNumber, int startNumber) : ads(ReplaceAds())
{
    constexpr Screen::Facts SCREENS[] = {
        {.width = 1080, .height = 2160, .dotsPerInch = 420},
        {.width = 720, .height = 1280, .dotsPerInch = 320},
        {.width = 1080, .height = 2400, .dotsPerInch = 420, .insetTop = 110, .insetBottom = 48},
        {.width = 1536, .height = 2048, .dotsPerInch = 264, .isTablet = true},
        {.width = 2048, .height = 1536, .dotsPerInch = 264, .isTablet = true},
        {.width = 1920, .height = 1058, .dotsPerInch = 411, .isMaximized = true},
    };
    // All draws below come from this one sequence, so their order matters: a draw that is added or
    // moved changes what the later ones yield for the same case number.
    Chance chance(caseNumber);
    DeviceFacts& device = DeviceFacts::Current();
    Screen::Set(device.screen = chance.OneOf(SCREENS));
    device.country = chance.OneOf({"DE", "US"}); // each has privacy rules of its own
    device.language = chance.OneOf({"en", "de", "ja"});
    device.sdkLevel = chance.OneOf({29, 33});

    Settings& settings = Settings::Shared();
    settings.Set("services.assumeNetwork", true);
    settings.Set("services.ads.interstitials", chance.OneIn(2));
    settings.Set("services.ads.banners", chance.OneIn(3));
    settings.Set("services.ads.seconds", chance.OneOf({0.0, 0.5, 0.5, 2.0, 60.0}));
    settings.Set("services.notifications.areAllowed", chance.OneIn(2));
    settings.Set("services.supportDesk.unreadCount", chance.Range(0, 2));
    // The handler captures this object, which is why the destructor must replace it.
    SetAddressHandler([this](const std::string& address) { // no browser opens
        openedPages.push_back(address);
        return ShowStandInFor(address);
    });
    settings.Set("services.supportDesk.page", "https://help.example/");
    JsonObject adParameters;
    // Integer division keeps the version for eight starts in a row: starts 0 to 7 give 2025, and 8
    // to 15 give 2026.
    if (chance.OneIn(2)) // new terms, now and then
        adParameters["TermsOfServiceUpdatePromptVersion"] = std::to_string(2025 + startNumber / 8);
    if (chance.OneIn(2)) // a newer version is in the store
        adParameters["UpdatePromptVersionNumber"] = 2;
    if (chance.OneIn(2))
        adParameters["surveyUrl"] = "https://survey.example/";
    // Cases 4, 9, 14 and so on. The servers must be started before their address can be put into
    // the parameters.
    if (caseNumber % 5 == 4) {
        StartServers();
        adParameters["CpxEndpointUrl"] = servers->peer.Url("/config");
        adParameters["CpxTrayResults"] = true;
    }
    settings.Set("services.adParameters", adParameters);
    // How many videos may continue one level.
    settings.Set("services.remoteConfiguration",
                 JsonObject{{"max_times_can_watch_rv_to_continue", chance.OneOf({1, 50})}});
}

void Surroundings::StartServers()
{
    servers.emplace();
    servers->Serve({servers->App("Solitaire"), servers->App("Sudoku"), servers->App("Words")});
}

std::vector<std::string> Surroundings::TakeOpenedPages()
{
    // The exchange leaves an empty list behind, so that each page is handed over once.
    return servers ? servers->opened.Take() : std::exchange(openedPages, {});
}

bool Surroundings::IsExpectedError(std::string_view error)
{
    // The stumble may stand anywhere within a longer message. The last pattern fixes only the
    // beginning and the end, as the text between may vary.
    return error.find(STUMBLE) != error.npos ||
           error == "Could not resolve all Firebase dependencies: Unavailable" ||
           (error.starts_with("[Firebase]") && error.ends_with("The server can't be reached."));
}

std::string Surroundings::ChangeService(Chance& chance)
{
    // Each branch gets its share of what the earlier ones left over. Without servers that makes
    // 1/5 for the network, 4/15 for the answers, 2/15 for the mood of ads, 1/10 for their length
    // and 3/10 for the services at the end.
    if (chance.OneIn(5)) {
        DeviceFacts::Current().isOnline = !chance.OneIn(3);
        return DeviceFacts::Current().isOnline ? "online" : "offline";
    }
    if (servers && chance.OneIn(4)) {
        const char* path = chance.OneOf({"/identity/token", "/time/now", "/privacy/version"});
        const bool fails = chance.OneIn(2);
        servers->peer.Answer(path, fails ? std::optional(WebPeer::Reply{.status = 503}) : std::nullopt);
        return Format("{0} {1}", path, fails ? "fails" : "works");
    }
    if (chance.OneIn(3)) {
        // A value that is listed twice is twice as likely, here no delay at all. Both settings are
        // drawn each time, and the text reads them back, so it tells what now holds.
        Settings::Shared().Set("services.answerSeconds", chance.OneOf({0.0, 0.0, 0.3, 2.0, 4.0, 15.0}));
        Settings::Shared().Set("services.answersTwice", chance.OneIn(3));
        return Format("answers take {0} s{1}", Settings::Shared().Float("services.answerSeconds"),
                      Settings::Shared().Bool("services.answersTwice") ? " and come twice" : "");
    }
    if (chance.OneIn(4)) {
        using enum FickleAds::Mood;
        ads.mood = chance.OneOf({Ready, Ready, Slow, Slow, Endless});
        return Format("ads are {0}", NameOf(ads.mood));
    }
    if (chance.OneIn(4)) {
        Settings::Shared().Set("services.ads.seconds", chance.OneOf({0.0, 0.5, 3.0, 30.0, 60.0, 120.0}));
        return Format("ads take {0} s", Settings::Shared().Float("services.ads.seconds"));
    }
    struct Service {
        const char* setting;
        std::vector<const char*> faults;
    };
    // From here on this name hides the member of the same name, which the branch for moods above
    // still uses.
    static const Service ads{"ads.behaviour", {"silent", "fails", "skips", "hangs"}};
    static const Service others[] = {
        {"remoteConfigurationBehaviour", {"fails", "hangs"}},
        {"eventData.behaviour", {"fails", "hangs"}},
        {"sessionAnalytics.behaviour", {"fails", "hangs"}},
        {"appAnalytics.behaviour", {"fails", "hangs"}},
        {"attribution.behaviour", {"fails", "hangs"}},
        {"crashReports.behaviour", {"fails", "hangs"}},
        {"storeReview.behaviour", {"hangs"}},
        {"notifications.behaviour", {"hangs"}},
        {"supportDesk.behaviour", {"hangs"}},
    };
    // Ads get a third of the draws; the nine others share the rest, 2/27 each. Half of all draws
    // then set "works", which is how an earlier fault ends.
    const Service service = chance.OneIn(3) ? ads : chance.OneOf(others);
    const char* behaviour = chance.OneIn(2) ? "works" : chance.OneOf(service.faults);
    Settings::Shared().Set(Format("services.{0}", service.setting), behaviour);
    return Format("{0} {1}", service.setting, behaviour);
}

} // namespace vorpex
