/*
 * Registers the message boxes with the popup walk. They share one listed key because they are
 * variants of the same box with other contents. Most are opened by the UI manager's own methods,
 * while the tall one is put together here to try the box with as much content as possible.
 */
#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "framework/ui/DOVStandardAppRaterUIProvider.h"
#include "game/popups/messages/BubbleMessageBoxController.h"
#include "game/ui/BubbleUIManager.h"
#include "support/PopupWalk.h"

namespace vorpex
{
namespace
{

const PopupOpener noInternet({
    .name = "NoInternet",
    .listedAs = "lightMessageBoxPath",
    .open = [](WatchableScene&) { KESUIManager::instance->ShowInternetConnectionRequired(); },
});

const PopupOpener noVideo({
    .name = "NoVideo",
    .listedAs = "lightMessageBoxPath",
    .open = [](WatchableScene&) { KESUIManager::instance->ShowAdNotAvailableMessage(); },
});

const PopupOpener videoSkipped({
    .name = "VideoSkipped",
    .listedAs = "lightMessageBoxPath",
    .open = [](WatchableScene&) { KESUIManager::instance->ShowNoSkippingAdMessage(); },
});

const PopupOpener notEnoughCoins({
    .name = "NotEnoughCoins",
    .listedAs = "lightMessageBoxPath",
    .open = [](WatchableScene&) { BubbleUIManager::gameInstance()->ShowNotEnoughCurrencyPopup(); },
});

const PopupOpener dontKeepActivities({
    .name = "DontKeepActivities",
    .listedAs = "lightMessageBoxPath",
    .open = [](WatchableScene&) { BubbleUIManager::gameInstance()->ShowDisableDontKeepActivitiesPrompt(); },
});

// The provider is a temporary that ends with this statement, so the prompt on the screen outlives
// it.
const PopupOpener rating({
    .name = "Rating",
    .listedAs = "lightMessageBoxPath",
    .open = [](WatchableScene&) { DOVStandardAppRaterUIProvider().ShowInGameAppRaterPrompt({}); },
});

void OpenTallMessageBox(WatchableScene&)
{
    using LocStringExtentions::Get;
    std::string story;
    // Nine copies of one message make the text long; the space after each lets the lines break
    // between them.
    for (int i = 0; i < 9; ++i)
        story += Get(LocKey::DOV_NO_INTERNET_ERROR_MESSAGE) + " ";
    BubbleMessageBoxController& box = *BubbleUIManager::gameInstance()->CreateGameMessageBox();
    // The box gets its decorations, a picture, a check box and two buttons together with the long
    // text, so its layout has to fit them all at once.
    box.SetBackgroundDetailsActive(true);
    box.SetGodRaysActive(true);
    box.SetSpriteImage("img_messagebox_wifi")
        .SetMainText(story)
        .SetCheckBox(Get(LocKey::DOV_RIGHT_HANDED), true)
        .SetButton1(Get(LocKey::DOV_OK), {}, MessageBoxButtonColor::Green)
        .SetButton2(Get(LocKey::DOV_NO_TROPHY), {}, MessageBoxButtonColor::Blue)
        .SetCancelable(false);
    KESUIManager::instance->ShowView(box);
}

// The ignored back key goes with SetCancelable(false) above. Whoever changes one has to change the
// other, or the walk expects the wrong effect.
const PopupOpener tallMessageBox({
    .name = "TallMessageBox",
    .listedAs = "lightMessageBoxPath",
    .open = OpenTallMessageBox,
    .backKey = WalkedPopup::BackKey::IsIgnored,
});

} // namespace
} // namespace vorpex
