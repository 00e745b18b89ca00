/*
 * Gives static access to one source of ad params, which SetSource installs and Close removes.
 * Callbacks that come too early gather in a list until the source's owner calls
 * CallReadyCallbacks. The getters ask the source even before its values have arrived.
 */
#include "core/remote/KESAdParams.h"

#include "core/remote/KESAdParamsProvider.h"
#include "platform/scene/World.h"

#include <utility>

namespace vorpex
{
namespace
{

Ref<KESAdParamsProvider> paramsSource;
std::vector<Listener<>> waitingForParams;

} // namespace

bool KESAdParams::AreReady()
{
    return paramsSource && paramsSource->adParamsReceived();
}

void KESAdParams::RegisterOnAdParamsReadyCB(const Listener<>& callback)
{
    if (AreReady())
        return callback();
    // A callback that is registered twice while waiting moves to the end of the list and is still
    // called once.
    std::erase(waitingForParams, callback);
    waitingForParams.push_back(callback);
}

int KESAdParams::GetInt(std::string_view key, int defaultValue)
{
    return paramsSource ? paramsSource->GetInt(key, defaultValue) : defaultValue;
}

bool KESAdParams::GetBool(std::string_view key, bool defaultValue)
{
    return paramsSource ? paramsSource->GetBool(key, defaultValue) : defaultValue;
}

std::string KESAdParams::GetString(std::string_view key, std::string_view defaultValue)
{
    return paramsSource ? paramsSource->GetString(key, defaultValue) : std::string(defaultValue);
}

std::optional<std::vector<std::string>> KESAdParams::GetArray(std::string_view key)
{
    return paramsSource ? paramsSource->GetArray(key) : std::vector<std::string>();
}

void KESAdParams::SetSource(KESAdParamsProvider& source)
{
    paramsSource = source;
}

// The list is emptied before the first call, so a callback that registers another one meanwhile
// adds to a new list and doesn't change the one being walked.
void KESAdParams::CallReadyCallbacks()
{
    // One feature that fails must not leave the others without their values.
    for (const Listener<>& listener : std::exchange(waitingForParams, {}))
        World::Guarded("Taking over the ad params", listener);
}

void KESAdParams::Close()
{
    paramsSource = nullptr;
    waitingForParams.clear();
}

} // namespace vorpex
