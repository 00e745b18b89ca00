/*
 * Holds what the event prompts share: an event's texts, its badge and the countdown. Each value is
 * worked out once and then written into the layouts.
 */
#include "framework/weekly/views/prompts/WeeklyEventsPromptBase.h"

#include "core/localization/LocKeys.h"
#include "framework/weekly/DOVWeeklyEventsManager.h"
#include "framework/weekly/data/DOVWeeklyEventDefinition.h"

namespace vorpex
{

void WeeklyEventsPromptBase::AnnounceCurrentEvent()
{
    using LocStringExtentions::Format;
    const std::string name = LocationNameOf(DOVWeeklyEventsManager::instance->GetCurrentEventDefinition());
    ForEachLayout(&Elements::SetTitleText,
                  Format(LocKey::DOV_SPECIAL_EVENTS_POP_UP_ACTIVE_EVENT_TITLE, name));
    ForEachLayout(&Elements::SetMainText, Format(LocKey::DOV_NEW_EVENT_PROMPT_BODY, name));
}

void WeeklyEventsPromptBase::ShowBadgeOf(const DOVWeeklyEventDefinition* event, DateTime start)
{
    // The year is that of the start, so an event that runs from December into January keeps the
    // old one.
    ForEachLayout(&Elements::SetBadgeEvent, BadgeTextureOf(event), std::to_string(start.Year()));
}

void WeeklyEventsPromptBase::UpdateCountdown()
{
    const DOVWeeklyEventsManager& events = *DOVWeeklyEventsManager::instance;
    const int seconds = events.WholeSecondsToRefreshTime();
    // std::exchange stores the new second and returns the old one: 10 after 10 writes nothing, 9
    // after 10 writes once. While showTimer is false the stored second isn't touched.
    if (showTimer && std::exchange(prevTimeLeftSeconds, seconds) != seconds)
        ForEachLayout(&Elements::SetTimeLeftString, events.GetTimeLeftString(true, false));
}

} // namespace vorpex
