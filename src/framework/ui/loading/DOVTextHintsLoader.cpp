#include "framework/ui/loading/DOVTextHintsLoader.h"

#include "core/localization/KESLocalization.h"
#include "core/remote/KESAdParams.h"
#include "platform/base/Text.h"
#include "platform/device/KeyValueStore.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{

namespace
{

VORPEX_COMPONENT(DOVTextHintsLoader);

constexpr const char* AdParamsHintKey = "Hints";
constexpr const char* HintsTextKey = "Hints";
constexpr const char* CurrentHintIndexKey = "Hint_Index";
constexpr char HintDelimiter = '{';

} // namespace

void DOVTextHintsLoader::KeepHintsFromAdParams()
{
    KeyValueStore::Shared().SetText(HintsTextKey, KESAdParams::GetString(AdParamsHintKey));
}

void DOVTextHintsLoader::ShowHintIfAble()
{
    KeyValueStore& store = KeyValueStore::Shared();
    if (!KESLocalization::IsLanguageEnglish() || !store.HasKey(HintsTextKey))
        return HideHint();
    const std::vector<std::string> hints = Split(store.GetText(HintsTextKey), HintDelimiter);
    const int storedIndex = store.GetInt(CurrentHintIndexKey);
    const int index = storedIndex >= 0 && storedIndex < std::ssize(hints) ? storedIndex : 0;
    textComponent->SetText(hints.at(index));
    textComponent->SetEnabled(!hints.at(index).empty()); // the ad params may contain no tips
    store.SetInt(CurrentHintIndexKey, index + 1);
}

void DOVTextHintsLoader::HideHint()
{
    textComponent->SetEnabled(false);
}

bool DOVTextHintsLoader::isShowingHint() const
{
    return textComponent->IsEnabled();
}

void DOVTextHintsLoader::SetHintTextSize(float argSize, float argLeft, float argTop, float argRight,
                                         float argBottom)
{
    TextStyle& style = textComponent->ChangeStyle();
    style.size = style.maximumSize = argSize;
    textComponent->SetMargins({argLeft, argTop, argRight, argBottom});
}

void DOVTextHintsLoader::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, textComponent);
}

} // namespace vorpex
