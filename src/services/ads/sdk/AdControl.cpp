/*
 * Picks the client for the platform and stores it in the static adc, which the methods of
 * AdControl forward to.
 */
#include "services/ads/sdk/AdControl.h"

#include "services/ads/sdk/AndroidAdControl2Client.h"
#include "services/ads/sdk/InactiveClient.h"

namespace vorpex
{
namespace AdControl2ClientFactory
{

static std::unique_ptr<IAdControl2Client>
getAdControl2Client(IAdControl2Listener& listener, AdControlPlatforms platform, const AdService::Setup& setup)
{
    if (platform != AdControlPlatforms::Android)
        return std::make_unique<InactiveClient>();
    return std::make_unique<AndroidAdControl2Client>(listener, setup);
}

} // namespace AdControl2ClientFactory

AdControl::AdControl(const std::string& paramsName, AdControlPlatforms platform, bool test, bool consent,
                     bool gdpr)
{
    // The new client is built, and on Android the library started, before the assignment destroys
    // the previous client.
    adc = AdControl2ClientFactory::getAdControl2Client(*this, platform, {paramsName, test, consent, gdpr});
}

void AdControl::setLogging(bool log)
{
    // Static, so it can run before the first AdControl has filled adc.
    if (adc)
        adc->setLogging(log);
}

std::string AdControl::getVQXGlobalID()
{
    return Services::Current().ads->Get(AdService::Fact::PlayerId);
}

} // namespace vorpex
