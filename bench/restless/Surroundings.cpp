#include "Surroundings.h"

#include "platform/base/Format.h"

namespace vorpex
{

Surroundings::Surroundings(int caseNumber)
{
    constexpr Screen::Facts screens[] = {
        {.width = 1080, .height = 2160, .dotsPerInch = 420},
        {.width = 720, .height = 1280, .dotsPerInch = 320},
        {.width = 1080, .height = 2400, .dotsPerInch = 420, .insetTop = 110, .insetBottom = 48},
        {.width = 1536, .height = 2048, .dotsPerInch = 264, .isTablet = true},
        {.width = 2048, .height = 1536, .dotsPerInch = 264, .isTablet = true},
        {.width = 1920, .height = 1058, .dotsPerInch = 411, .isMaximised = true},
    };
    Chance chance(caseNumber);
    DeviceFacts& device = DeviceFacts::Current();
    Screen::Set(device.screen = chance.OneOf(screens));
    device.country = chance.OneOf({"DE", "US"}); // each has privacy rules of its own
    device.language = chance.OneOf({"English", "German", "Japanese"});
    device.sdkLevel = chance.OneOf({29, 33});

    Settings& settings = Settings::Shared();
    settings.Set("services.assumeNetwork", true);
    settings.Set("services.ads.interstitials", chance.OneIn(2));
    settings.Set("services.ads.banners", chance.OneIn(3));
    settings.Set("services.ads.seconds", chance.OneOf({0.0, 0.5, 0.5, 2.0}));
    settings.Set("services.notifications.areAllowed", chance.OneIn(2));
    settings.Set("services.supportDesk.unreadCount", chance.Range(0, 2));
    SetAddressHandler(ShowStandInFor); // no browser opens
    if (caseNumber % 5 == 4)
        StartServers();
}

void Surroundings::StartServers()
{
    servers.emplace();
    servers->Serve({servers->App("Solitaire"), servers->App("Sudoku"), servers->App("Words")});
    Settings::Shared().Set(
        "services.adParameters",
        JsonObject{{"CpxEndpointUrl", servers->peer.Url("/config")}, {"CpxTrayResults", true}});
}

bool Surroundings::IsReportOfFailingService(std::string_view error)
{
    return error == "Could not resolve all Firebase dependencies: Unavailable" ||
           (error.starts_with("[Firebase]") && error.ends_with("The server can't be reached."));
}

std::string Surroundings::ChangeService(Chance& chance)
{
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
    struct Service {
        const char* setting;
        std::vector<const char*> faults;
    };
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
    const Service service = chance.OneIn(3) ? ads : chance.OneOf(others);
    const char* behaviour = chance.OneIn(2) ? "works" : chance.OneOf(service.faults);
    Settings::Shared().Set(Format("services.{0}", service.setting), behaviour);
    return Format("{0} {1}", service.setting, behaviour);
}

} // namespace vorpex
