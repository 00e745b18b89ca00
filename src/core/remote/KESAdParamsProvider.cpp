#include "core/remote/KESAdParamsProvider.h"

#include "core/containers/KESLogger.h"
#include "platform/base/Json.h"

namespace vorpex
{

void KESAdParamsProvider::SetOnAdParamsReadyCB(const OnAdParamsReadyCB& argCB)
{
    if (areReceived)
        return argCB();
    onAdParamsReady -= argCB;
    onAdParamsReady += argCB;
}

void KESAdParamsProvider::OnAdParamsReady()
{
    areReceived = true;
    onAdParamsReady();
}

KESAdParamsProvider::Texts KESAdParamsProvider::AdParamArrayWrapperStringToArray(std::string_view argText)
{
    if (argText.empty())
        return {};
    Texts texts;
    try {
        const Json wrapper = Json::Parse(argText);
        if (const JsonArray* items = wrapper["arraydata"].AsArray())
            for (const Json& item : *items)
                texts.push_back(item.AsText() ? *item.AsText() : item.Write());
    } catch (const JsonError& error) {
        KESLogger::LogException(error);
    }
    return texts;
}

} // namespace vorpex
