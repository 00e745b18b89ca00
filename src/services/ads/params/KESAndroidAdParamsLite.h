#pragma once

#include "core/remote/KESAdParamsProvider.h"

namespace vorpex
{

/// The ad params without the advertising library: the source of a game that loads no ads.
class KESAndroidAdParamsLite : public KESAdParamsProvider
{
public:
    explicit KESAndroidAdParamsLite(const std::string& paramsName);

    std::string GetString(std::string_view key, std::string_view defaultValue) const override;
    int GetInt(std::string_view key, int defaultValue) const override;
    bool GetBool(std::string_view key, bool defaultValue) const override;
    std::optional<Texts> GetArray(std::string_view key) const override;

private:
    void CallAdParamReadyCB();
};

} // namespace vorpex
