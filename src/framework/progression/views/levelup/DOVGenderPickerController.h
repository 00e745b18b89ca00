// Asks which wording of titles the player wants.
#pragma once

#include "core/localization/LocString.h"
#include "core/ui/KESPopup.h"
#include "core/util/KESGender.h"

namespace vorpex
{
class KESTMPButton;

/// Each choice has a picture and a button with a text; both can be tapped.
class DOVGenderPickerElements : public KESMultiLayoutElementBase
{
public:
    DOVGenderPickerElements();
    void Init(const Listener<KESGender>& argGenderPicked);
    void SetButtonFemaleText(const LocString& argText);
    void SetButtonMaleText(const LocString& argText);
    void Describe(FieldVisitor& fields) override;

private:
    Ref<KESTMPButton> buttonFemale;
    Ref<KESTMPButton> buttonMale;
    Ref<Button> buttonImageFemale;
    Ref<Button> buttonImageMale;
    LocKey defaultLocKeyFemale;
    LocKey defaultLocKeyMale;
};

/// Its buttons show the two wordings of the player's newest title. Only a choice closes it.
class DOVGenderPickerController : public KESPopup<DOVGenderPickerElements>
{
public:
    /// Called once, as the picker begins to leave.
    void SetGenderPickedCallback(Listener<KESGender> argCallback)
    {
        genderPickedCallback = std::move(argCallback);
    }
    void HandleGenderPicked(KESGender argGender);
    void Init(const KESLayout& argCurrentLayout, const KESLayout& argSupportedLayouts) override;

private:
    Listener<KESGender> genderPickedCallback;
};

} // namespace vorpex
