// Ad params for one test.
#pragma once

#include "core/remote/KESAdParams.h"
#include "core/remote/KESAdParamsProvider.h"
#include "platform/base/Json.h"

namespace vorpex
{

/// The values arrive when this is made, and are forgotten with it; waiting callbacks run at once. In the
/// game's own scene, set `services.adParameters` before it starts instead.
///
///     const GivenAdParams adParams({{"ReplaceLevel3", 8}});
class GivenAdParams : public KESAdParamsProvider
{
public:
    explicit GivenAdParams(JsonObject argValues = {}) : values(std::move(argValues))
    {
        KESAdParams::SetSource(*this);
        OnAdParamsReady();
        KESAdParams::CallReadyCallbacks();
    }

    std::string GetString(std::string_view key, std::string_view fallback) const override
    {
        const Json& value = values[key];
        return value.TextOr(value.IsNull() ? std::string(fallback) : value.Write());
    }
    int GetInt(std::string_view key, int fallback) const override { return values[key].IntOr(fallback); }
    bool GetBool(std::string_view key, bool fallback) const override { return values[key].BoolOr(fallback); }
    std::optional<Texts> GetArray(std::string_view key) const override
    {
        return AdParamArrayWrapperStringToArray(Json(JsonObject{{"arraydata", values[key]}}).Write());
    }

private:
    Json values;
};

} // namespace vorpex
