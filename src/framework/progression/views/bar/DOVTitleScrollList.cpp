/*
 * Builds the rows of titles, sizes the list to them, and passes the player's choices on to
 * listeners. GenerateListData makes the rows from the progression manager; ReloadListData must
 * follow, so that the scroller asks for cells again. The cells share the rows with this list, so a
 * click or a change of gender alters the rows in place and then refreshes the visible cells.
 */
#include "framework/progression/views/bar/DOVTitleScrollList.h"

#include "core/localization/LocKeys.h"
#include "core/ui/widgets/Toggles.h"
#include "framework/progression/DOVProgressionManager.h"
#include "platform/base/Ranges.h"
#include "platform/base/Text.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"

#include <unicode/uchar.h>

#include <algorithm>

namespace vorpex
{

VORPEX_COMPONENT(DOVTitleScrollList);

namespace
{

// In the order of the texts that Init gives to the toggle, which reports a choice as an index.
enum GenderTab { FemaleTab, MaleTab };

/// Of the wording that the rows have.
GenderTab TabOfShownGender()
{
    const KESGender chosen = DOVProgressionManager::instance->titleGender;
    const KESGender shown = chosen == KESGender::Unknown ? DOVProgressionManager::FALLBACK_GENDER : chosen;
    return shown == KESGender::Male ? MaleTab : FemaleTab;
}

} // namespace

void DOVTitleScrollList::Init()
{
    using LocStringExtentions::Get;
    toggleGender->Populate({Get(LocKey::DOV_PROGRESSION_FEMALE), Get(LocKey::DOV_PROGRESSION_MALE)},
                           TabOfShownGender());
    toggleGender->onSelectionChanged = Bind<&DOVTitleScrollList::HandleGenderToggleChanged>(*this);
    scroller->SetSource(Ref<RecyclingList::Source>(*this));
    scroller->onScrolled += Bind<&DOVTitleScrollList::HandleScrollListScrolled>(*this);
}

void DOVTitleScrollList::GenerateListData()
{
    const DOVProgressionManager& player = *DOVProgressionManager::instance;
    // Holds pointers to the manager's own titles. The loop must therefore take each title by
    // reference: a copy has another address and would count as locked.
    const auto available = player.titles->GetTitlesAvailableForLevel(player.GetDeltaCurrentLevel());
    const std::string mask = LocStringExtentions::Get(LocKey::DOV_PROGRESSION_LOCKED_TITLE_CHAR);
    listData.clear();
    int numLocked = 0;
    for (const DOVTitleData& title : player.titles->titles) {
        Row row{.source = title,
                .titleName = player.GetPlayerTitleForData(title),
                .isNew = player.IsTitleNew(title.titleId)};
        // Tested before the lock, so the player's current title is never masked, even if this
        // level does not offer it.
        if (title.titleId == player.titleId) {
            row.cellStatus = TitleState::Selected;
        } else if (!Contains(available, &title)) {
            row.cellStatus = TitleState::Locked;
            row.titleName = ObfuscateLockedTitleName(row.titleName, mask);
            row.lvlUnlock = LocStringExtentions::Format(LocKey::DOV_PROGRESSION_BAR_LEVEL, title.levelEarned);
            ++numLocked;
        }
        listData.push_back(std::make_shared<Row>(std::move(row)));
        // Ends the list right after the first locked title. Whatever follows it in the table is
        // left out, unlocked or not, so the order of the table matters.
        if (numLocked == NUM_LOCKED_TITLES_TO_DISPLAY)
            break;
    }
    FitHeight();
}

void DOVTitleScrollList::ReloadListData()
{
    toggleGender->SetToggleActive(TabOfShownGender());
    scroller->ReloadData();
}

std::string DOVTitleScrollList::ObfuscateLockedTitleName(std::string_view name, std::string_view mask)
{
    std::string masked;
    for (const char32_t character : ToUtf32(name))
        masked += u_isUWhiteSpace(static_cast<UChar32>(character)) ? " " : mask;
    return masked;
}

// Sizes and scrolling.

float DOVTitleScrollList::RowHeight() const
{
    return cellTemplate->GetRectTransform().Size().y;
}

void DOVTitleScrollList::FitHeight()
{
    // With the defaults, 3 rows get the height of 3, and 10 rows that of 4.5, where the half row
    // hints at more. At 60 units a row and a frame of 50, those 10 rows make 320.
    const float shownRows = std::ssize(listData) < maxItemsBeforeScrolling
                                ? static_cast<float>(listData.size())
                                : static_cast<float>(maxItemsBeforeScrolling) + nextItemTeasePercentage;
    const float frame = minimumHeight + (tabAreaParent->Object().IsSwitchedOn() ? tabAreaHeight : 0);
    resizeTransform->SetSizeAlong(RectTransform::Axis::Vertical, RowHeight() * shownRows + frame);
}

void DOVTitleScrollList::SetTabAreaVisible(bool isVisible)
{
    tabAreaParent->Object().SetActive(isVisible);
    // With tabs, the rows begin below them: a tab area 40 high and 10 below the top gives a margin
    // of 50. Without tabs, the top margin equals the one at the bottom.
    const float topMargin =
        isVisible ? tabAreaParent->Size().y - tabAreaParent->OffsetMax().y : scrollAreaParent->OffsetMin().y;
    scrollAreaParent->SetOffsetMax({scrollAreaParent->OffsetMax().x, -topMargin});
    // Comes last, as FitHeight looks at whether the tab area is switched on.
    FitHeight();
}

void DOVTitleScrollList::ScrollToSelectedItem()
{
    // Jumps to half a page before the selected row, to show its neighbours too: with 4 rows to a
    // page, row 7 gives 5, and row 1 gives 0. Without a selected row the list stays where it is.
    const auto selected =
        std::ranges::find(listData, TitleState::Selected, [](const auto& row) { return row->cellStatus; });
    if (selected != listData.end())
        scroller->JumpToDataIndex(
            std::max(0, static_cast<int>(selected - listData.begin()) - maxItemsBeforeScrolling / 2), {});
}

void DOVTitleScrollList::HandleScrollListScrolled(float position)
{
    // An empty list has no height to divide by. The clamp keeps a position beyond either end
    // within 0 to 1.
    if (!listData.empty())
        scrollPercentChanged(Clamp01(position / GetScrollViewTotalHeight()));
}

// Rows and tabs.

RecyclingCell& DOVTitleScrollList::CellFor(RecyclingList& list, int dataIndex, int)
{
    auto& cell = dynamic_cast<DOVTitleScrollListCell&>(list.GetCell(cellTemplate->Object()));
    // Set on each request, since the list may hand out a cell that showed another row before.
    cell.viewClicked = Bind<&DOVTitleScrollList::HandleCellClicked>(*this);
    cell.SetData(listData.at(dataIndex));
    return cell;
}

void DOVTitleScrollList::HandleCellClicked(DOVTitleScrollListCell& cell)
{
    for (const auto& row : listData)
        if (row->cellStatus == TitleState::Selected)
            row->cellStatus = TitleState::Unlocked;
    // A copy of the pointer, which keeps the row and its source alive if a listener of
    // titleSelected rebuilds the list.
    const std::shared_ptr<Row> picked = cell.data();
    picked->cellStatus = TitleState::Selected;
    picked->isNew = false;
    scroller->RefreshActiveCells();
    titleSelected(picked->source);
}

void DOVTitleScrollList::HandleGenderToggleChanged(int tabIndex)
{
    const DOVProgressionManager& player = *DOVProgressionManager::instance;
    const KESGender gender = tabIndex == FemaleTab ? KESGender::Female : KESGender::Male;
    if (!toggleGender->IsActive() || gender == player.titleGender)
        return;
    // Goes first, because the listener is the one to change the manager's gender, and the names
    // below are read from the manager. Locked rows keep their masks.
    genderSelected(gender);
    for (const auto& row : listData)
        if (row->cellStatus != TitleState::Locked)
            row->titleName = player.GetPlayerTitleForData(row->source);
    scroller->RefreshActiveCells();
}

void DOVTitleScrollList::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, tabAreaParent, toggleGender, scrollAreaParent, scroller, cellTemplate,
                           resizeTransform);
    VORPEX_FIELDS(fields, minimumHeight, tabAreaHeight, maxItemsBeforeScrolling, nextItemTeasePercentage);
}

} // namespace vorpex
