// The list of promoted apps, shown on the map and offered in a message box.
#include "Entrance.h"

#include "framework/promotion/DOVCrossPromoManager.h"
#include "platform/device/HttpClient.h"
#include "support/MadeUpApps.h"
#include "support/MapStage.h"

namespace vorpex
{
namespace
{

std::vector<std::string> MakeSeeds()
{
    MadeUpApps apps;
    return {MadeUpApps::Configuration({apps.App("Tiles"), apps.App("Words")})};
}

// Stands in for all servers and chooses by the address. Only the reply to "/config" carries the
// fuzzed text; the token and the pictures are well formed.
HttpReply Answer(const HttpRequest& request, const std::string& configuration)
{
    if (request.url.find("/config") != std::string::npos)
        return {.status = 200, .body = configuration};
    if (request.url.find("/token") != std::string::npos)
        return {.status = 200, .body = R"({"token": "a", "expiresAt": "2100-01-01"})"};
    // Any other request is answered as one for a picture: four zeroed pixels for 2 by 2.
    return {.status = 200, .body = EncodePng({2, 2, std::vector<Color32>(4)})};
}

void Take(const std::string& configuration)
{
    const ChangeableDevice changeable;
    changeable.settings->Set("services.assumeNetwork", true);
    // The addresses here and in web.identity contain the "/config" and "/token" that Answer looks
    // for. Settings and responder are in place before the stage is made.
    changeable.settings->Set(
        "services.adParameters",
        JsonObject{{"CpxEndpointUrl", "http://a.example/config"}, {"CpxTrayResults", true}});
    changeable.settings->Set("web.identity",
                             JsonObject{{"baseUrl", "http://a.example/token"}, {"secretKey", "a"}});
    HttpClient::SetResponder([&](const HttpRequest& request) { return Answer(request, configuration); });
    MapStage<Stage> game(1);
    DOVCrossPromoManager::instance->Initialize("a"); // offers count from the next start
    DOVCrossPromoManager::instance->DisplayBurstPromotionForDate(DateTime(2024, 5, 17));
    game.Frames(60);
    // The responder refers to configuration, which belongs to the caller, so it must be gone
    // before this function returns.
    HttpClient::SetResponder({});
}

} // namespace

const Entrance promotions{&MakeSeeds, &Take};

} // namespace vorpex
