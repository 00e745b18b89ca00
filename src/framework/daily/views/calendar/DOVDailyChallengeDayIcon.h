#pragma once

#include "core/containers/KESEvent.h"
#include "core/ui/widgets/Toggles.h"
#include "framework/daily/archive/DOVDailyChallengeDayRecord.h"

#include <optional>

namespace vorpex
{

class KESHotSwapImage;

/// A day of the calendar: its number, or its crown once it is solved. It is on while the day is selected.
class DOVDailyChallengeDayIcon : public KESToggle
{
public:
    KESEvent<DateTime> onToggledOn;

    void SetData(const DOVDailyChallengeDayRecord& record);
    int DayOfMonth() const { return date.Day(); }
    bool IsFutureDay() const { return isFutureDay; }
    /// Tints it as a day that can be played ahead of its date.
    void SetIsFutureDay(bool argIsFutureDay);
    bool IsCurrentDay() const;
    void SetIsCurrentDay(bool isCurrentDay);
    /// The size of the crown's image.
    Vector2 GetImageDimensions() const;

    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;
    virtual void SetCrownIconFromData(bool wasComplete, const DOVDailyChallengeDayRecord& record);

private:
    Ref<KESHotSwapImage> crownImage;
    Ref<Image> currentDayIndicator;
    Color futureDateColor{0.972549f, 0.6862745f, 0, 1};
    std::optional<Color> standardColor; // the template's, once it has been replaced
    DateTime date;
    bool isFutureDay = false;
};

/// For templates whose crowns come from a DOVCrownStdFlagImageBank.
class DOVDailyChallengeStdFlagsDayIcon : public DOVDailyChallengeDayIcon
{
};

} // namespace vorpex
