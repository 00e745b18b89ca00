/*
 * Lets the player choose between the female and the male wording, and reports the choice once the
 * popup agrees to close. Init wires the buttons of each layout and gives them default texts, then
 * replaces these with the two wordings of the newest title, if there is one.
 */
#include "framework/progression/views/levelup/DOVGenderPickerController.h"

#include "core/localization/LocKeys.h"
#include "core/ui/widgets/Buttons.h"
#include "framework/progression/DOVProgressionManager.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVGenderPickerElements);
VORPEX_COMPONENT(DOVGenderPickerController);

// An invalid text leaves the label as it was, so a title that lacks one wording keeps the default
// for that button.
static void SetButtonText(const KESTMPButton& button, const LocString& text)
{
    if (button.label && text.IsValid())
        button.label->SetText(LocStringExtentions::Get(text));
}

// Defaults for the described fields, so a layout can name other keys.
DOVGenderPickerElements::DOVGenderPickerElements()
    : defaultLocKeyFemale(LocKey::DOV_PROGRESSION_FEMALE), defaultLocKeyMale(LocKey::DOV_PROGRESSION_MALE)
{
}

void DOVGenderPickerElements::Init(const Listener<KESGender>& genderPicked)
{
    const Listener<> pickFemale = [genderPicked] { genderPicked(KESGender::Female); };
    const Listener<> pickMale = [genderPicked] { genderPicked(KESGender::Male); };
    buttonFemale->onClick.Set(pickFemale);
    buttonImageFemale->onClick.Set(pickFemale);
    buttonMale->onClick.Set(pickMale);
    buttonImageMale->onClick.Set(pickMale);
    SetButtonFemaleText(LocString(defaultLocKeyFemale));
    SetButtonMaleText(LocString(defaultLocKeyMale));
}

void DOVGenderPickerElements::SetButtonFemaleText(const LocString& text)
{
    SetButtonText(*buttonFemale, text);
}

void DOVGenderPickerElements::SetButtonMaleText(const LocString& text)
{
    SetButtonText(*buttonMale, text);
}

void DOVGenderPickerElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, buttonFemale, buttonMale, buttonImageFemale, buttonImageMale);
    VORPEX_FIELDS(fields, defaultLocKeyFemale, defaultLocKeyMale);
}

void DOVGenderPickerController::Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts)
{
    KESPopup::Init(currentLayout, supportedLayouts);
    // Must come before the titles are set below, since Elements::Init writes the default texts and
    // would overwrite them. Without an initialized manager those defaults remain.
    ForEachLayout(&Elements::Init, Bind<&DOVGenderPickerController::HandleGenderPicked>(*this));
    if (!DOVProgressionManager::IsInitialized())
        return;
    const DOVProgressionManager& player = *DOVProgressionManager::instance;
    if (const DOVTitleData* title = player.titles->GetNewestTitleForLevel(player.playerLevel)) {
        ForEachLayout(&Elements::SetButtonFemaleText, title->femaleTitleId);
        ForEachLayout(&Elements::SetButtonMaleText, title->maleTitleId);
    }
}

void DOVGenderPickerController::HandleGenderPicked(KESGender gender)
{
    const Listener<KESGender> callback = genderPickedCallback; // without an animation the picker goes at once
    // If Dismiss refuses, the choice is dropped, so a second tap on a picker that is already
    // leaving reports nothing.
    if (Dismiss())
        callback(gender);
}

} // namespace vorpex
