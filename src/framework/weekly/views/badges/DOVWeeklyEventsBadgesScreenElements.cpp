#include "framework/weekly/views/badges/DOVWeeklyEventsBadgesScreenElements.h"

#include "core/time/KESDateTime.h"
#include "framework/weekly/DOVWeeklyEventsManager.h"
#include "framework/weekly/views/badges/DOVEventBadgeTile.h"
#include "platform/scene/Template.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Button.h"
#include "platform/ui/controls/ScrollView.h"

#include <algorithm>

namespace vorpex
{
VORPEX_COMPONENT(DOVWeeklyEventsBadgesScreenElements);

DOVEventBadgeTile& DOVWeeklyEventsBadgesScreenElements::TilePool::Take(SceneObject& parent)
{
    if (used == tiles.size())
        tiles.emplace_back(source->Instantiate<DOVEventBadgeTile>(&parent));
    DOVEventBadgeTile& tile = *tiles[used++];
    tile.Object().SetActive(true);
    return tile;
}

void DOVWeeklyEventsBadgesScreenElements::TilePool::HideAll()
{
    for (const Ref<DOVEventBadgeTile>& tile : tiles)
        tile->Object().SetActive(false);
    used = 0;
}

void DOVWeeklyEventsBadgesScreenElements::SetupBadgePageArrowButtons(const Listener<>& argOnLeft,
                                                                     const Listener<>& argOnRight)
{
    badgePageLeftArrowButton->onClick.Set(argOnLeft);
    badgePageRightArrowButton->onClick.Set(argOnRight);
}

void DOVWeeklyEventsBadgesScreenElements::SetCloseButtonCallback(const Listener<>& argOnClose)
{
    buttonClose->onClick.Set(argOnClose);
}

void DOVWeeklyEventsBadgesScreenElements::SetBadgePageYearShown(
    DateTime argYear, const DOVWeeklyEventsManager& argEventsManager)
{
    using Week = DOVWeeklyEventsWeekArchive;
    badgeScreenYearText->SetText(std::to_string(argYear.Year()));
    SetBadgePageArrowButtonsEnabledForArchive(argYear, argEventsManager);

    std::vector<Week> weeks = argEventsManager.archives.GetWeekArchivesForYear(argYear);
    std::erase_if(weeks, [&](const Week& week) {
        return week.badgeEarnedStatus == DOVWeeklyEventBadgeStatus::NONE ||
               !argEventsManager.GetEventDefinitionForWeek(week);
    });
    std::ranges::stable_sort(weeks, std::ranges::greater(), &Week::startDate);
    ShowEmptyYearBadgeScreen(weeks.empty());
    viewedTiles.HideAll();
    newTiles.HideAll();
    int placed = 0;
    for (const Week& week : weeks) {
        DOVEventBadgeTile& tile = (week.viewed ? viewedTiles : newTiles).Take(*badgeScreenTilesContainer);
        tile.SetEvent(week);
        tile.Object().SetSiblingIndex(++placed);
    }
    ScrollToTop();
}

void DOVWeeklyEventsBadgesScreenElements::SetBadgePageArrowButtonsEnabledForArchive(
    DateTime argYear, const DOVWeeklyEventsManager& argEventsManager)
{
    const DateTime now = KESDateTime::Now();
    const DOVWeeklyEventsArchives& archives = argEventsManager.archives;
    badgePageLeftArrowButton->SetInteractable(archives.GetOldestViewableYear(now).Year() < argYear.Year());
    badgePageRightArrowButton->SetInteractable(argYear.Year() < archives.GetNewestViewableYear(now).Year());
}

void DOVWeeklyEventsBadgesScreenElements::ShowEmptyYearBadgeScreen(bool argIsEmpty)
{
    badgeScreenEmptyContainer->SetActive(argIsEmpty);
    badgeScreenWithBadgesContainer->SetActive(!argIsEmpty);
}

void DOVWeeklyEventsBadgesScreenElements::HandleScreenSizeChanged(float argSafeAreaTopHeight,
                                                                  float argSafeAreaBottomHeight)
{
    if (topMaskRect)
        topMaskRect->SetSizeDelta({topMaskRect->SizeDelta().x, argSafeAreaTopHeight});
    if (bottomMaskRect)
        bottomMaskRect->SetSizeDelta({bottomMaskRect->SizeDelta().x, argSafeAreaBottomHeight});
    ScrollToTop();
}

void DOVWeeklyEventsBadgesScreenElements::ScrollToTop()
{
    badgeScreenScrollRect->SetNormalizedPosition({0, 1});
}

void DOVWeeklyEventsBadgesScreenElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, badgeScreenYearText, badgePageLeftArrowButton, badgePageRightArrowButton,
                           buttonClose, badgeScreenEmptyContainer, badgeScreenWithBadgesContainer,
                           badgeScreenScrollRect, badgeScreenTilesContainer);
    fields.Required("badgeScreenTile", viewedTiles.source);
    fields.Required("badgeScreenNewTile", newTiles.source);
    VORPEX_FIELDS(fields, topMaskRect, bottomMaskRect);
}

} // namespace vorpex
