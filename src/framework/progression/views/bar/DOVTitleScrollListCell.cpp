/*
 * Shows one row of the title list and reports clicks on it. SetData must come before any Refresh,
 * which reads the shared row without a check; later changes to that row appear with the next
 * Refresh.
 */
#include "framework/progression/views/bar/DOVTitleScrollListCell.h"

#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Button.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVTitleScrollListCell);

void DOVTitleScrollListCell::OnCreated()
{
    // Looks up viewClicked at the time of the click, so the list can set it after the cell is
    // created.
    buttonCell->onClick.Set({*this, [this] { viewClicked(*this); }});
}

void DOVTitleScrollListCell::SetData(std::shared_ptr<CellViewData> data)
{
    _data = std::move(data);
    Refresh();
}

// Sets each part for both outcomes, since a reused cell still has the looks of its former row. A
// locked row can't be clicked, and so never reaches the list's click handler.
void DOVTitleScrollListCell::Refresh()
{
    const bool isLocked = _data->cellStatus == TitleState::Locked;
    const bool isSelected = _data->cellStatus == TitleState::Selected;
    titleName->SetText(_data->titleName);
    titleName->color = isLocked ? textColorLocked : textColorNormal;
    titleLvl->Object().SetActive(isLocked);
    titleLvl->SetText(_data->lvlUnlock);
    newBadge->SetActive(_data->isNew);
    selectedCheck->SetActive(isSelected);
    selectedCellBG->color = isSelected ? selectedBGColor : normalBGColor;
    buttonCell->SetInteractable(!isLocked);
}

void DOVTitleScrollListCell::Describe(FieldVisitor& fields)
{
    RecyclingCell::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, selectedCheck, newBadge, selectedCellBG, buttonCell, titleName, titleLvl);
    VORPEX_FIELDS(fields, normalBGColor, selectedBGColor, textColorNormal, textColorLocked);
}

} // namespace vorpex
