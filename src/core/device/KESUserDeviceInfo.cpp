/*
 * Holds the device's identifiers for the whole process and hands them out, fetching the
 * advertising one asynchronously. Callers of GetAdvertisingIdAsync queue up until
 * HandleAdvertisingIdInitiallyFetched stores the answer and calls them; only the first of them
 * starts a request. The state lives in the file's own variables, with no locking, and the getters
 * for the advertising data give empty or false until the answer is in.
 */
#include "core/device/KESUserDeviceInfo.h"

#include "core/containers/KESLogger.h"
#include "core/device/AndroidServices.h"

#include <utility>
#include <vector>

namespace vorpex
{
namespace
{

struct AdvertisingInfo {
    bool isRequested = false;
    bool isReceived = false;
    std::string id;
    bool isTrackingLimited = false;
    std::vector<Listener<const std::string&>> onReady;
};
AdvertisingInfo advertising;
std::function<std::string()> crossAppIdSource;
std::optional<std::string> cachedAndroidID;
Listener<const std::string&> advertisingIdReceiver;

void RequestAdvertisingId()
{
    // Set before the call, so that a caller arriving meanwhile only joins the queue. If the call
    // throws, the flag is taken back and the next GetAdvertisingIdAsync asks again.
    advertising.isRequested = true;
    try {
        AndroidServices::Current().RequestAdvertisingId([](const std::string& id) {
            // The receiver is looked up when the answer arrives, so one set after the request
            // still gets it. It then has to call HandleAdvertisingIdInitiallyFetched, or the
            // waiting listeners aren't called.
            if (advertisingIdReceiver && !advertisingIdReceiver.IsOrphan())
                return advertisingIdReceiver(id);
            KESUserDeviceInfo::HandleAdvertisingIdInitiallyFetched(
                id, !AndroidServices::Current().IsLimitAdTrackingEnabled(), "");
        });
    } catch (...) {
        advertising.isRequested = false;
        throw;
    }
}

} // namespace

bool KESUserDeviceInfo::adInfoReady()
{
    return advertising.isReceived;
}

std::string KESUserDeviceInfo::deviceAdvertisingId()
{
    if (!advertising.isReceived)
        KESLogger::LogError(
            "KESUserDeviceInfo.deviceAdvertisingId - Unable to access advertising ID before it is "
            "requested! Make sure you request Async or check AdInfoReady");
    return advertising.isReceived ? advertising.id : "";
}

bool KESUserDeviceInfo::deviceLatEnabled()
{
    if (!advertising.isReceived)
        KESLogger::LogError(
            "KESUserDeviceInfo.deviceLatEnabled - Unable to access deviceLatEnabled before it is "
            "requested! Make sure you request Async or check AdInfoReady");
    return advertising.isReceived && advertising.isTrackingLimited;
}

void KESUserDeviceInfo::GetAdvertisingIdAsync(const Listener<const std::string&>& callbackIDFA)
{
    if (!callbackIDFA)
        return;
    if (advertising.isReceived)
        return callbackIDFA(advertising.id);
    advertising.onReady.push_back(callbackIDFA);
    if (!advertising.isRequested)
        RequestAdvertisingId();
}

void KESUserDeviceInfo::RefreshAdvertisingIDAsync(const Listener<>& callback)
{
    // Clearing both flags makes the next line queue the callback and send a new request, instead
    // of answering with the old identifier.
    advertising.isRequested = advertising.isReceived = false;
    GetAdvertisingIdAsync([callback](const std::string&) { callback(); });
}

void KESUserDeviceInfo::SetAdvertisingIdReceiver(Listener<const std::string&> receiver)
{
    advertisingIdReceiver = std::move(receiver);
}

void KESUserDeviceInfo::HandleAdvertisingIdInitiallyFetched(const std::string& advertisingId,
                                                            bool trackingEnabled,
                                                            const std::string& errorMessage)
{
    SetAdvertisingID(advertisingId, trackingEnabled, errorMessage);
    advertising.isReceived = true;
    // The queue is emptied before the calls, so a listener that asks for a refresh joins a new
    // queue and doesn't alter the one being walked.
    for (const auto& listener : std::exchange(advertising.onReady, {}))
        listener(advertising.id);
}

// Stores the values only: it neither marks them as received nor calls the waiting listeners. An
// error is logged, but the values are stored all the same.
void KESUserDeviceInfo::SetAdvertisingID(const std::string& advertisingId, bool trackingEnabled,
                                         const std::string& errorMessage)
{
    advertising.id = advertisingId;
    advertising.isTrackingLimited = !trackingEnabled;
    if (!errorMessage.empty())
        KESLogger::LogError(errorMessage);
}

const std::string& KESUserDeviceInfo::GetAndroidID()
{
    // An empty answer is cached as well; only Reset leads to a new query.
    if (!cachedAndroidID)
        cachedAndroidID = AndroidServices::Current().AndroidId();
    return *cachedAndroidID;
}

void KESUserDeviceInfo::SetCrossAppIdSource(std::function<std::string()> source)
{
    crossAppIdSource = std::move(source);
}

void KESUserDeviceInfo::AddDeviceIdentifiersToDictionary(JsonObject& dataDictionary)
{
    if (advertising.isReceived && !advertising.id.empty())
        dataDictionary["GAID"] = advertising.id;
    if (!GetAndroidID().empty())
        dataDictionary["GID"] = GetAndroidID();
    if (const std::string id = crossAppIdSource ? crossAppIdSource() : ""; !id.empty())
        dataDictionary["vq_global_id"] = id;
}

void KESUserDeviceInfo::Reset()
{
    // Drops the waiting listeners uncalled. The receiver and the source of the cross-app id stay
    // set.
    advertising = {};
    cachedAndroidID.reset();
}

} // namespace vorpex
