/*
 * Fills a prompt from a content record and keeps it in step with the current event while it is
 * open. Configure writes the picture, texts and buttons into the layouts. From ViewWillBeShown to
 * ViewWillBeDismissed, a refresh of the events replaces the badge, title and main text, but leaves
 * the buttons and their actions as configured.
 */
#include "framework/weekly/views/prompts/DOVWeeklyEventsPromptController.h"

#include "core/assets/KESResourcesAssetLoader.h"
#include "framework/weekly/DOVWeeklyEventsManager.h"
#include "platform/draw/Texture.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVWeeklyEventsPromptController);

void DOVWeeklyEventsPromptController::Configure(const WeeklyEventsPromptContent& content)
{
    if (content.image.empty()) {
        // value_or evaluates its argument either way, so the manager has to exist even when a
        // start is given.
        ShowBadgeOf(content.eventDefinition,
                    content.eventStart.value_or(DOVWeeklyEventsManager::instance->currentEventStartDate()));
    } else {
        const auto picture =
            KESResourcesAssetLoader::LoadAsset<Texture>("Resources/Images/" + content.image, true);
        ForEachLayout(&Elements::SetImage, picture ? picture->asset() : nullptr);
    }
    ForEachLayout([&content](Elements& layout) {
        layout.SetTitleText(content.titleText);
        layout.SetMainText(content.mainText);
        layout.SetupPlayButton(content.playButtonText, content.onPlayButtonPressed);
        layout.SetPlayButtonDecorationVisible(content.showPlayButtonDecoration);
        layout.SetupCloseButton(content.closeButtonText, content.onCloseButtonPressed);
        // Works one way only: a later call with showTimer set wouldn't bring the timer back.
        if (!content.showTimer)
            layout.DisableTimer();
    });
    viewWasShown = content.viewWasShown;
    // Read by UpdateCountdown, which writes nothing while it is false.
    showTimer = content.showTimer;
}

void DOVWeeklyEventsPromptController::ViewWillBeShown()
{
    WeeklyEventsPromptBase::ViewWillBeShown();
    DOVWeeklyEventsManager::instance->OnEventRefreshed +=
        Bind<&DOVWeeklyEventsPromptController::UpdateWeeklyEventPromptInfo>(*this);
}

void DOVWeeklyEventsPromptController::ViewWillBeDismissed()
{
    // Has to bind the same method and object as the subscription, so that the two match.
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
