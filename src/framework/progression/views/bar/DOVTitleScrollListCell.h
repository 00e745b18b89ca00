/*
 * Declares a reusable cell and the row data that it shares with the list, which owns the choice of
 * title while the cell merely draws it.
 */
#pragma once

#include "framework/progression/DOVProgressionTitleData.h"
#include "platform/ui/controls/RecyclingList.h"

namespace vorpex
{

/// One row of the title list.
class DOVTitleScrollListCell : public RecyclingCell
{
public:
    enum class TitleState { Unlocked, Selected, Locked };
    struct CellViewData {
        TitleState cellStatus = TitleState::Unlocked;
        // Handed to the list's titleSelected listener after a click, so it stays complete even
        // when the name shown is masked.
        DOVTitleData source;
        // Ready to show: in the player's wording, or already masked if the row is locked.
        std::string titleName;
        std::string lvlUnlock; // of a locked one
        // The list clears it once the row is picked.
        bool isNew = false;
    };

    Listener<DOVTitleScrollListCell&> viewClicked;

    /// The list changes it in place, and calls Refresh.
    const std::shared_ptr<CellViewData>& data() const { return _data; }
    void SetData(std::shared_ptr<CellViewData> data);
    void Refresh() override;
    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;

private:
    Ref<SceneObject> selectedCheck;
    Ref<SceneObject> newBadge;
    Ref<Image> selectedCellBG;
    Ref<Button> buttonCell;
    Ref<TextLabel> titleName;
    Ref<TextLabel> titleLvl;
    Color normalBGColor = Color::White();
    Color selectedBGColor = Color::White();
    Color textColorNormal = Color::White();
    Color textColorLocked = Color::White();

    std::shared_ptr<CellViewData> _data;
};

} // namespace vorpex
