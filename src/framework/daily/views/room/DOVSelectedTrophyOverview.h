#pragma once

#include "framework/daily/views/trophies/TrophyDisplay.h"
#include "platform/scene/Component.h"

namespace vorpex
{

/// The selected month in large: its trophy, its solved days, and what the next trophy takes.
class DOVSelectedTrophyOverview : public Component
{
public:
    void SetSelectedMonth(int year, int month);
    void Describe(FieldVisitor& fields) override;

private:
    TrophyDisplay trophy;
    Ref<SceneObject> trophyAnimVisibility; // shown with a trophy
    Ref<SceneObject> trophyEmptyView;      // shown without
    Ref<TextLabel> monthYearText;
    Ref<TextLabel> solvedText;
    Ref<TextLabel> numberUntilNextText;
};

} // namespace vorpex
