/*
 * Serves ad params from a JSON file shipped with the game. The constructor loads the file at once
 * and announces readiness through the main thread's queue. The getters then read from the "Params"
 * object and fall back to the caller's default, or to null for arrays.
 */
#include "services/ads/params/KESBuiltInAdParams.h"

#include "core/containers/KESLogger.h"
#include "platform/base/Numbers.h"
#include "platform/device/MainThread.h"
#include "platform/scene/TextAsset.h"

namespace vorpex
{

KESBuiltInAdParams::KESBuiltInAdParams(const std::string& fileName)
{
    LoadAdParamsFromDisk("BuiltInAdparams/" + fileName);
    // Posted rather than called, so the creator can subscribe first. It is sent after a failed
    // load too: the game then goes on with default values instead of waiting.
    MainThread::Post(Listener<>(*this, [this] { OnAdParamsReady(); }));
}

void KESBuiltInAdParams::LoadAdParamsFromDisk(const std::string& path)
{
    std::string problem;
    const auto file = std::dynamic_pointer_cast<TextAsset>(
        AssetLibrary::Shared().TryLoad(typeid(TextAsset), path, problem));
    if (!file)
        return KESLogger::LogErrorFormat("Could not find adparams at path: \"{0}\"", path);
    // Unreadable JSON becomes an empty value, which has no "Params" object, so both cases end in
    // the one error below.
    parameters = Json::TryParse(file->Bytes()).value_or(Json())["Params"];
    if (!parameters.AsObject())
        KESLogger::LogErrorFormat("Unable to parse ad params from file: \"{0}\"", path);
}

std::string KESBuiltInAdParams::GetString(std::string_view key, std::string_view defaultValue) const
{
    return parameters[key].TextOr(defaultValue);
}

int KESBuiltInAdParams::GetInt(std::string_view key, int defaultValue) const
{
    const Json& value = parameters[key];
    // Numbers may also be written as text: "12" gives 12, while "abc" gives the default.
    return value.AsText() ? ParseInt(*value.AsText()).value_or(defaultValue) : value.IntOr(defaultValue);
}

bool KESBuiltInAdParams::GetBool(std::string_view key, bool defaultValue) const
{
    return parameters[key].BoolOr(defaultValue);
}

std::optional<KESAdParamsProvider::Texts> KESBuiltInAdParams::GetArray(std::string_view key) const
{
    const JsonArray* items = parameters[key].AsArray();
    if (!items)
        return std::nullopt;
    Texts texts;
    for (const Json& item : *items) {
        // One entry that is no text rejects the whole list: ["a", 1] gives null, not ["a"]. An
        // empty array gives an empty list, which differs from a missing key.
        if (!item.AsText())
            return std::nullopt;
        texts.push_back(*item.AsText());
    }
    return texts;
}

} // namespace vorpex
