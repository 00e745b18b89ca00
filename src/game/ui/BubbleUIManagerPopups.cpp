// The part of the game's view stack that opens its popups.
#include "game/ui/BubbleUIManager.h"

#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "framework/ui/DOVMessageBoxController.h"
#include "game/data/BubbleLazyLoadingDefinitions.h"
#include "game/economy/BubbleInventoryManager.h"
#include "game/popups/PopupAnalytics.h"
#include "game/popups/boosters/BubbleBoosterInstructionPopupController.h"

namespace vorpex
{

void BubbleUIManager::ShowView(KESIPresentableUIView& view, std::string_view popupName,
                               const ViewTransition& transition)
{
    ShowView(view, transition);
    LogPopupShown(popupName);
}

void BubbleUIManager::ShowNotEnoughCurrencyPopup()
{
    static constexpr std::string_view POPUP_NAME = "NotEnoughCoins";
    DOVMessageBoxController* box = CreateMessageBox();
    if (!box)
        return;
    box->SetTitle(LocStringExtentions::Get(LocKey::GENERIC_POPUP_NOT_ENOUGH_COINS_HEADER))
        .SetMainText(LocStringExtentions::Get(LocKey::GENERIC_POPUP_NOT_ENOUGH_COINS_BODY))
        .SetImage("BUBBLE_messagebox_currency_large_icon")
        .SetButton1(LocStringExtentions::Get(LocKey::DOV_OK), {}, MessageBoxButtonColor::Blue)
        .SetOnDismissedAction([] { LogPopupClicked(POPUP_NAME, "Ok"); });
    box->SetButton2Active(false);
    ShowView(*box, POPUP_NAME, {.answersTaps = AnswersTaps::Soon});
}

bool BubbleUIManager::ShowAdProblem(AdProblem problem, Listener<> onDismiss)
{
    if (const KESIPresentableUIView* top = GetTopDisplayedView(); top && IsDismissing(*top))
        return false;
    switch (problem) {
    case AdProblem::NoInternet:
        ShowInternetConnectionRequired(std::move(onDismiss));
        break;
    case AdProblem::VideoSkipped:
        ShowNoSkippingAdMessage(std::move(onDismiss));
        break;
    case AdProblem::NoAdShown:
        ShowAdNotAvailableMessage(std::move(onDismiss));
        break;
    case AdProblem::ActivitiesNotKept:
        ShowDisableDontKeepActivitiesPrompt(std::move(onDismiss));
        break;
    }
    return true;
}

bool BubbleUIManager::AttemptToShowFTUEBoosterPopup(BubblePreLevelBoosterType type)
{
    auto* popup = InstantiateMultiLayoutUI<BubbleBoosterInstructionPopupController>(
        bubblePrefabDefs().boosterFTUEPopupPath);
    if (!popup)
        return false;
    popup->SetupForBoosterFTUE(type);
    ShowView(*popup, popup->GetPopupNameForAnalytics());
    BubbleInventoryManager::instance->OnPreLevelBoosterFTUEShown(type);
    return true;
}

} // namespace vorpex
