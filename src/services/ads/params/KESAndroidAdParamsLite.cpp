/*
 * Has the platform's ad parameter service fetch the named params and then reads single values from
 * it on demand. Nothing is stored here, so a getter called before the fetch has ended gets
 * whatever the service answers at that moment.
 */
#include "services/ads/params/KESAndroidAdParamsLite.h"

#include "core/managers/KESThreadManager.h"
#include "platform/services/Services.h"

namespace vorpex
{

KESAndroidAdParamsLite::KESAndroidAdParamsLite(const std::string& paramsName)
{
    const Listener<> ready = Bind<&KESAndroidAdParamsLite::CallAdParamReadyCB>(*this);
    // The service's callback does no work itself but moves the ready call to the main thread,
    // where the provider's listeners are then told.
    Services::Current().adParameters->Fetch(paramsName,
                                            [ready] { KESThreadManager::ExecuteOnMainThread(ready); });
}

void KESAndroidAdParamsLite::CallAdParamReadyCB()
{
    // A repeated callback is ignored, so this class announces readiness once.
    if (!adParamsReceived())
        OnAdParamsReady();
}

std::string KESAndroidAdParamsLite::GetString(std::string_view key, std::string_view defaultValue) const
{
    return Services::Current().adParameters->Text(key, defaultValue);
}

int KESAndroidAdParamsLite::GetInt(std::string_view key, int defaultValue) const
{
    return Services::Current().adParameters->Int(key, defaultValue);
}

bool KESAndroidAdParamsLite::GetBool(std::string_view key, bool defaultValue) const
{
    return Services::Current().adParameters->Bool(key, defaultValue);
}

std::optional<KESAdParamsProvider::Texts> KESAndroidAdParamsLite::GetArray(std::string_view key) const
{
    return AdParamArrayWrapperStringToArray(Services::Current().adParameters->ArrayText(key, ""));
}

} // namespace vorpex
