/*
 * Builds the message box that asks about notifications for daily goals, with its texts, its
 * actions and a single visible button.
 */
#include "game/goals/BubbleDailyGoalsNotificationPrompt.h"

#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "game/popups/messages/BubbleMessageBoxController.h"
#include "game/ui/BubbleUIManager.h"

namespace vorpex
{

DOVMessageBoxController* BubbleDailyGoalsNotificationPrompt::CreateMessageBox(Listener<> onDismissedCallback)
{
    using LocStringExtentions::Get;
    BubbleMessageBoxController* box = BubbleUIManager::gameInstance()->CreateGameMessageBox();
    // Without a box the callback is never handed on, so the caller must handle null.
    if (!box)
        return nullptr;
    // Closing the box counts as declining, which matters because the second button is hidden and
    // the first one accepts.
    box->SetSpriteImage("BUBBLE_messagebox_goals_check_green_icon")
        .SetOnCloseAction(Decline())
        .SetTitle(Get(LocKey::DOV_GOAL_NOTIFICATION_PROMPT_TITLE))
        .SetMainText(Get(LocKey::DOV_GOAL_NOTIFICATION_PROMPT_TEXT))
        .SetButton1(Get(LocKey::DOV_GOAL_NOTIFICATION_PROMPT_YES), Accept(), MessageBoxButtonColor::Green)
        .SetOnDismissedCompleteAction(std::move(onDismissedCallback))
        .SetButton2Active(false);
    return box;
}

} // namespace vorpex
