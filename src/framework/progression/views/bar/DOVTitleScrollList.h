#pragma once

#include "core/util/KESGender.h"
#include "framework/progression/views/bar/DOVTitleScrollListCell.h"

namespace vorpex
{

class KESToggleGroup;

/// The player's titles to choose from, and the next one to earn. Reads the progression manager, and leaves
/// changing it to its listeners.
class DOVTitleScrollList : public Component, public RecyclingList::Source
{
public:
    static constexpr int NUM_LOCKED_TITLES_TO_DISPLAY = 1;

    Listener<const DOVTitleData&> titleSelected;
    Listener<KESGender> genderSelected;
    Listener<float> scrollPercentChanged;

    /// Call it once, before all else.
    void Init();
    /// Makes the rows for the level that the bar shows, and fits the list's height to them.
    void GenerateListData();
    /// Shows the rows from the top.
    void ReloadListData();
    void SetTabAreaVisible(bool isVisible);

    void ScrollToSelectedItem();
    void ScrollToPercent(float percent) { scroller->SetScrollPosition(GetScrollViewTotalHeight() * percent); }
    void StopScrolling() { scroller->GetScrollView().StopMovement(); }
    bool TitlesListFrameRateBlocker() const { return scroller->IsScrolling(); }

    /// The mask for each character; the gaps between words stay.
    static std::string ObfuscateLockedTitleName(std::string_view name, std::string_view mask);

    int CellCount(const RecyclingList&) override { return static_cast<int>(listData.size()); }
    float CellSize(const RecyclingList&, int) override { return RowHeight(); }
    RecyclingCell& CellFor(RecyclingList& list, int dataIndex, int cellIndex) override;
    void Describe(FieldVisitor& fields) override;

private:
    using Row = DOVTitleScrollListCell::CellViewData;
    using TitleState = DOVTitleScrollListCell::TitleState;

    float RowHeight() const;
    float GetScrollViewTotalHeight() const { return RowHeight() * static_cast<float>(listData.size()); }
    void FitHeight();
    void HandleCellClicked(DOVTitleScrollListCell& cell);
    void HandleGenderToggleChanged(int tabIndex);
    void HandleScrollListScrolled(float position);

    Ref<RectTransform> tabAreaParent;
    Ref<KESToggleGroup> toggleGender;
    Ref<RectTransform> scrollAreaParent;
    Ref<RecyclingList> scroller;
    Ref<DOVTitleScrollListCell> cellTemplate;
    Ref<RectTransform> resizeTransform;
    float minimumHeight = 0; // without tabs and rows
    float tabAreaHeight = 0;
    int maxItemsBeforeScrolling = 4;
    float nextItemTeasePercentage = 0.5f; // the part of a further row that peeks out

    std::vector<std::shared_ptr<Row>> listData;
};

} // namespace vorpex
