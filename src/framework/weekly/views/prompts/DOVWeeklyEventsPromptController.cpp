#include "framework/weekly/views/prompts/DOVWeeklyEventsPromptController.h"

#include "core/assets/KESResourcesAssetLoader.h"
#include "framework/weekly/DOVWeeklyEventsManager.h"
#include "platform/draw/Texture.h"

namespace vorpex
{
VORPEX_COMPONENT(DOVWeeklyEventsPromptController);

void DOVWeeklyEventsPromptController::Configure(const WeeklyEventsPromptContent& argContent)
{
    if (argContent.image.empty()) {
        ShowBadgeOf(
            argContent.eventDefinition,
            argContent.eventStart.value_or(DOVWeeklyEventsManager::instance->currentEventStartDate()));
    } else {
        const auto picture =
            KESResourcesAssetLoader::LoadAsset<Texture>("Resources/Images/" + argContent.image, true);
        ForEachLayout(&Elements::SetImage, picture ? picture->asset() : nullptr);
    }
    ForEachLayout([&argContent](Elements& layout) {
        layout.SetTitleText(argContent.titleText);
        layout.SetMainText(argContent.mainText);
        layout.SetupPlayButton(argContent.playButtonText, argContent.onPlayButtonPressed);
        layout.SetPlayButtonDecorationVisible(argContent.showPlayButtonDecoration);
        layout.SetupCloseButton(argContent.closeButtonText, argContent.onCloseButtonPressed);
        if (!argContent.showTimer)
            layout.DisableTimer();
    });
    viewWasShown = argContent.viewWasShown;
    showTimer = argContent.showTimer;
}

void DOVWeeklyEventsPromptController::ViewWillBeShown()
{
    WeeklyEventsPromptBase::ViewWillBeShown();
    DOVWeeklyEventsManager::instance->OnEventRefreshed +=
        Bind<&DOVWeeklyEventsPromptController::UpdateWeeklyEventPromptInfo>(*this);
}

void DOVWeeklyEventsPromptController::ViewWillBeDismissed()
{
    DOVWeeklyEventsManager::instance->OnEventRefreshed -=
        Bind<&DOVWeeklyEventsPromptController::UpdateWeeklyEventPromptInfo>(*this);
}

void DOVWeeklyEventsPromptController::UpdateWeeklyEventPromptInfo()
{
    const DOVWeeklyEventsManager& events = *DOVWeeklyEventsManager::instance;
    ShowBadgeOf(events.GetCurrentEventDefinition(), events.currentEventStartDate());
    AnnounceCurrentEvent();
}

} // namespace vorpex
