/*
 * Fills a calendar cell from a day's record and reports with its date when it is switched on. The
 * calendar reuses cells for other days, so what one day changes must be undone or overwritten for
 * the next.
 */
#include "framework/daily/views/calendar/DOVDailyChallengeDayIcon.h"

#include "framework/daily/views/calendar/CrownImageBanks.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVDailyChallengeDayIcon);
VORPEX_COMPONENT(DOVDailyChallengeStdFlagsDayIcon);

void DOVDailyChallengeDayIcon::OnCreated()
{
    KESToggle::OnCreated();
    // Switching off is not reported, so when the selection moves, only the newly chosen day is
    // heard of.
    onValueChanged += Listener<bool>(*this, [this](bool isSelected) {
        if (isSelected)
            onToggledOn.Trigger(date);
    });
}

void DOVDailyChallengeDayIcon::SetData(const DOVDailyChallengeDayRecord& record)
{
    date = record.date;
    label->SetText(std::to_string(DayOfMonth()));
    label->Object().SetActive(!record.HasCrown());
    SetCrownIconFromData(record.HasCrown(), record);
    UpdateColorTargets();
}

void DOVDailyChallengeDayIcon::SetCrownIconFromData(bool wasComplete,
                                                    const DOVDailyChallengeDayRecord& record)
{
    crownImage->Object().SetActive(wasComplete);
    crownImage->SwapTo(CrownImageOf(record));
}

void DOVDailyChallengeDayIcon::SetIsFutureDay(bool argIsFutureDay)
{
    isFutureDay = argIsFutureDay;
    // The tint belongs to the color target that paints the toggle's own target graphic. Without
    // one, only the flag is kept.
    const auto face = std::ranges::find(colorTargets, targetGraphic.Get(), &KESToggleColorTarget::GetGraphic);
    if (face == colorTargets.end())
        return;
    // Saved once, before the first overwrite. A cell that was tinted for one day can then get the
    // template's color back for another.
    if (!standardColor)
        standardColor = face->activeOffColor;
    face->activeOffColor = isFutureDay ? futureDateColor : *standardColor;
    UpdateColorTargets();
}

bool DOVDailyChallengeDayIcon::IsCurrentDay() const
{
    return currentDayIndicator->IsEnabled();
}

void DOVDailyChallengeDayIcon::SetIsCurrentDay(bool isCurrentDay)
{
    currentDayIndicator->SetEnabled(isCurrentDay);
}

Vector2 DOVDailyChallengeDayIcon::GetImageDimensions() const
{
    return crownImage->GetRectTransform().Size();
}

void DOVDailyChallengeDayIcon::Describe(FieldVisitor& fields)
{
    KESToggle::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, crownImage, currentDayIndicator);
    VORPEX_FIELDS(fields, futureDateColor);
}

} // namespace vorpex
