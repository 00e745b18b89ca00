/*
 * A source of ad params that has none of its own: reads hand back what the caller passed in or
 * nothing, and readiness is signalled while the callback is being set.
 */
#pragma once

#include "core/remote/KESAdParamsProvider.h"

namespace vorpex
{

/// Is ready at once, and answers every read with the caller's default.
class KESDummyAdParams : public KESAdParamsProvider
{
public:
    std::string GetString(std::string_view, std::string_view defaultValue) const override
    {
        return std::string(defaultValue);
    }
    int GetInt(std::string_view, int defaultValue) const override { return defaultValue; }
    bool GetBool(std::string_view, bool defaultValue) const override { return defaultValue; }
    std::optional<Texts> GetArray(std::string_view) const override { return std::nullopt; }

    void SetOnAdParamsReadyCB(const OnAdParamsReadyCB& callback) override
    {
        KESAdParamsProvider::SetOnAdParamsReadyCB(callback);
        // Comes after the base has stored the callback; signalled earlier, this readiness would
        // miss it.
        OnAdParamsReady();
    }
};

} // namespace vorpex
