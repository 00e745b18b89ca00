// The message boxes that every game of the framework shows.
#include "framework/ui/DOVStandardUIManager.h"

#include "core/app/KESAppManager.h"
#include "core/device/KESUtilDevice.h"
#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "core/save/KESPlayerPrefs.h"
#include "framework/ui/DOVMessageBoxController.h"
#include "framework/ui/DOVStandardLazyLoadingDefinitions.h"

namespace vorpex
{

DOVMessageBoxController* DOVStandardUIManager::CreateMessageBox()
{
    if (!messageBoxPrefab)
        messageBoxPrefab = AssetLibrary::Shared().Load<Template>(PrefabDefs().messageBoxPath.GetFixedPath());
    return InstantiateMultiLayoutUI<DOVMessageBoxController>(messageBoxPrefab);
}

void DOVStandardUIManager::ShowMessageBox(const KESMessageBoxConfig& argConfig)
{
    if (DOVMessageBoxController* box = CreateMessageBox()) {
        box->SetupMessageBoxFromConfig(argConfig);
        ShowView(*box);
    }
}

void DOVStandardUIManager::Tell(const Message& argMessage, Listener<> argAction)
{
    using LocStringExtentions::Get;
    DOVMessageBoxController* box = CreateMessageBox();
    if (!box) {
        argAction(); // whoever waits for the answer goes on
        return;
    }
    if (argMessage.title != LocKey::INVALID_KEY)
        box->SetTitle(Get(argMessage.title));
    if (argMessage.image)
        box->SetImage(argMessage.image);
    box->SetMainText(Get(argMessage.text))
        .SetButton1(Get(argMessage.button == LocKey{} ? LocKey::DOV_CLOSE : argMessage.button), argAction,
                    MessageBoxButtonColor::Blue)
        .SetCancelAction(argAction);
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

void DOVStandardUIManager::ShowSaveObstacle(SaveObstacle argObstacle)
{
    Tell({.title = LocKey::DOV_SAVE_FAILED_TITLE,
          .text = argObstacle == SaveObstacle::NewerSave ? LocKey::DOV_SAVE_OUTDATED_BODY
                                                         : LocKey::DOV_SAVE_FAILED_BODY,
          .button = LocKey::DOV_OK,
          .image = "img_messagebox_warning"},
         {});
}

void DOVStandardUIManager::ShowDisableDontKeepActivitiesPrompt(Listener<> argOnDismiss)
{
    using LocStringExtentions::Get;
    DOVMessageBoxController* box = CreateMessageBox();
    if (!box) {
        argOnDismiss();
        return;
    }
    const std::string appTitle = KESAppManager::instance->GetAppTitle();
    const Listener<> openOptions = [argOnDismiss] {
        KESUtil::OpenAndroidDeveloperOptionsScreen();
        argOnDismiss();
    };
    box->SetTitle(appTitle)
        .SetMainText(LocStringExtentions::Format(LocKey::DOV_TURN_OFF_DONT_KEEP_ACTIVITIES, appTitle))
        .SetImage("img_messagebox_warning")
        .SetButton1(Get(LocKey::DOV_MAYBE_LATER), argOnDismiss, MessageBoxButtonColor::Blue)
        .SetButton2(Get(LocKey::DOV_OPEN), openOptions, MessageBoxButtonColor::Blue)
        .SetCancelAction(argOnDismiss);
    ShowView(*box);
}

} // namespace vorpex
