#include "framework/ui/playmenu/DOVPlayMenuController.h"

#include "framework/weekly/DOVWeeklyEventsManager.h"
#include "framework/weekly/data/DOVWeeklyEventDefinition.h"

namespace vorpex
{
VORPEX_COMPONENT(DOVPlayMenuController);

void DOVPlayMenuController::ConfigureWithButtons(const std::vector<DOVPlayButtonConfig>& argConfigs)
{
    ForEachLayout(&Elements::ConfigureWithButtons, argConfigs);
    ForEachLayout(&Elements::SetCancelButtonCallback, Bind<&DOVPlayMenuController::Cancel>(*this));
}

void DOVPlayMenuController::SetButtonCallback(const Listener<>& argCallback, PlayButtonId argId)
{
    ForEachLayout(&Elements::SetButtonCallback, argCallback, argId);
}

void DOVPlayMenuController::SetButtonSprite(const std::shared_ptr<Sprite>& argSprite, PlayButtonId argId)
{
    ForEachLayout(&Elements::SetButtonSprite, argSprite, argId);
}

void DOVPlayMenuController::SetButtonInteractability(bool argCanInteract,
                                                     const std::vector<PlayButtonId>& argIds)
{
    ForEachLayout(&Elements::SetButtonInteractability, argCanInteract, argIds);
}

void DOVPlayMenuController::SetButtonVisibility(bool argIsVisible, const std::vector<PlayButtonId>& argIds)
{
    ForEachLayout(&Elements::SetButtonVisibility, argIsVisible, argIds);
}

void DOVPlayMenuController::SetupWeeklyEventsBadgeForId(PlayButtonId argId)
{
    const Ref<DOVWeeklyEventsManager> events = DOVWeeklyEventsManager::instance;
    const bool isOpen = DOVWeeklyEventsManager::IsFeatureAvailable() && !events->eventCompleted();
    const auto badge = isOpen ? BadgeTextureOf(events->GetCurrentOrComingSoonEventDefinition()) : nullptr;
    ForEachLayout([&](Elements& layout) {
        if (DOVPlayMenuElementsButton* button = layout.GetButton(argId))
            button->SetWeeklyEventsBadge(isOpen, badge, "");
    });
}

} // namespace vorpex
