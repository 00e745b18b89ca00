/*
 * Fills a message box and reports what the player does with it. The chained setters write to every
 * layout, so the box carries the same content after a change of layout, while questions such as
 * IsChecked read the displayed one. The check box and the input field are also kept alike between
 * layouts as the player changes them. Init must come before the setters, since it hides the
 * picture and puts in the default title. The box fades in when shown; on leaving it fades out and
 * runs the dismiss listener, and the complete listener follows when it is gone.
 */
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

VORPEX_COMPONENT(DOVMessageBoxController);

namespace
{

using Slot = DOVMessageBoxElements::Slot;

} // namespace

void DOVMessageBoxController::Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts)
{
    KESPopup::Init(currentLayout, supportedLayouts);
    ForEachLayout([this](Elements& elements) {
        elements.Init();
        // Each layout has its own check box; the shared handler carries a change in one to the
        // others.
        elements.CheckBox().onValueChanged += Bind<&DOVMessageBoxController::HandleCheckBoxChanged>(*this);
    });
    SetTitle(LocStringExtentions::Get(LocKey::APP_NAME));
}

DOVMessageBoxController& DOVMessageBoxController::SetTitle(const std::string& text)
{
    ForEachLayout(&Elements::SetTitle, text);
    return *this;
}

DOVMessageBoxController& DOVMessageBoxController::SetMainText(const std::string& text)
{
    ForEachLayout(&Elements::SetMainText, text);
    return *this;
}

DOVMessageBoxController& DOVMessageBoxController::SetSecondaryText(const std::string& boldText,
                                                                   const std::string& greyText)
{
    ForEachLayout(&Elements::SetSecondaryText, boldText, greyText);
    return *this;
}

DOVMessageBoxController& DOVMessageBoxController::SetImage(const std::shared_ptr<Texture>& texture)
{
    // A null texture leaves the box as it is. One sprite is made and shared by all layouts.
    if (texture)
        ShowImage(Sprite::FromTexture(texture));
    return *this;
}

std::shared_ptr<Sprite> DOVMessageBoxController::LoadImage(const std::string& imageName) const
{
    // With the default folder, the name "gift" is loaded as "MessageBox_Images/gift"; a file
    // extension is dropped first.
    return AssetLibrary::Shared().Load<Sprite>(
        KESResourcesAssetLoader::RemoveFilePathExtensions(imageFilePath + "/" + imageName));
}

DOVMessageBoxController& DOVMessageBoxController::SetImage(const std::string& imageName)
{
    // A picture that cannot be loaded is only logged; an image set earlier stays.
    if (const auto image = LoadImage(imageName))
        ShowImage(image);
    else
        KESLogger::LogErrorFormat("Messagebox image \"{0}\" not found!", imageName);
    return *this;
}

void DOVMessageBoxController::ShowImage(const std::shared_ptr<Sprite>& image)
{
    ForEachLayout(&Elements::SetImage, image);
}

DOVMessageBoxController& DOVMessageBoxController::SetCheckBox(const std::string& labelText, bool isChecked)
{
    ForEachLayout(&Elements::SetCheckBox, labelText, isChecked);
    return *this;
}

void DOVMessageBoxController::HandleCheckBoxChanged(bool isChecked)
{
    // The layout that raised the change is written as well, with the value it already has.
    ForEachLayout(&Elements::SetCheckBoxChecked, isChecked);
}

bool DOVMessageBoxController::IsChecked() const
{
    // The copies are kept alike, so the displayed one speaks for all.
    return DisplayedLayout().CheckBox().IsOn();
}

DOVMessageBoxController& DOVMessageBoxController::SetTextLink(const std::string& linkText, Listener<> action)
{
    ForEachLayout(&Elements::SetTextLink, linkText, action);
    return *this;
}

DOVMessageBoxController& DOVMessageBoxController::SetButton(Slot slot, const std::string& labelText,
                                                            const Listener<>& action, ButtonColor color)
{
    // The style is looked up for each layout in turn, because phone and tablet have lists of their
    // own.
    ForEachLayout([&](Elements& elements) {
        elements.SetButton(slot, labelText, action, GetButtonStyleForColor(color, elements.layoutType()));
    });
    return *this;
}

const DOVMessageBoxButtonStyle& DOVMessageBoxController::GetButtonStyleForColor(ButtonColor color,
                                                                                const KESLayout& layout) const
{
    const bool isTablet = layout.device == KESLayout::LayoutDevices::Tablet;
    // The style asset must be in place by now; Describe lists it as required.
    return buttonStyleData->styleForColor(color, isTablet);
}

