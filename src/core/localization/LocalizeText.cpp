/*
 * Keeps a label's text in step with its key, its override and the current language. Activation,
 * override changes and language changes all lead to ApplyLocalizationChange, which picks the
 * override before the designer's key and passes the text to Write. Write puts the designer's size
 * tags in, changes the case if asked and sets the label. During a language change,
 * HandleLocalizationWillChange empties the label and HandleLocalizationChanged fills it again.
 */
#include "core/localization/LocalizeText.h"

#include "core/localization/KESLocalization.h"
#include "core/localization/LocKeys.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/text/TextBlock.h"

namespace vorpex
{

VORPEX_COMPONENT(LocalizeText);

namespace
{

constexpr std::string_view SIZE_TAG = "<size=";
constexpr char TAG_TERMINATOR = '>';

/// A size tag without its closing bracket: "<size=60".
struct TagPlace {
    std::size_t start;
    std::size_t length;
};

// Searches a lower-case copy, so "<SIZE=" is found too, and the places are then used on the
// original text. "<size=60>Hi" gives start 0 and length 8, without the bracket. A tag that is
// never closed ends the search.
std::vector<TagPlace> FindSizeTags(const std::string& text)
{
    const std::string searched = ToLowerAscii(text);
    std::vector<TagPlace> tags;
    std::size_t start = 0;
    while ((start = searched.find(SIZE_TAG, start)) != std::string::npos) {
        const std::size_t end = searched.find(TAG_TERMINATOR, start);
        if (end == std::string::npos)
            break;
        tags.push_back({start, end - start});
        start = end;
    }
    return tags;
}

} // namespace

// Checking the key here also spares an object without a key the warning about a missing label.
void LocalizeText::OnEnabled()
{
    if (!BelongsToCode() && ActiveKey() != LocKey::INVALID_KEY)
        ApplyLocalizationChange();
}

TextBlock* LocalizeText::TargetText() const
{
    return Object().GetComponent<TextBlock>();
}

// Without an override or a designer's key, the label keeps what it shows.
void LocalizeText::ApplyLocalizationChange()
{
    TextBlock* const label = TargetText();
    if (!label) {
        LogWarning("No text component was found on the object " + Object().Name());
        return;
    }
    if (isOverriden)
        Write(*label, FormatWith(KESLocalization::currentCulture(),
                                 KESLocalization::GetTranslatedValue(locKeyOverrideId), overrideParams));
    else if (locKeyId != LocKey::INVALID_KEY)
        Write(*label, KESLocalization::GetTranslatedValue(locKeyId));
}

void LocalizeText::Write(TextBlock& label, std::string text)
{
    if (text.find(SIZE_TAG) != std::string::npos)
        text = WithDesignersSizes(label, text);
    switch (stringMod) {
    case StringModification::None:
        break;
    case StringModification::ToUpper:
        text = Culture::Invariant().ToUpper(text);
        break;
    case StringModification::ToLower:
        text = Culture::Invariant().ToLower(text);
        break;
    }
    label.SetText(std::move(text));
}

// Swaps sizes by position: with "<size=60>" in the designer's text, "<size=40>Play" becomes
// "<size=60>Play". The closing bracket comes from the translation, as tags are stored without it.
// Surplus tags in the translation keep their own size.
std::string LocalizeText::WithDesignersSizes(const TextBlock& label, const std::string& text)
{
    if (!origSizeTags) { // the label still shows what its designer wrote
        origSizeTags.emplace();
        for (const TagPlace& tag : FindSizeTags(label.Text()))
            origSizeTags->push_back(label.Text().substr(tag.start, tag.length));
    }
    const std::vector<TagPlace> tags = FindSizeTags(text);
    std::string result;
    std::size_t copied = 0;
    for (std::size_t i = 0; i < tags.size() && i < origSizeTags->size(); ++i) {
        result.append(text, copied, tags[i].start - copied);
        result += (*origSizeTags)[i];
        copied = tags[i].start + tags[i].length;
    }
    return result + text.substr(copied);
}

// Key and arguments are stored, not just the finished text, so that a language change can format
// them anew.
void LocalizeText::SetOverride(LocKey key, std::vector<FormatArgument> formatArgs)
{
    isOverriden = true;
    locKeyOverrideId = key;
    overrideParams = std::move(formatArgs);
    ApplyLocalizationChange();
}

void LocalizeText::RevertOverride()
{
    isOverriden = false;
    locKeyOverrideId = LocKey::INVALID_KEY;
    overrideParams.clear();
    ApplyLocalizationChange();
}

void LocalizeText::HandleLocalizationWillChange()
{
    if (BelongsToCode() || ActiveKey() == LocKey::INVALID_KEY)
        return;
    // Nothing drawn may remain of the old text once its fallback fonts are gone.
    if (TextBlock* const label = TargetText())
        label->SetText("");
}

void LocalizeText::HandleLocalizationChanged()
{
    if (!BelongsToCode())
        ApplyLocalizationChange();
}

// Lists only the designer's settings; the override and the remembered size tags are left out.
void LocalizeText::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    fields("key", locKeyId);
    VORPEX_FIELDS(fields, isSetInCode, stringMod);
}

} // namespace vorpex
