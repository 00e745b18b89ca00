/*
 * Builds one message box and turns its ways out into a call of onDismissed, which tells whether
 * the player agreed to rate and whether the check box was ticked.
 */
#include "framework/ui/DOVStandardAppRaterUIProvider.h"

#include "core/app/KESAppManager.h"
#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "framework/ui/DOVMessageBoxController.h"
#include "framework/ui/DOVStandardUIManager.h"

namespace vorpex
{

void DOVStandardAppRaterUIProvider::ShowInGameAppRaterPrompt(OnDismissed onDismissed)
{
    using LocStringExtentions::Get;
    DOVStandardUIManager& ui = *DOVStandardUIManager::dovInstance();
    DOVMessageBoxController* box = ui.CreateMessageBox();
    if (!box) {
        // Nobody can answer without a box, so the caller hears at once: no rating, no tick.
        onDismissed(false, false);
        return;
    }
    // Tied to the box because it reads the tick when it runs. Button 1 and cancelling share it.
    const Listener<> later(*box, [box, onDismissed] { onDismissed(false, box->IsChecked()); });
    const Listener<> rate = [onDismissed] { onDismissed(true, false); };
    box->SetTitle(Get(LocKey::DOV_RATE_PROMPT_TITLE))
        .SetMainText(LocStringExtentions::Format(LocKey::DOV_RATE_PROMPT_MESSAGE,
                                                 KESAppManager::instance->GetAppTitle()))
        .SetImage("img_messagebox_thumbs_up")
        .SetCheckBox(Get(LocKey::DOV_RATE_PROMPT_DONT_SHOW_AGAIN), false)
        .SetButton1(Get(LocKey::DOV_LATER), later, MessageBoxButtonColor::Blue)
        .SetButton2(Get(LocKey::DOV_RATE_PROMPT_YES_BUTTON), rate, MessageBoxButtonColor::Green)
        .SetCancelAction(later);
    ui.ShowView(*box);
}

} // namespace vorpex