DOVMessageBoxController& DOVMessageBoxController::SetButton1(const std::string& labelText, Listener<> action,
                                                             ButtonColor color)
{
    return SetButton(Slot::Button1, labelText, action, color);
}

DOVMessageBoxController& DOVMessageBoxController::SetButton2(const std::string& labelText, Listener<> action,
                                                             ButtonColor color)
{
    return SetButton(Slot::Button2, labelText, action, color);
}

DOVMessageBoxController& DOVMessageBoxController::SetOnDismissedAction(Listener<> action)
{
    // Replaces the earlier listener; only one is kept.
    onDismissedAction = std::move(action);
    return *this;
}

DOVMessageBoxController& DOVMessageBoxController::SetOnDismissedCompleteAction(Listener<> action)
{
    onDismissedCompleteAction = std::move(action);
    return *this;
}

DOVMessageBoxController& DOVMessageBoxController::SetCancelable(bool argIsCancelable)
{
    isCancelable = argIsCancelable;
    return *this;
}

DOVMessageBoxController& DOVMessageBoxController::SetCancelAction(Listener<> action)
{
    cancelAction = std::move(action);
    return *this;
}

DOVMessageBoxController& DOVMessageBoxController::SetDismissOnButton1Click(bool dismisses)
{
    ForEachLayout(&Elements::SetDismissOnButtonClick, Slot::Button1, dismisses);
    return *this;
}

DOVMessageBoxController& DOVMessageBoxController::SetDismissOnButton2Click(bool dismisses)
{
    ForEachLayout(&Elements::SetDismissOnButtonClick, Slot::Button2, dismisses);
    return *this;
}

void DOVMessageBoxController::SetButton1Active(bool isActive)
{
    ForEachLayout(&Elements::SetButtonActive, Slot::Button1, isActive);
}

void DOVMessageBoxController::SetButton2Active(bool isActive)
{
    ForEachLayout(&Elements::SetButtonActive, Slot::Button2, isActive);
}

void DOVMessageBoxController::SetButton1Interactable(bool isInteractable)
{
    ForEachLayout(&Elements::SetButtonInteractable, Slot::Button1, isInteractable);
}

void DOVMessageBoxController::SetButton2Interactable(bool isInteractable)
{
    ForEachLayout(&Elements::SetButtonInteractable, Slot::Button2, isInteractable);
}

void DOVMessageBoxController::EnableTouchOnTextLinks(const Elements::LinkActions& actions)
{
    // An empty map is ignored, so it does not switch off links enabled before.
    if (!actions.empty())
        ForEachLayout(&Elements::EnableTouchOnTextLinks, actions);
}

void DOVMessageBoxController::ForEachInput(const std::function<void(InputField&)>& action) const
{
    // The input field is optional, and a layout without one is skipped, so the input setters write
    // nothing on a plain box.
    ForEachLayout([&](Elements& elements) {
        if (InputField* input = elements.Input())
            action(*input);
    });
}

void DOVMessageBoxController::SetInputField(InputField::ContentType contentType,
                                            Listener<const std::string&> onValueChanged)
{
    onInputChanged = std::move(onValueChanged);
    ForEachInput([&](InputField& input) {
        input.SetContentType(contentType);
        // The fields report to HandleInputChanged and not to the caller's listener, which can then
        // run once for all layouts. Set replaces the earlier handler, so a second call does not
        // double it.
        input.onValueChanged.Set(Bind<&DOVMessageBoxController::HandleInputChanged>(*this));
    });
}

void DOVMessageBoxController::HandleInputChanged(const std::string& text)
{
    const std::string typed = text; // the field's own, which the next lines write
    ForEachInput([&](InputField& input) {
        // The field being typed into already holds this text and is not rewritten; the others are
        // written silently, so they do not report back here.
        if (input.Text() != typed)
            input.SetTextSilently(typed);
    });
    onInputChanged(typed);
}

void DOVMessageBoxController::SetInputFieldCustomValidation(const InputField::Validator& validator)
{
    ForEachInput([&](InputField& input) { input.validator = validator; });
}

void DOVMessageBoxController::SetInputFieldActive(bool isActive)
{
    ForEachInput([&](InputField& input) { input.Object().SetActive(isActive); });
}

void DOVMessageBoxController::SetInputFieldCharacterLimit(int limit)
{
    ForEachInput([&](InputField& input) { input.SetCharacterLimit(limit); });
}

void DOVMessageBoxController::SetInputFieldText(const std::string& text, bool invokeOnValueChanged)
{
    // Written silently in every layout; the listener then runs once at most, not once per field.
    ForEachInput([&](InputField& input) { input.SetTextSilently(text); });
    if (invokeOnValueChanged)
        onInputChanged(text);
}

