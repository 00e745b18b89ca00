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
    DOVMessageBoxController& SetTitle(const std::string& text);
    /// May hold links, `<link="ID">`; see EnableTouchOnTextLinks. An empty text changes nothing, here and
    /// below.
    DOVMessageBoxController& SetMainText(const std::string& text);
    DOVMessageBoxController& SetSecondaryText(const std::string& boldText, const std::string& greyText);
    DOVMessageBoxController& SetImage(const std::shared_ptr<Texture>& texture);
    /// A picture of the box's image folder.
    DOVMessageBoxController& SetImage(const std::string& imageName);
    DOVMessageBoxController& SetCheckBox(const std::string& labelText, bool isChecked);
    DOVMessageBoxController& SetTextLink(const std::string& linkText, Listener<> action);
    DOVMessageBoxController& SetButton1(const std::string& labelText, Listener<> action, ButtonColor color);
    DOVMessageBoxController& SetButton2(const std::string& labelText, Listener<> action, ButtonColor color);
    /// Run when the box starts to leave, and when it is gone.
    DOVMessageBoxController& SetOnDismissedAction(Listener<> action);
    DOVMessageBoxController& SetOnDismissedCompleteAction(Listener<> action);
    /// Whether the back button closes the box, and what it runs first.
    DOVMessageBoxController& SetCancelable(bool argIsCancelable);
    DOVMessageBoxController& SetCancelAction(Listener<> action);
    DOVMessageBoxController& SetDismissOnButton1Click(bool dismisses);
    DOVMessageBoxController& SetDismissOnButton2Click(bool dismisses);

    void SetButton1Active(bool isActive);
    void SetButton2Active(bool isActive);
    void SetButton1Interactable(bool isInteractable);
    void SetButton2Interactable(bool isInteractable);
    bool IsChecked() const;
    const DOVMessageBoxButtonStyle& GetButtonStyleForColor(ButtonColor color, const KESLayout& layout) const;
    void EnableTouchOnTextLinks(const DOVMessageBoxElements::LinkActions& actions);

    /// The callback comes once for each change, whichever layout was typed into.
    void SetInputField(InputField::ContentType contentType, Listener<const std::string&> onValueChanged);
    void SetInputFieldCustomValidation(const InputField::Validator& validator);
    void SetInputFieldActive(bool isActive);
    void SetInputFieldCharacterLimit(int limit);
    void SetInputFieldText(const std::string& text, bool invokeOnValueChanged);
    std::string GetInputFieldText() const;
    void SetInputErrorText(const std::string& text);
    void SetInputErrorTextActive(bool isActive);

    void SetupMessageBoxFromConfig(const KESMessageBoxConfig& config);
    /// Pure red, green, blue, yellow and middle grey; grey for all others.
    static ButtonColor ConvertSystemColorToButtonColor(Color color);

    void Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts) override;
    void HandleLayoutChanged(const KESLayout& layout) override;
    void ViewWillBeShown() override;
    void ViewWillBeDismissed() override;
    void ViewWasDismissed() override;
    bool HandleBackButtonPressed() override;
    void Describe(FieldVisitor& fields) override;

protected:
    /// From the box's image folder; null when there is no such picture.
    std::shared_ptr<Sprite> LoadImage(const std::string& imageName) const;
    const Listener<>& CancelAction() const { return cancelAction; }

private:
    DOVMessageBoxController& SetButton(DOVMessageBoxElements::Slot slot, const std::string& labelText,
                                       const Listener<>& action, ButtonColor color);
    void ShowImage(const std::shared_ptr<Sprite>& image);
    void HandleCheckBoxChanged(bool isChecked);
    void HandleInputChanged(const std::string& text);
    void ForEachInput(const std::function<void(InputField&)>& action) const;
    void Fade(float from, float to, TweenEasing easing);

    std::shared_ptr<DOVMessageBoxButtonStyleData> buttonStyleData;
    std::string imageFilePath = "MessageBox_Images";
    bool isCancelable = true;
    Listener<> cancelAction;
    Listener<> onDismissedAction;
    Listener<> onDismissedCompleteAction;
    Listener<const std::string&> onInputChanged;
};

} // namespace vorpex
