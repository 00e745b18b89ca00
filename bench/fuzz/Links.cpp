// Links that start the game.
#include "Entrance.h"
#include "WholeGame.h"

#include "core/util/KESUtilData.h"
#include "platform/device/Crypto.h"
#include "services/web/KESNetworkingManager.h"

namespace vorpex
{
namespace
{

std::vector<std::string> MakeSeeds()
{
    // The third seed is a code in percent-encoding, with %3a for the colon and %7c for the bar, so
    // that UrlDecode has work to do. Its last amount is the largest 32-bit int.
    return {"vorpex://launch?prgrst=12", "vorpex://launch?mrst=c:500|pu1:3|b1:2|dli:4",
            "vorpex://launch?mrst=c%3a5%7cpu2%3a2147483647",
            "vorpex://launch?abtest=ABTestState&abbucket=New", "vorpex://parameters?reward=5&source=mail#x"};
}

/// Adds the signatures of the codes that give something back.
std::string Sign(std::string link)
{
    // For prgrst=12 this appends prgrsth with the MD5 digest of "12salt". The digest is taken of
    // the decoded code, and a link with neither parameter comes back unchanged.
    for (const std::string parameter : {"prgrst", "mrst"})
        if (const auto code = KESUtil::GetUrlParamByName(parameter, link))
            link += "&" + parameter + "h=" + Md5Hex(KESNetworkingManager::UrlDecode(*code) + "salt");
    return link;
}

void Take(const std::string& link)
{
    const ChangeableDevice changeable;
    // Both salts must equal the text that Sign appends before hashing.
    changeable.settings->Set("restore.levelSalt", "salt");
    changeable.settings->Set("restore.dataSalt", "salt");
    changeable.device->launchUrl = Sign(link);
    StartAndShoot();
}

} // namespace

const Entrance links{&MakeSeeds, &Take};

} // namespace vorpex
