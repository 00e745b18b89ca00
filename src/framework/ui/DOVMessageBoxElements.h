#pragma once

#include "core/ui/KESMultiLayoutElementBase.h"
#include "framework/ui/DOVMessageBoxButtonStyleData.h"
#include "platform/ui/PointerEvents.h"
#include "platform/ui/controls/InputField.h"

#include <array>
#include <functional>
#include <map>
#include <string>

namespace vorpex
{

class DOVMessageBoxController;

/// The parts of a message box in one layout. A layout may lack the input, its error line and the second
/// button; their setters do nothing then.
class DOVMessageBoxElements : public KESMultiLayoutElementBase, public PointerHandler
{
public:
    enum class Slot { Button1, Button2 };
    using LinkActions = std::map<std::string, Listener<>>; // by the link's ID

    virtual void Init();

    void SetTitle(const std::string& text);
    void SetMainText(const std::string& text);
    void SetSecondaryText(const std::string& boldText, const std::string& greyText);
    void SetImage(const std::shared_ptr<Sprite>& image);
    void SetCheckBox(const std::string& labelText, bool isChecked);
    void SetCheckBoxChecked(bool isChecked);
    void SetTextLink(const std::string& linkText, Listener<> action);
    void SetButton(Slot slot, const std::string& labelText, Listener<> action,
                   const DOVMessageBoxButtonStyle& style);
    void SetButtonActive(Slot slot, bool isActive);
    void SetButtonInteractable(Slot slot, bool isInteractable);
    void SetDismissOnButtonClick(Slot slot, bool dismisses) { Of(slot).dismissesOnClick = dismisses; }
    void SetDismissOnTextLinkClick(bool dismisses) { textLink.dismissesOnClick = dismisses; }
    void EnableTouchOnTextLinks(LinkActions actions) { textLinkActions = std::move(actions); }

    Toggle& CheckBox() const { return *checkBoxToggle; }
    InputField* Input() const { return inputField.Get(); }
    void SetInputErrorText(const std::string& text);
    void SetInputErrorTextActive(bool isActive);

    /// Makes room for the main text, up to the limit; a higher one scrolls.
    void PerformTextLayout();
    SceneObject& GetMainTextObject() const;

    bool Handles(PointerEventKind kind) const override;
    void OnPointerClick(const PointerEvent& event) override;
    void Describe(FieldVisitor& fields) override;

protected:
    void Dismiss();

private:
    /// A button that leaves the box, unless told otherwise, and then runs its action.
    struct Action {
        Ref<Button> button;
        Listener<> onClick;
        bool dismissesOnClick = true;
    };
    Action& Of(Slot slot) { return buttons[static_cast<int>(slot)]; }
    void Run(const Action& action);
    void OnTextLinkClicked() { Run(textLink); }
    void OnButton1Clicked() { Run(buttons[0]); }
    void OnButton2Clicked() { Run(buttons[1]); }

    Ref<TextLabel> titleText;
    Ref<Image> mainImage;
    Ref<TextLabel> mainText;
    float mainTextMaxHeight = 0;                       // above 1: a cap
    Ref<LayoutElement> mainTextMaxHeightLayoutElement; // the window through which the main text shows
    Ref<SceneObject> secondaryTextGroup;
    Ref<TextLabel> secondaryTextBold;
    Ref<TextLabel> secondaryTextGrey;
    Ref<Toggle> checkBoxToggle;
    Ref<TextLabel> checkBoxText;
    Ref<SceneObject> textLinkGroup;
    Ref<TextLabel> textLinkText;
    Action textLink;
    Ref<TextLabel> inputErrorText;
    Ref<InputField> inputField;
    std::array<Action, 2> buttons;
    LinkActions textLinkActions;
};

} // namespace vorpex
