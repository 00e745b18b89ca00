/*
 * Loads one language's texts from a JSON file into a map by key. Load has Read find and parse the
 * file, then matches the names in it with the compiled keys and, if given the English asset,
 * copies over what is missing. After that, GetTranslation is a plain lookup that never consults
 * English itself, so gaps must be filled while loading.
 */
#include "core/localization/KESLocalization.h"

#include "core/containers/KESLogger.h"
#include "platform/base/AssetFiles.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/text/Font.h"

namespace vorpex
{

// The code is lowered to match the file's name: "en-US" gives "texts/en-us.json".
static std::string FileOf(std::string_view languageCode)
{
    return "texts/" + ToLowerAscii(std::string(languageCode)) + ".json";
}

// A language without a file is no error and gives nullopt silently. A file that can't be read or
// parsed is logged first.
std::optional<Json> LocalizationLanguageAsset::Read(std::string_view languageCode)
{
    const std::optional<Path> file = FindAssetFile(FileOf(languageCode));
    if (!file)
        return std::nullopt;
    FileResult result;
    const std::optional<std::string> text = ReadFile(*file, &result);
    if (!text) {
        KESLogger::LogError(result.message);
        return std::nullopt;
    }
    try {
        return Json::Parse(*text, Json::Comments::Allowed);
    } catch (const JsonError& error) {
        KESLogger::LogError(Format("{0}: {1}", file->string(), error.what()));
        return std::nullopt;
    }
}

std::shared_ptr<const LocalizationLanguageAsset>
LocalizationLanguageAsset::Load(std::string_view languageCode, const LocalizationLanguageAsset* english)
{
    const std::optional<Json> file = Read(languageCode);
    if (!file)
        return nullptr;
    const Json& json = *file;
    auto asset = std::make_shared<LocalizationLanguageAsset>();
    asset->_language = json["language"].TextOr(languageCode);
    asset->cultureName = json["culture"].TextOr("");
    if (const std::string* font = json["fallbackFont"].AsText())
        asset->_fallbackFont = AssetLibrary::Shared().Load<Font>(*font);
    const JsonObject* const texts = json["texts"].AsObject();
    if (!texts) {
        KESLogger::LogError(Format("{0} has no \"texts\"", FileOf(languageCode)));
        return nullptr;
    }
    // The file names its keys, while the asset stores them by value, so the names are turned round
    // into a map once instead of searching the rows for each text.
    std::unordered_map<std::string_view, LocKey> keys;
    for (const EnumName& row : EnumNames<LocKey>::ROWS)
        keys.emplace(row.name, static_cast<LocKey>(row.value));
    // A bad entry is logged and skipped; the rest of the language still loads.
    for (const auto& [name, value] : *texts) {
        const auto key = keys.find(name);
        if (key == keys.end() || !value.AsText())
            KESLogger::LogError(Format("{0}: \"{1}\" is no text of a known key", FileOf(languageCode), name));
        else
            asset->translationValues[key->second] = *value.AsText();
    }
    // Runs after the language's own texts are in, because only keys still absent may take the
    // English text.
    if (english)
        asset->FillGapsFrom(*english);
    return asset;
}

void LocalizationLanguageAsset::FillGapsFrom(const LocalizationLanguageAsset& english)
{
    std::string missing;
    for (const EnumName& row : EnumNames<LocKey>::ROWS) {
        const auto text = english.translationValues.find(static_cast<LocKey>(row.value));
        // insert never overwrites, and its second result is true only if the key was absent. So
        // translated texts stay, and only borrowed ones are listed in the warning.
        if (text != english.translationValues.end() && translationValues.insert(*text).second)
            missing += Format("{0}{1}", missing.empty() ? "" : ", ", row.name);
    }
    if (!missing.empty())
        LogWarning(Format("{0} has no text yet for {1}; English takes its place", _language, missing));
}

// The pointer leads into this asset's map, so it must not outlive the asset. A missing text is
// logged and gives nullptr, which callers must check.
const std::string* LocalizationLanguageAsset::GetTranslation(LocKey localizationId) const
{
    const auto text = translationValues.find(localizationId);
    if (text != translationValues.end())
        return &text->second;
    KESLogger::LogError(
        Format("There was no translation for {0} in the {1} language. Make sure your localization is "
               "up-to-date",
               static_cast<int>(localizationId), _language));
    return nullptr;
}

} // namespace vorpex
