#pragma once

#include "core/containers/KESEvent.h"
#include "platform/base/Json.h"

#include <optional>
#include <string>

namespace vorpex
{

/// The identifiers of the player's device. The advertising identifier has to be asked for; its answer arrives
/// later.
class KESUserDeviceInfo
{
public:
    static bool adInfoReady();
    /// Empty, with a message, before it has arrived.
    static std::string deviceAdvertisingId();
    /// The player has limited ad tracking.
    static bool deviceLatEnabled();

    /// Calls back at once when the identifier is known. A failed request may be repeated.
    static void GetAdvertisingIdAsync(const Listener<const std::string&>& callbackIDFA);
    /// Asks anew, after the player's answer to the tracking question may have changed it.
    static void RefreshAdvertisingIDAsync(const Listener<>& callback);
    /// The system's answer goes to this receiver, which passes it on to HandleAdvertisingIdInitiallyFetched.
    /// Without one it is taken as it comes.
    static void SetAdvertisingIdReceiver(Listener<const std::string&> receiver);
    static void HandleAdvertisingIdInitiallyFetched(const std::string& advertisingId, bool trackingEnabled,
                                                    const std::string& errorMessage);
    static void SetAdvertisingID(const std::string& advertisingId, bool trackingEnabled,
                                 const std::string& errorMessage);

    static const std::string& GetAndroidID();
    /// Supplies the player's id in all games of the maker. The ad manager sets it.
    static void SetCrossAppIdSource(std::function<std::string()> source);
    /// "GAID", "GID" and "vq_global_id", as far as they are known, for requests about the player's data.
    static void AddDeviceIdentifiersToDictionary(JsonObject& dataDictionary);

    /// For a new run within one process.
    static void Reset();
};

} // namespace vorpex
