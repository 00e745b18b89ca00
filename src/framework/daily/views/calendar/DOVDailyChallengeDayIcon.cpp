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
    onValueChanged += Listener<bool>(*this, [this](bool isSelected) {
        if (isSelected)
            onToggledOn.Trigger(date);
    });
}

void DOVDailyChallengeDayIcon::SetData(const DOVDailyChallengeDayRecord& argRecord)
{
    date = argRecord.date;
    label->SetText(std::to_string(DayOfMonth()));
    label->Object().SetActive(!argRecord.HasCrown());
    SetCrownIconFromData(argRecord.HasCrown(), argRecord);
    UpdateColorTargets();
}

void DOVDailyChallengeDayIcon::SetCrownIconFromData(bool argWasComplete,
                                                    const DOVDailyChallengeDayRecord& argRecord)
{
    crownImage->Object().SetActive(argWasComplete);
    crownImage->SwapTo(CrownImageOf(argRecord));
}

void DOVDailyChallengeDayIcon::SetIsFutureDay(bool argIsFutureDay)
{
    isFutureDay = argIsFutureDay;
    const auto face = std::ranges::find(colorTargets, targetGraphic.Get(), &KESToggleColorTarget::GetGraphic);
    if (face == colorTargets.end())
        return;
    if (!standardColor)
        standardColor = face->activeOffColor;
    face->activeOffColor = isFutureDay ? futureDateColor : *standardColor;
    UpdateColorTargets();
}

bool DOVDailyChallengeDayIcon::IsCurrentDay() const
{
    return currentDayIndicator->IsEnabled();
}

void DOVDailyChallengeDayIcon::SetIsCurrentDay(bool argIsCurrentDay)
{
    currentDayIndicator->SetEnabled(argIsCurrentDay);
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
