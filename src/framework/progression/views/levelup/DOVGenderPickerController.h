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
    void Init(const Listener<KESGender>& genderPicked);
    void SetButtonFemaleText(const LocString& text);
    void SetButtonMaleText(const LocString& text);
    void Describe(FieldVisitor& fields) override;

private:
    Ref<KESTMPButton> buttonFemale;
    Ref<KESTMPButton> buttonMale;
    Ref<Button> buttonImageFemale;
    Ref<Button> buttonImageMale;
    LocKey defaultLocKeyFemale;
    LocKey defaultLocKeyMale;
};

/// The buttons show the two wordings of the player's newest title. Only a choice closes it.
class DOVGenderPickerController : public KESPopup<DOVGenderPickerElements>
{
public:
    /// Called once, as the picker begins to leave.
    void SetGenderPickedCallback(Listener<KESGender> callback) { genderPickedCallback = std::move(callback); }
    void HandleGenderPicked(KESGender gender);
    void Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts) override;

private:
    Listener<KESGender> genderPickedCallback;
};

} // namespace vorpex
