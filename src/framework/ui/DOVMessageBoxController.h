// The game's way to ask and tell.
#pragma once

#include "core/ui/KESMessageBoxConfig.h"
#include "core/ui/KESPopup.h"
#include "framework/ui/DOVMessageBoxElements.h"

namespace vorpex
{

/// Made anew for each showing and filled before it:
///     box.SetTitle(title).SetMainText(text).SetButton1(yes, Bind<&Shop::Buy>(*this), ButtonColor::Green);
/// A button dismisses the box first and then runs its action.
class DOVMessageBoxController : public KESPopup<DOVMessageBoxElements>
{
public:
    using ButtonColor = MessageBoxButtonColor;
    static constexpr float ALPHA_FADE_DURATION = 0.25f;

    /// Without a title of its own the box shows the game's name.
    DOVMessageBoxController& SetTitle(const std::string& argText);
    /// May hold links, `<link="ID">`; see EnableTouchOnTextLinks. An empty text changes nothing, here and
    /// below.
    DOVMessageBoxController& SetMainText(const std::string& argText);
    DOVMessageBoxController& SetSecondaryText(const std::string& argBoldText, const std::string& argGreyText);
    DOVMessageBoxController& SetImage(const std::shared_ptr<Texture>& argTexture);
    /// A picture of the box's image folder.
    DOVMessageBoxController& SetImage(const std::string& argImageName);
    DOVMessageBoxController& SetCheckBox(const std::string& argLabelText, bool argIsChecked);
    DOVMessageBoxController& SetTextLink(const std::string& argLinkText, Listener<> argAction);
    DOVMessageBoxController& SetButton1(const std::string& argLabelText, Listener<> argAction,
                                        ButtonColor argColor);
    DOVMessageBoxController& SetButton2(const std::string& argLabelText, Listener<> argAction,
                                        ButtonColor argColor);
    /// Run when the box starts to leave, and when it is gone.
    DOVMessageBoxController& SetOnDismissedAction(Listener<> argAction);
    DOVMessageBoxController& SetOnDismissedCompleteAction(Listener<> argAction);
    /// Whether the back button closes the box, and what it runs first.
    DOVMessageBoxController& SetCancelable(bool argIsCancelable);
    DOVMessageBoxController& SetCancelAction(Listener<> argAction);
    DOVMessageBoxController& SetDismissOnButton1Click(bool argDismisses);
    DOVMessageBoxController& SetDismissOnButton2Click(bool argDismisses);

    void SetButton1Active(bool argIsActive);
    void SetButton2Active(bool argIsActive);
    void SetButton1Interactable(bool argIsInteractable);
    void SetButton2Interactable(bool argIsInteractable);
    bool IsChecked() const;
    const DOVMessageBoxButtonStyle& GetButtonStyleForColor(ButtonColor argColor,
                                                           const KESLayout& argLayout) const;
    void EnableTouchOnTextLinks(const DOVMessageBoxElements::LinkActions& argActions);

    /// The callback comes once for each change, whichever layout was typed into.
    void SetInputField(InputField::ContentType argContentType,
                       Listener<const std::string&> argOnValueChanged);
    void SetInputFieldCustomValidation(const InputField::Validator& argValidator);
    void SetInputFieldActive(bool argIsActive);
    void SetInputFieldCharacterLimit(int argLimit);
    void SetInputFieldText(const std::string& argText, bool argInvokeOnValueChanged);
    std::string GetInputFieldText() const;
    void SetInputErrorText(const std::string& argText);
    void SetInputErrorTextActive(bool argIsActive);

    void SetupMessageBoxFromConfig(const KESMessageBoxConfig& argConfig);
    /// Pure red, green, blue, yellow and middle grey; grey for all others.
    static ButtonColor ConvertSystemColorToButtonColor(Color argColor);

    void Init(const KESLayout& argCurrentLayout, const KESLayout& argSupportedLayouts) override;
    void HandleLayoutChanged(const KESLayout& argLayout) override;
    void ViewWillBeShown() override;
    void ViewWillBeDismissed() override;
    void ViewWasDismissed() override;
    bool HandleBackButtonPressed() override;
    void Describe(FieldVisitor& fields) override;

protected:
    /// From the box's image folder; null when there is no such picture.
    std::shared_ptr<Sprite> LoadImage(const std::string& argImageName) const;
    const Listener<>& CancelAction() const { return cancelAction; }

private:
    DOVMessageBoxController& SetButton(DOVMessageBoxElements::Slot argSlot, const std::string& argLabelText,
                                       const Listener<>& argAction, ButtonColor argColor);
    void ShowImage(const std::shared_ptr<Sprite>& argImage);
    void HandleCheckBoxChanged(bool argIsChecked);
    void HandleInputChanged(const std::string& argText);
    void ForEachInput(const std::function<void(InputField&)>& argAction) const;
    void Fade(float argFrom, float argTo, TweenEasing argEasing);

    std::shared_ptr<DOVMessageBoxButtonStyleData> buttonStyleData;
    std::string imageFilePath = "MessageBox_Images";
    bool isCancelable = true;
    Listener<> cancelAction;
    Listener<> onDismissedAction;
    Listener<> onDismissedCompleteAction;
    Listener<const std::string&> onInputChanged;
};

} // namespace vorpex
