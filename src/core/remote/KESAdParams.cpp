#include "core/remote/KESAdParams.h"

#include "platform/base/Numbers.h"
#include "platform/services/Services.h"

#include <algorithm>
#include <utility>
#include <vector>

namespace vorpex
{

namespace
{

bool areReady = false;
std::vector<Listener<>> waiting;

const Json& Value(std::string_view key)
{
    static const Json none;
    return areReady ? Services::Current().adParameters->Get(key) : none;
}

} // namespace

bool KESAdParams::AreReady()
{
    return areReady;
}

void KESAdParams::RegisterOnAdParamsReadyCB(const Listener<>& argCB)
{
    if (areReady)
        return argCB();
    std::erase(waiting, argCB);
    waiting.push_back(argCB);
}

int KESAdParams::GetInt(std::string_view key, int defaultValue)
{
    const Json& value = Value(key);
    if (const std::string* text = value.AsText())
        return ParseInt(*text).value_or(defaultValue);
    return value.IntOr(defaultValue);
}

bool KESAdParams::GetBool(std::string_view key, bool defaultValue)
{
    return Value(key).BoolOr(defaultValue);
}

std::string KESAdParams::GetString(std::string_view key, std::string_view defaultValue)
{
    const Json& value = Value(key);
    return value.IsNull() || value.AsText() ? value.TextOr(defaultValue) : value.Write();
}

void KESAdParams::HandleReceived()
{
    areReady = true;
    for (const Listener<>& listener : std::exchange(waiting, {}))
        listener();
}

void KESAdParams::Reset()
{
    areReady = false;
    waiting.clear();
}

} // namespace vorpex