std::string DOVMessageBoxController::GetInputFieldText() const
{
    const InputField* input = DisplayedLayout().Input();
    // Empty both for an empty field and for a layout without one.
    return input ? input->Text() : std::string();
}

void DOVMessageBoxController::SetInputErrorText(const std::string& text)
{
    ForEachLayout(&Elements::SetInputErrorText, text);
}

void DOVMessageBoxController::SetInputErrorTextActive(bool isActive)
{
    ForEachLayout(&Elements::SetInputErrorTextActive, isActive);
}

MessageBoxButtonColor DOVMessageBoxController::ConvertSystemColorToButtonColor(Color color)
{
    static constexpr struct {
        Color color;
        ButtonColor button;
    } KNOWN[] = {
        {{0, 0, 1, 1}, ButtonColor::Blue},
        {{0.5f, 0.5f, 0.5f, 1}, ButtonColor::Grey},
        {{1, 0, 0, 1}, ButtonColor::Red},
        {{0, 1, 0, 1}, ButtonColor::Green},
        {{1, 0.92156863f, 0.015686275f, 1}, ButtonColor::Gold},
    };
    // Compares squared distances over all four channels, alpha included, so a match must lie
    // within about 0.00001. Red at 0.999 misses by 0.001, squared 0.000001, and becomes grey; so
    // does a yellow of (1, 1, 0), whose green is 0.078 off the listed one.
    const auto match = std::find_if(std::begin(KNOWN), std::end(KNOWN), [color](const auto& entry) {
        const Color gap = entry.color - color;
        return gap.r * gap.r + gap.g * gap.g + gap.b * gap.b + gap.a * gap.a < 9.9999994e-11f;
    });
    return match != std::end(KNOWN) ? match->button : ButtonColor::Grey;
}

void DOVMessageBoxController::SetupMessageBoxFromConfig(const KESMessageBoxConfig& config)
{
    // Replaces the default title from Init, even with an empty text.
    SetTitle(config.headerText);
    SetMainText(config.bodyText);
    // A texture wins over a resource name, which is used only without one.
    if (config.iconTexture)
        SetImage(config.iconTexture);
    else if (!config.iconResourceName.empty())
        SetImage(config.iconResourceName);

    // Button 1 is shown in any case; an empty text leaves its label and action as they were.
    // Button 2 is shown only when it has a text.
    SetButton1Active(true);
    if (!config.button1Text.empty())
        SetButton1(config.button1Text, config.button1Action,
                   ConvertSystemColorToButtonColor(config.button1Color));
    SetButton2Active(!config.button2Text.empty());
    if (!config.button2Text.empty())
        SetButton2(config.button2Text, config.button2Action,
                   ConvertSystemColorToButtonColor(config.button2Color));

    // Listeners missing from the config leave those set earlier in place, whereas canBeCanceled
    // always overwrites.
    if (config.dismissAction)
        SetOnDismissedAction(config.dismissAction);
    if (config.dismissCompleteAction)
        SetOnDismissedCompleteAction(config.dismissCompleteAction);
    SetCancelable(config.canBeCanceled);
    if (config.cancelAction)
        SetCancelAction(config.cancelAction);
}

void DOVMessageBoxController::HandleLayoutChanged(const KESLayout& layout)
{
    KESPopup::HandleLayoutChanged(layout);
    // Measured after the base has handled the change, because the height of the text depends on
    // the width it has in the layout now displayed.
    DisplayedLayout().PerformTextLayout();
}

void DOVMessageBoxController::Fade(float from, float to, TweenEasing easing)
{
    KESCanvasGroupAlphaTweener::GetPooledTween(from, to, RootGroup(),
                                               {.duration = ALPHA_FADE_DURATION, .easing = easing})
        ->Start();
}

void DOVMessageBoxController::ViewWillBeShown()
{
    Fade(0, 1, TweenEasing::Linear);
}

void DOVMessageBoxController::ViewWillBeDismissed()
{
    Fade(1, 0, TweenEasing::QuadOut);
    // Runs as the fade-out begins, not when it ends.
    onDismissedAction();
}

void DOVMessageBoxController::ViewWasDismissed()
{
    // The listener is a member of this box, so it runs before the base has its turn.
    onDismissedCompleteAction();
    KESPopup::ViewWasDismissed();
}

bool DOVMessageBoxController::HandleBackButtonPressed()
{
    // The cancel action runs before the dismissal, whereas a button's action runs after it.
    if (isCancelable) {
        cancelAction();
        Dismiss();
    }
    // True also for a box that cannot be cancelled, which then stays open.
    return true;
}

void DOVMessageBoxController::Describe(FieldVisitor& fields)
{
    KESPopup::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, buttonStyleData, imageFilePath);
}

} // namespace vorpex
