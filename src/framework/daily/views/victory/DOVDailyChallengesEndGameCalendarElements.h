/*
 * Holds the parts of one layout of the end-of-game calendar and hands them to the controller and
 * the crown's sequence. The controller asks it for the presentation, and the sequence drives the
 * meter.
 */
#pragma once

#include "core/ui/KESMultiLayoutElementBase.h"
#include "framework/daily/views/calendar/DOVDailyChallengesCalendarView.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

/// The small calendar that a won crown flies into, with the month's name, meter and background.
class DOVDailyChallengesEndGameCalendarElements : public DOVDailyChallengesCalendarView,
                                                  public KESIMultiLayoutElement
{
public:
    void SelectDay(DateTime date) override;
    // Dereferences without a check, relying on the meter being described as a required field.
    DOVTrophyMeterView& trophyMeter() const { return *_trophyMeter; }
    void UnloadResources();

    const KESLayout& layoutType() const override { return _layoutType; }
    const std::shared_ptr<KESPresentationParams>& GetPresentationParams() const { return presentationParams; }
    Transform* GetPresentationTarget() const { return presentationTarget.Get(); }
    void Describe(FieldVisitor& fields) override;

private:
    KESLayout _layoutType;
    // The crown's sequence takes both its entrance and its exit from these, and GetDuration reads
    // the length of the exit.
    std::shared_ptr<KESPresentationParams> presentationParams;
    Ref<Transform> presentationTarget;
    Ref<TextLabel> headerLabel;
    Ref<DOVTrophyMeterView> _trophyMeter;
    Ref<DOVThemedDailyChallengeUI> themedElements; // optional
};

} // namespace vorpex
