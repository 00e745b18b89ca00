#include "framework/ui/DOVStandardUIManager.h"

#include "core/localization/LocString.h"
#include "framework/ui/DOVMessageBoxController.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/EventSystem.h"

namespace vorpex
{

void DOVStandardUIManager::DoFirstUpdate()
{
    KESUIManager::DoFirstUpdate();
    SetUpHeader();
    if (toastSystem)
        SetupToastSystem();
}

void DOVStandardUIManager::SetUpHeader()
{
    if (!header || header->currentlyDisplayedElement())
        return;
    header->Init(currentLayout, supportedLayouts);
    AddPersistentView(*header);
    header->DoFirstUpdate();
}

void DOVStandardUIManager::DoUpdate(const KESTimeVals& timeVals)
{
    KESUIManager::DoUpdate(timeVals);
    if (toastSystem)
        toastSystem->DoUpdate(timeVals);
}

void DOVStandardUIManager::HandlePoppedView(KESIPresentableUIView& argView)
{
    KESUIManager::HandlePoppedView(argView);
    if (!WillAnyViewBeShowing())
        onLastViewPopped.Trigger();
}

void DOVStandardUIManager::DequeueNextToast()
{
    if (toastSystem)
        toastSystem->DequeueNextToast();
}

bool DOVStandardUIManager::CanEnqueueToast(const DOVToastBaseConfig&)
{
    return false;
}

bool DOVStandardUIManager::CanDisplayToast()
{
    return !IsViewDisplayed();
}

bool DOVStandardUIManager::PerUpdateCanDismissToast()
{
    return true;
}

void DOVStandardUIManager::DisableInput()
{
    eventSystem->Object().SetActive(false);
}

void DOVStandardUIManager::EnableInput()
{
    eventSystem->Object().SetActive(true);
}

void DOVStandardUIManager::SetHeaderButtonsInteractable(bool argAllow)
{
    if (header)
        header->SetAllButtonsInteractable(argAllow);
}

// Messages.

void DOVStandardUIManager::ShowMessageBox(const KESMessageBoxConfig& argConfig)
{
    if (DOVMessageBoxController* box = CreateMessageBox()) {
        box->SetupMessageBoxFromConfig(argConfig);
        ShowView(*box);
    }
}

void DOVStandardUIManager::Tell(const Message& argMessage, Listener<> argAction)
{
    DOVMessageBoxController* box = CreateMessageBox();
    if (!box) {
        argAction(); // whoever waits for the answer goes on
        return;
    }
    if (argMessage.title != LocKey::INVALID_KEY)
        box->SetTitle(LocStringExtentions::Get(argMessage.title));
    box->SetMainText(LocStringExtentions::Get(argMessage.text));
    if (argMessage.image)
        box->SetImage(argMessage.image);
    box->SetButton1(LocStringExtentions::Get(argMessage.button), std::move(argAction),
                    MessageBoxButtonColor::Blue);
    box->SetButton2Active(false);
    ShowView(*box);
}

void DOVStandardUIManager::ShowInternetConnectionRequired(Listener<> argOnDismiss)
{
    Tell({.text = LocKey::DOV_NO_INTERNET_TEXT, .button = LocKey::DOV_OK, .image = "img_messagebox_wifi"},
         std::move(argOnDismiss));
}

void DOVStandardUIManager::ShowAdNotAvailableMessage(Listener<> argOnConfirm)
{
    Tell({.title = LocKey::DOV_REWARDED_AD_NOT_AVAILABLE_TITLE,
          .text = LocKey::DOV_REWARDED_AD_NOT_AVAILABLE_BODY},
         std::move(argOnConfirm));
}

void DOVStandardUIManager::ShowNoSkippingAdMessage(Listener<> argOnConfirm)
{
    Tell({.title = LocKey::DOV_REWARDED_AD_SKIPPED_TITLE, .text = LocKey::DOV_REWARDED_AD_SKIPPED_BODY},
         std::move(argOnConfirm));
}

void DOVStandardUIManager::Describe(FieldVisitor& fields)
{
    KESUIManager::Describe(fields);
    VORPEX_FIELDS(fields, header, toastSystem);
}

} // namespace vorpex
