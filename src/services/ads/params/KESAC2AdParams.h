/*
 * Answers ad param queries straight from the advertising library and keeps no copy, so each read
 * sees the library's current value. The library's ready event is passed on as the provider's own.
 */
#pragma once

#include "core/remote/KESAdParamsProvider.h"
#include "services/ads/sdk/AdControl.h"

namespace vorpex
{

/// The ad params of the advertising library: the source of a game that shows ads.
class KESAC2AdParams : public KESAdParamsProvider
{
public:
    // The controller is held by reference and must outlive this object. Params that were ready
    // before this subscription are not looked for here.
    explicit KESAC2AdParams(AdControl& argAdController) : adController(argAdController)
    {
        adController.adParamsReady += Bind<&KESAC2AdParams::OnAC2AdParamsReady>(*this);
    }

    std::string GetString(std::string_view key, std::string_view defaultValue) const override
    {
        return adController.getAdparamString(key, defaultValue);
    }
    int GetInt(std::string_view key, int defaultValue) const override
    {
        return adController.getAdparamInt(key, defaultValue);
    }
    bool GetBool(std::string_view key, bool defaultValue) const override
    {
        return adController.getAdparamBool(key, defaultValue);
    }
    std::optional<Texts> GetArray(std::string_view key) const override
    {
        // The library hands arrays over as text, so a missing key reaches the parser as an empty
        // text.
        return AdParamArrayWrapperStringToArray(adController.getAdparamArray(key, ""));
    }

private:
    void OnAC2AdParamsReady() { OnAdParamsReady(); }

    AdControl& adController;
};

} // namespace vorpex
