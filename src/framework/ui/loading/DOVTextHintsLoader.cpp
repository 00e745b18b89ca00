/*
 * Keeps a list of tips and the index of the next one in the key-value store, and shows one tip per
 * call of ShowHintIfAble. The list is a single text with delimiters, written by
 * KeepHintsFromAdParams and split again when a tip is needed. Whether the text component is
 * enabled is the sole record of a tip being shown.
 */
#include "framework/ui/loading/DOVTextHintsLoader.h"

#include "core/localization/KESLocalization.h"
#include "core/remote/KESAdParams.h"
#include "platform/base/Text.h"
#include "platform/device/KeyValueStore.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVTextHintsLoader);

namespace
{

constexpr const char* AD_PARAMS_HINT_KEY = "Hints";
// This key belongs to the store on the device, the one above to the ad params. Tips stored under
// an old key would no longer be found.
constexpr const char* HINTS_TEXT_KEY = "Hints";
constexpr const char* CURRENT_HINT_INDEX_KEY = "Hint_Index";
constexpr char HINT_DELIMITER = '{';

} // namespace

void DOVTextHintsLoader::KeepHintsFromAdParams()
{
    KeyValueStore::Shared().SetText(HINTS_TEXT_KEY, KESAdParams::GetString(AD_PARAMS_HINT_KEY));
}

void DOVTextHintsLoader::ShowHintIfAble()
{
    KeyValueStore& store = KeyValueStore::Shared();
    if (!KESLocalization::IsLanguageEnglish() || !store.HasKey(HINTS_TEXT_KEY))
        return HideHint();
    const std::vector<std::string> hints = Split(store.GetText(HINTS_TEXT_KEY), HINT_DELIMITER);
    const int storedIndex = store.GetInt(CURRENT_HINT_INDEX_KEY);
    // An index past the end begins again at the first tip, which also covers a list that has
    // become shorter: with three tips, a stored 3 gives 0.
    const int index = storedIndex >= 0 && storedIndex < std::ssize(hints) ? storedIndex : 0;
    textComponent->SetText(hints.at(index));
    textComponent->SetEnabled(!hints.at(index).empty()); // the ad params may contain no tips
    // The index may now equal the number of tips; the range test above deals with that at the next
    // call.
    store.SetInt(CURRENT_HINT_INDEX_KEY, index + 1);
}

void DOVTextHintsLoader::HideHint()
{
    textComponent->SetEnabled(false);
}

bool DOVTextHintsLoader::isShowingHint() const
{
    return textComponent->IsEnabled();
}

void DOVTextHintsLoader::SetHintTextSize(float size, float left, float top, float right, float bottom)
{
    TextStyle& style = textComponent->ChangeStyle();
    style.size = style.maximumSize = size;
    textComponent->SetMargins({left, top, right, bottom});
}

void DOVTextHintsLoader::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, textComponent);
}

} // namespace vorpex
