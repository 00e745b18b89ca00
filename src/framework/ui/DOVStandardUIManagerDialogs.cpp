// The message boxes that every game of the framework shows.
#include "framework/ui/DOVStandardUIManager.h"

#include "core/app/KESAppManager.h"
#include "core/device/KESUtilDevice.h"
#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "framework/ui/DOVMessageBoxController.h"
#include "framework/ui/DOVStandardLazyLoadingDefinitions.h"

namespace vorpex
{

// Builds message boxes from one prefab, which is loaded on first use and kept in messageBoxPrefab,
// and puts them on the view stack. Tell makes the boxes with a single button, and the connection,
// ad and save messages only choose its texts and image. The developer options prompt needs two
// buttons, so it fills in its box itself. The order is the same throughout: create the box, set it
// up, then pass it to ShowView.
DOVMessageBoxController* DOVStandardUIManager::CreateMessageBox()
{
    if (!messageBoxPrefab)
        messageBoxPrefab = AssetLibrary::Shared().Load<Template>(PrefabDefs().messageBoxPath.GetFixedPath());
    return InstantiateMultiLayoutUI<DOVMessageBoxController>(messageBoxPrefab);
}

void DOVStandardUIManager::ShowMessageBox(const KESMessageBoxConfig& config)
{
    if (DOVMessageBoxController* box = CreateMessageBox()) {
        box->SetupMessageBoxFromConfig(config);
        ShowView(*box);
    }
}

// The same action serves the button and cancelling, so the caller hears back either way. If no box
// can be made, the action runs at once and the result is null.
DOVMessageBoxController* DOVStandardUIManager::Tell(const Message& message, Listener<> action)
{
    using LocStringExtentions::Get;
    DOVMessageBoxController* box = CreateMessageBox();
    if (!box) {
        action(); // whoever waits for the answer goes on
        return nullptr;
    }
    if (message.title != LocKey::INVALID_KEY)
        box->SetTitle(Get(message.title));
    if (message.image)
        box->SetImage(message.image);
    // A button key equal to LocKey{} is replaced by DOV_CLOSE, so a message need not name its
    // button.
    box->SetMainText(Get(message.text))
        .SetButton1(Get(message.button == LocKey{} ? LocKey::DOV_CLOSE : message.button), action,
                    MessageBoxButtonColor::Blue)
        .SetCancelAction(action);
    box->SetButton2Active(false);
    ShowView(*box);
    return box;
}

void DOVStandardUIManager::ShowInternetConnectionRequired(Listener<> onDismiss)
{
    Tell({.text = LocKey::DOV_NO_INTERNET_TEXT, .button = LocKey::DOV_OK, .image = "img_messagebox_wifi"},
         std::move(onDismiss));
}

void DOVStandardUIManager::ShowAdNotAvailableMessage(Listener<> onConfirm)
{
    Tell({.title = LocKey::DOV_REWARDED_AD_NOT_AVAILABLE_TITLE,
          .text = LocKey::DOV_REWARDED_AD_NOT_AVAILABLE_BODY},
         std::move(onConfirm));
}

void DOVStandardUIManager::ShowNoSkippingAdMessage(Listener<> onConfirm)
{
    Tell({.title = LocKey::DOV_REWARDED_AD_SKIPPED_TITLE, .text = LocKey::DOV_REWARDED_AD_SKIPPED_BODY},
         std::move(onConfirm));
}

void DOVStandardUIManager::ShowNotSavedMessage()
{
    // The box is remembered so that DismissNotSavedMessage can close it without the player.
    notSavedMessage = Tell({.title = LocKey::DOV_SAVE_FAILED_TITLE,
                            .text = LocKey::DOV_SAVE_FAILED_BODY,
                            .button = LocKey::DOV_OK,
                            .image = "img_messagebox_warning"},
                           {});
}

void DOVStandardUIManager::DismissNotSavedMessage()
{
    if (notSavedMessage)
        notSavedMessage->Dismiss();
}

void DOVStandardUIManager::ShowDisableDontKeepActivitiesPrompt(Listener<> onDismiss)
{
    using LocStringExtentions::Get;
    DOVMessageBoxController* box = CreateMessageBox();
    if (!box) {
        onDismiss();
        return;
    }
    const std::string appTitle = KESAppManager::instance->GetAppTitle();
    // Opening the options counts as an answer too: onDismiss runs right after the call and doesn't
    // wait for the player to come back.
    const Listener<> openOptions = [onDismiss] {
        KESUtil::OpenAndroidDeveloperOptionsScreen();
        onDismiss();
    };
    box->SetTitle(appTitle)
        .SetMainText(LocStringExtentions::Format(LocKey::DOV_TURN_OFF_DONT_KEEP_ACTIVITIES, appTitle))
        .SetImage("img_messagebox_warning")
        .SetButton1(Get(LocKey::DOV_MAYBE_LATER), onDismiss, MessageBoxButtonColor::Blue)
        .SetButton2(Get(LocKey::DOV_OPEN), openOptions, MessageBoxButtonColor::Blue)
        .SetCancelAction(onDismiss);
    ShowView(*box);
}

} // namespace vorpex
