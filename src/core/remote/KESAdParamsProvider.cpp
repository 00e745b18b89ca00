/*
 * Keeps the ready state and callbacks that sources of ad params share, and unpacks their wrapped
 * arrays.
 */
#include "core/remote/KESAdParamsProvider.h"

#include "core/containers/KESLogger.h"
#include "platform/base/Json.h"

namespace vorpex
{

void KESAdParamsProvider::SetOnAdParamsReadyCB(const OnAdParamsReadyCB& callback)
{
    if (areReceived)
        return callback();
    // Removed first, so that registering the same callback again doesn't make it run twice per
    // signal.
    onAdParamsReady -= callback;
    onAdParamsReady += callback;
}

void KESAdParamsProvider::OnAdParamsReady()
{
    // Set before the callbacks run, so that one which asks adParamsReceived() gets true.
    areReceived = true;
    onAdParamsReady();
}

KESAdParamsProvider::Texts KESAdParamsProvider::AdParamArrayWrapperStringToArray(std::string_view text)
{
    if (text.empty())
        return {};
    Texts texts;
    try {
        const Json wrapper = Json::Parse(text);
        // An item that isn't a text is kept as its JSON, so ["a", 5] gives "a" and "5".
        if (const JsonArray* items = wrapper["arraydata"].AsArray())
            for (const Json& item : *items)
                texts.push_back(item.AsText() ? *item.AsText() : item.Write());
    } catch (const JsonError& error) {
        KESLogger::LogException(error);
    }
    return texts;
}

} // namespace vorpex
