/*
 * Shows the player's title, level and XP from a data source. Init stores the source and fills the
 * view; later changes appear after another call of ReloadViewData, which does nothing while there
 * is no source.
 */
#include "framework/weekly/map/views/screen/DOVSagaMapProgressionElement.h"

#include "core/localization/LocKeys.h"
#include "core/localization/LocalizeText.h"
#include "core/ui/widgets/KESHorizontalFill.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVSagaMapProgressionElement);

void DOVSagaMapProgressionElement::Init(DOVIProgressionElementsDataSource& source)
{
    dataSource = source;
    ReloadViewData();
}

void DOVSagaMapProgressionElement::ReloadViewData()
{
    if (!dataSource)
        return;
    const std::uint32_t xp = dataSource->GetXpSinceLevel();
    const std::uint32_t needed = dataSource->GetXpToNextLevel();
    textCurrentTitle->SetText(dataSource->GetCurrentTitle());
    barLvlLabel->SetOverrideId(LocKey::DOV_PROGRESSION_BAR_LEVEL, dataSource->GetCurrentLevel());
    barXPLabel->SetOverrideId(LocKey::DOV_PROGRESSION_BAR_XP, xp, needed);
    // 150 of 200 XP fills the bar to 0.75. The comparison caps it at full and also catches a need
    // of 0, which would otherwise be a divisor.
    sliderXP->SetFillAmount(xp >= needed ? 1 : static_cast<float>(xp) / static_cast<float>(needed));
}

void DOVSagaMapProgressionElement::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, textCurrentTitle, barLvlLabel, barXPLabel, sliderXP);
}

} // namespace vorpex
