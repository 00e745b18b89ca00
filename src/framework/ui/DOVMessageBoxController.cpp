#include "framework/ui/DOVMessageBoxController.h"

#include "core/assets/KESResourcesAssetLoader.h"
#include "core/containers/KESLogger.h"
#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "core/tween/ValueTweeners.h"
#include "platform/ui/controls/Toggle.h"

#include <algorithm>

namespace vorpex
{
namespace
{
VORPEX_COMPONENT(DOVMessageBoxController);
using Slot = DOVMessageBoxElements::Slot;
} // namespace

void DOVMessageBoxController::Init(const KESLayout& argCurrentLayout, const KESLayout& argSupportedLayouts)
{
    KESPopup::Init(argCurrentLayout, argSupportedLayouts);
    ForEachLayout([this](Elements& elements) {
        elements.Init();
        elements.CheckBox().onValueChanged += Bind<&DOVMessageBoxController::HandleCheckBoxChanged>(*this);
    });
    SetTitle(LocStringExtentions::Get(LocKey::APP_NAME));
}

DOVMessageBoxController& DOVMessageBoxController::SetTitle(const std::string& argText)
{
    ForEachLayout(&Elements::SetTitle, argText);
    return *this;
}

DOVMessageBoxController& DOVMessageBoxController::SetMainText(const std::string& argText)
{
    ForEachLayout(&Elements::SetMainText, argText);
    return *this;
}

DOVMessageBoxController& DOVMessageBoxController::SetSecondaryText(const std::string& argBoldText,
                                                                   const std::string& argGreyText)
{
    ForEachLayout(&Elements::SetSecondaryText, argBoldText, argGreyText);
    return *this;
}

DOVMessageBoxController& DOVMessageBoxController::SetImage(const std::shared_ptr<Texture>& argTexture)
{
    if (argTexture)
        ShowImage(Sprite::FromTexture(argTexture));
    return *this;
}

std::shared_ptr<Sprite> DOVMessageBoxController::LoadImage(const std::string& argImageName) const
{
    return AssetLibrary::Shared().Load<Sprite>(
        KESResourcesAssetLoader::RemoveFilePathExtensions(imageFilePath + "/" + argImageName));
}

DOVMessageBoxController& DOVMessageBoxController::SetImage(const std::string& argImageName)
{
    if (const auto image = LoadImage(argImageName))
        ShowImage(image);
    else
        KESLogger::LogErrorFormat("Messagebox image \"{0}\" not found!", argImageName);
    return *this;
}

void DOVMessageBoxController::ShowImage(const std::shared_ptr<Sprite>& argImage)
{
    ForEachLayout(&Elements::SetImage, argImage);
}

DOVMessageBoxController& DOVMessageBoxController::SetCheckBox(const std::string& argLabelText,
                                                              bool argIsChecked)
{
    ForEachLayout(&Elements::SetCheckBox, argLabelText, argIsChecked);
    return *this;
}

void DOVMessageBoxController::HandleCheckBoxChanged(bool argIsChecked)
{
    ForEachLayout(&Elements::SetCheckBoxChecked, argIsChecked);
}

bool DOVMessageBoxController::IsChecked() const
{
    return DisplayedLayout().CheckBox().IsOn();
}

DOVMessageBoxController& DOVMessageBoxController::SetTextLink(const std::string& argLinkText,
                                                              Listener<> argAction)
{
    ForEachLayout(&Elements::SetTextLink, argLinkText, argAction);
    return *this;
}

DOVMessageBoxController& DOVMessageBoxController::SetButton(Slot argSlot, const std::string& argLabelText,
                                                            const Listener<>& argAction, ButtonColor argColor)
{
    ForEachLayout([&](Elements& elements) {
        elements.SetButton(argSlot, argLabelText, argAction,
                           GetButtonStyleForColor(argColor, elements.layoutType()));
    });
    return *this;
}

const DOVMessageBoxButtonStyle&
DOVMessageBoxController::GetButtonStyleForColor(ButtonColor argColor, const KESLayout& argLayout) const
{
    const bool isTablet = argLayout.device == KESLayout::LayoutDevices::Tablet;
    return buttonStyleData->styleForColor(argColor, isTablet);
}

DOVMessageBoxController& DOVMessageBoxController::SetButton1(const std::string& argLabelText,
                                                             Listener<> argAction, ButtonColor argColor)
{
    return SetButton(Slot::Button1, argLabelText, argAction, argColor);
}

DOVMessageBoxController& DOVMessageBoxController::SetButton2(const std::string& argLabelText,
                                                             Listener<> argAction, ButtonColor argColor)
{
    return SetButton(Slot::Button2, argLabelText, argAction, argColor);
}

DOVMessageBoxController& DOVMessageBoxController::SetOnDismissedAction(Listener<> argAction)
{
    onDismissedAction = std::move(argAction);
    return *this;
}

DOVMessageBoxController& DOVMessageBoxController::SetOnDismissedCompleteAction(Listener<> argAction)
{
    onDismissedCompleteAction = std::move(argAction);
    return *this;
}

DOVMessageBoxController& DOVMessageBoxController::SetCancelable(bool argIsCancelable)
{
    isCancelable = argIsCancelable;
    return *this;
}

DOVMessageBoxController& DOVMessageBoxController::SetCancelAction(Listener<> argAction)
{
    cancelAction = std::move(argAction);
    return *this;
}

DOVMessageBoxController& DOVMessageBoxController::SetDismissOnButton1Click(bool argDismisses)
{
    ForEachLayout(&Elements::SetDismissOnButtonClick, Slot::Button1, argDismisses);
    return *this;
}

DOVMessageBoxController& DOVMessageBoxController::SetDismissOnButton2Click(bool argDismisses)
{
    ForEachLayout(&Elements::SetDismissOnButtonClick, Slot::Button2, argDismisses);
    return *this;
}

void DOVMessageBoxController::SetButton1Active(bool argIsActive)
{
    ForEachLayout(&Elements::SetButtonActive, Slot::Button1, argIsActive);
}

void DOVMessageBoxController::SetButton2Active(bool argIsActive)
{
    ForEachLayout(&Elements::SetButtonActive, Slot::Button2, argIsActive);
}

void DOVMessageBoxController::SetButton1Interactable(bool argIsInteractable)
{
    ForEachLayout(&Elements::SetButtonInteractable, Slot::Button1, argIsInteractable);
}

void DOVMessageBoxController::SetButton2Interactable(bool argIsInteractable)
{
    ForEachLayout(&Elements::SetButtonInteractable, Slot::Button2, argIsInteractable);
}

void DOVMessageBoxController::EnableTouchOnTextLinks(const Elements::LinkActions& argActions)
{
    if (!argActions.empty())
        ForEachLayout(&Elements::EnableTouchOnTextLinks, argActions);
}

void DOVMessageBoxController::ForEachInput(const std::function<void(InputField&)>& argAction) const
{
    ForEachLayout([&](Elements& elements) {
        if (InputField* input = elements.Input())
            argAction(*input);
    });
}

void DOVMessageBoxController::SetInputField(InputField::ContentType argContentType,
                                            Listener<const std::string&> argOnValueChanged)
{
    onInputChanged = std::move(argOnValueChanged);
    ForEachInput([&](InputField& input) {
        input.SetContentType(argContentType);
        input.onValueChanged.Set(Bind<&DOVMessageBoxController::HandleInputChanged>(*this));
    });
}

void DOVMessageBoxController::HandleInputChanged(const std::string& argText)
{
    const std::string text = argText; // the field's own, which the next lines write
    ForEachInput([&](InputField& input) {
        if (input.Text() != text)
            input.SetTextSilently(text);
    });
    onInputChanged(text);
}

void DOVMessageBoxController::SetInputFieldCustomValidation(const InputField::Validator& argValidator)
{
    ForEachInput([&](InputField& input) { input.validator = argValidator; });
}

void DOVMessageBoxController::SetInputFieldActive(bool argIsActive)
{
    ForEachInput([&](InputField& input) { input.Object().SetActive(argIsActive); });
}

void DOVMessageBoxController::SetInputFieldCharacterLimit(int argLimit)
{
    ForEachInput([&](InputField& input) { input.SetCharacterLimit(argLimit); });
}

void DOVMessageBoxController::SetInputFieldText(const std::string& argText, bool argInvokeOnValueChanged)
{
    ForEachInput([&](InputField& input) { input.SetTextSilently(argText); });
    if (argInvokeOnValueChanged)
        onInputChanged(argText);
}

std::string DOVMessageBoxController::GetInputFieldText() const
{
    const InputField* input = DisplayedLayout().Input();
    return input ? input->Text() : std::string();
}

void DOVMessageBoxController::SetInputErrorText(const std::string& argText)
{
    ForEachLayout(&Elements::SetInputErrorText, argText);
}

void DOVMessageBoxController::SetInputErrorTextActive(bool argIsActive)
{
    ForEachLayout(&Elements::SetInputErrorTextActive, argIsActive);
}

MessageBoxButtonColor DOVMessageBoxController::ConvertSystemColorToButtonColor(Color argColor)
{
    static constexpr struct {
        Color color;
        ButtonColor button;
    } known[] = {
        {{0, 0, 1, 1}, ButtonColor::Blue},
        {{0.5f, 0.5f, 0.5f, 1}, ButtonColor::Grey},
        {{1, 0, 0, 1}, ButtonColor::Red},
        {{0, 1, 0, 1}, ButtonColor::Green},
        {{1, 0.92156863f, 0.015686275f, 1}, ButtonColor::Gold},
    };
    const auto match = std::find_if(std::begin(known), std::end(known), [argColor](const auto& entry) {
        const Color gap = entry.color - argColor;
        return gap.r * gap.r + gap.g * gap.g + gap.b * gap.b + gap.a * gap.a < 9.9999994e-11f;
    });
    return match != std::end(known) ? match->button : ButtonColor::Grey;
}

void DOVMessageBoxController::SetupMessageBoxFromConfig(const KESMessageBoxConfig& argConfig)
{
    SetTitle(argConfig.headerText);
    SetMainText(argConfig.bodyText);
    if (argConfig.iconTexture)
        SetImage(argConfig.iconTexture);
    else if (!argConfig.iconResourceName.empty())
        SetImage(argConfig.iconResourceName);

    SetButton1Active(true);
    if (!argConfig.button1Text.empty())
        SetButton1(argConfig.button1Text, argConfig.button1Action,
                   ConvertSystemColorToButtonColor(argConfig.button1Color));
    SetButton2Active(!argConfig.button2Text.empty());
    if (!argConfig.button2Text.empty())
        SetButton2(argConfig.button2Text, argConfig.button2Action,
                   ConvertSystemColorToButtonColor(argConfig.button2Color));

    if (argConfig.dismissAction)
        SetOnDismissedAction(argConfig.dismissAction);
    if (argConfig.dismissCompleteAction)
        SetOnDismissedCompleteAction(argConfig.dismissCompleteAction);
    SetCancelable(argConfig.canBeCanceled);
    if (argConfig.cancelAction)
        SetCancelAction(argConfig.cancelAction);
}

void DOVMessageBoxController::HandleLayoutChanged(const KESLayout& argLayout)
{
    KESPopup::HandleLayoutChanged(argLayout);
    DisplayedLayout().PerformTextLayout();
}

void DOVMessageBoxController::Fade(float argFrom, float argTo, TweenEasing argEasing)
{
    KESCanvasGroupAlphaTweener::GetPooledTween(argFrom, argTo, RootGroup(),
                                               {.duration = ALPHA_FADE_DURATION, .easing = argEasing})
        ->Start();
}

void DOVMessageBoxController::ViewWillBeShown()
{
    Fade(0, 1, TweenEasing::Linear);
}

void DOVMessageBoxController::ViewWillBeDismissed()
{
    Fade(1, 0, TweenEasing::QuadOut);
    onDismissedAction();
}

void DOVMessageBoxController::ViewWasDismissed()
{
    onDismissedCompleteAction();
    KESPopup::ViewWasDismissed();
}

bool DOVMessageBoxController::HandleBackButtonPressed()
{
    if (isCancelable) {
        cancelAction();
        Dismiss();
    }
    return true;
}

void DOVMessageBoxController::Describe(FieldVisitor& fields)
{
    KESPopup::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, buttonStyleData, imageFilePath);
}

} // namespace vorpex
