/*
 * Switches the game to a language, or to an artificial one that shows how layouts cope with long
 * texts. For the artificial one the files of the real languages are measured against each other
 * once, key by key, and the winners are written as one more language file, which KESLocalization
 * then loads like the others.
 */
#include "support/Languages.h"

#include "platform/base/Json.h"
#include "platform/base/Text.h"
#include "platform/text/TextLayout.h"
#include "support/AssetFolder.h"

#include <map>

namespace vorpex
{
namespace
{

std::string FileOfLanguage(std::string_view code)
{
    return "texts/" + ToLowerAscii(std::string(code)) + ".json";
}

Json GatherWidestTexts()
{
    // Without tags, since a picture's name may still be a placeholder.
    const TextStyle style{.wraps = false, .hasTags = false};
    // Widths start at 0, so a key whose text is empty in each language gets no entry. Of equally
    // wide texts the first stays: widths of 80, 95 and 95 keep the second.
    std::map<std::string, float> widths;
    JsonObject widest;
    for (const std::string& code : LanguageCodes()) {
        const Path file = FindAssetFile(FileOfLanguage(code)).value();
        const Json language = Json::Parse(ReadFile(file).value(), Json::Comments::Allowed);
        if (!language["fallbackFont"].IsNull())
            continue;
        for (const auto& [key, text] : *language["texts"].AsObject()) {
            const float width = TextLayout::PreferredSize(text.TextOr(""), style).x;
            if (width > widths[key]) {
                widths[key] = width;
                widest[key] = text;
            }
        }
    }
    return widest;
}

} // namespace

std::vector<std::string> LanguageCodes()
{
    std::vector<std::string> codes;
    // GatherWidestTexts opens a file for each code that is left, so these two modes must not get
    // through.
    for (const std::string& code : KESLocalization::GetSupportedLanguageCodes())
        if (code != KESLocalization::SYSTEM_LANGUAGE_CODE && code != KESLocalization::DEBUG_LONGEST_CODE)
            codes.push_back(code);
    return codes;
}

void ShowLanguage(std::string_view code)
{
    if (code != KESLocalization::DEBUG_LONGEST_CODE) {
        KESLocalization::SetLanguage(code);
        return;
    }
    // Static, so that only the first call reads and measures the files.
    static const std::string file = Json(JsonObject{{"texts", GatherWidestTexts()}}).Write();
    // The texts pose as those of a language that the game lacks, which gives them a culture.
    constexpr std::string_view DUTCH = "NL";
    AssetFolder assets(AssetFolder::Others::Visible);
    assets.Write(FileOfLanguage(DUTCH), file);
    KESLocalization::SetLanguage(DUTCH);
}

} // namespace vorpex
