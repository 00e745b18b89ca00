#include "core/localization/KESLocalization.h"

#include "platform/base/AssetFiles.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/text/Font.h"

namespace vorpex
{
std::shared_ptr<const LocalizationLanguageAsset>
LocalizationLanguageAsset::Load(std::string_view languageCode)
{
    const std::optional<Path> file =
        FindAssetFile("texts/" + ToLowerAscii(std::string(languageCode)) + ".json");
    if (!file)
        return nullptr;
    FileResult result;
    const std::optional<std::string> text = ReadFile(*file, &result);
    if (!text) {
        LogError(result.message);
        return nullptr;
    }
    Json json;
    try {
        json = Json::Parse(*text, Json::Comments::Allowed);
    } catch (const JsonError& error) {
        LogError(Format("{0}: {1}", file->string(), error.what()));
        return nullptr;
    }

    auto asset = std::make_shared<LocalizationLanguageAsset>();
    asset->_language = json["language"].TextOr(languageCode);
    if (const std::string* font = json["fallbackFont"].AsText())
        asset->_fallbackFont = AssetLibrary::Shared().Load<Font>(*font);
    const JsonObject* const texts = json["texts"].AsObject();
    if (!texts) {
        LogError(Format("{0} has no \"texts\"", file->string()));
        return nullptr;
    }
    std::unordered_map<std::string_view, LocKey> keys;
    for (const EnumName& row : EnumNames<LocKey>::rows)
        keys.emplace(row.name, static_cast<LocKey>(row.value));
    for (const auto& [name, value] : *texts) {
        const auto key = keys.find(name);
        if (key == keys.end() || !value.AsText())
            LogError(Format("{0}: \"{1}\" is no text of a known key", file->string(), name));
        else
            asset->translationValues[key->second] = *value.AsText();
    }
    return asset;
}

const std::string* LocalizationLanguageAsset::GetTranslation(LocKey localizationId) const
{
    const auto text = translationValues.find(localizationId);
    if (text != translationValues.end())
        return &text->second;
    LogError(Format("There was no translation for {0} in the {1} language. Make sure your localization is "
                    "up-to-date",
                    static_cast<int>(localizationId), _language));
    return nullptr;
}

} // namespace vorpex
