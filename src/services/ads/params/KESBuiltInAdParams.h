#pragma once

#include "core/remote/KESAdParamsProvider.h"
#include "platform/base/Json.h"

namespace vorpex
{

/// Ad params that are packed with the game: `{"Params": {…}}` in `assets/texts/BuiltInAdparams/NAME.json`.
/// Ready in the next frame, also when the file is missing or damaged; every read then gives its default.
class KESBuiltInAdParams : public KESAdParamsProvider
{
public:
    explicit KESBuiltInAdParams(const std::string& fileName);

    std::string GetString(std::string_view key, std::string_view defaultValue) const override;
    int GetInt(std::string_view key, int defaultValue) const override;
    bool GetBool(std::string_view key, bool defaultValue) const override;
    /// Nothing unless the value is a list of texts.
    std::optional<Texts> GetArray(std::string_view key) const override;

private:
    void LoadAdParamsFromDisk(const std::string& path);

    Json parameters;
};

} // namespace vorpex
