/*
 * Hands the setup of the play menu's buttons to each of its layouts, so that they stay alike
 * whichever is displayed. Later changes find their button by the id it was configured with. The
 * cancel button and a tap on the dimmer both end in Cancel.
 */
#include "framework/ui/playmenu/DOVPlayMenuController.h"

#include "framework/weekly/DOVWeeklyEventsManager.h"
#include "framework/weekly/data/DOVWeeklyEventDefinition.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVPlayMenuController);

void DOVPlayMenuController::ConfigureWithButtons(const std::vector<DOVPlayButtonConfig>& configs)
{
    ForEachLayout(&Elements::ConfigureWithButtons, configs);
    // Bound to Cancel, which reads the stored callback at the time of the press, so
    // SetCancelButtonCallback may be called before or after this.
    ForEachLayout(&Elements::SetCancelButtonCallback, Bind<&DOVPlayMenuController::Cancel>(*this));
}

void DOVPlayMenuController::SetButtonCallback(const Listener<>& callback, PlayButtonId id)
{
    ForEachLayout(&Elements::SetButtonCallback, callback, id);
}

void DOVPlayMenuController::SetButtonSprite(const std::shared_ptr<Sprite>& sprite, PlayButtonId id)
{
    ForEachLayout(&Elements::SetButtonSprite, sprite, id);
}

void DOVPlayMenuController::SetButtonInteractability(bool canInteract, const std::vector<PlayButtonId>& ids)
{
    ForEachLayout(&Elements::SetButtonInteractability, canInteract, ids);
}

void DOVPlayMenuController::SetButtonVisibility(bool isVisible, const std::vector<PlayButtonId>& ids)
{
    ForEachLayout(&Elements::SetButtonVisibility, isVisible, ids);
}

void DOVPlayMenuController::SetupWeeklyEventsBadgeForId(PlayButtonId id)
{
    const Ref<DOVWeeklyEventsManager> events = DOVWeeklyEventsManager::instance;
    // The manager is used only once the feature is known to be available. The result is a
    // snapshot: call this again when the event changes.
    const bool isOpen = DOVWeeklyEventsManager::IsFeatureAvailable() && !events->eventCompleted();
    const auto badge = isOpen ? BadgeTextureOf(events->GetCurrentOrComingSoonEventDefinition()) : nullptr;
    ForEachLayout([&](Elements& layout) {
        // A layout without a button of this id is skipped.
        if (DOVPlayMenuElementsButton* button = layout.GetButton(id))
            button->SetWeeklyEventsBadge(isOpen, badge, "");
    });
}

} // namespace vorpex
