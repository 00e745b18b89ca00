#pragma once

#include "framework/weekly/views/badges/DOVEventBadgeWidget.h"

namespace vorpex
{

/// One past week on the badges screen: its badge, name and date.
class DOVEventBadgeTile : public Component
{
public:
    /// A week whose event the data lacks has neither picture nor name.
    virtual void SetEvent(const DOVWeeklyEventsWeekArchive& week);
    void ToggleGleamEffect(bool showGleamEffect) { badgeWidget->ToggleGleamEffect(showGleamEffect); }
    void Describe(FieldVisitor& fields) override;

private:
    Ref<DOVEventBadgeWidget> badgeWidget;
    Ref<TextLabel> eventNameText;
    Ref<TextLabel> dateText;
};

} // namespace vorpex
