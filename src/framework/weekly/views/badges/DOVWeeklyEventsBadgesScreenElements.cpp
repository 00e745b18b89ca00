/*
 * Shows one year's earned badges in one layout of the screen. SetBadgePageYearShown does the main
 * work: it sets the arrows, filters and sorts the year's weeks, then fills tiles from two pools,
 * one for badges already viewed and one for new ones. Tiles of both pools share one container, so
 * their order there is set by hand.
 */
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
    // Tiles before used are on the present page, those from used on are spare. A new one is made
    // only when no spare is left, so a pool grows to its fullest page and stays that size.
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

void DOVWeeklyEventsBadgesScreenElements::SetupBadgePageArrowButtons(const Listener<>& onLeft,
                                                                     const Listener<>& onRight)
{
    // Set replaces the earlier listener, so setting up again doesn't make one press turn two
    // pages.
    badgePageLeftArrowButton->onClick.Set(onLeft);
    badgePageRightArrowButton->onClick.Set(onRight);
}

void DOVWeeklyEventsBadgesScreenElements::SetCloseButtonCallback(const Listener<>& onClose)
{
    buttonClose->onClick.Set(onClose);
}

void DOVWeeklyEventsBadgesScreenElements::SetBadgePageYearShown(DateTime year,
                                                                const DOVWeeklyEventsManager& eventsManager)
{
    using Week = DOVWeeklyEventsWeekArchive;
    badgeScreenYearText->SetText(std::to_string(year.Year()));
    SetBadgePageArrowButtonsEnabledForArchive(year, eventsManager);

    std::vector<Week> weeks = eventsManager.archives.GetWeekArchivesForYear(year);
    // Weeks without an earned badge or a known event are dropped before the empty check, so a year
    // that has only such weeks shows the empty page.
    std::erase_if(weeks, [&](const Week& week) {
        return week.badgeEarnedStatus == DOVWeeklyEventBadgeStatus::NONE ||
               !eventsManager.GetEventDefinitionForWeek(week);
    });
    std::ranges::stable_sort(weeks, std::ranges::greater(), &Week::startDate);
    ShowEmptyYearBadgeScreen(weeks.empty());
    // Both pools must be emptied before the first Take; otherwise the last page's tiles would stay
    // visible and new ones would be added after them.
    viewedTiles.HideAll();
    newTiles.HideAll();
    int placed = 0;
    for (const Week& week : weeks) {
        DOVEventBadgeTile& tile = (week.viewed ? viewedTiles : newTiles).Take(*badgeScreenTilesContainer);
        tile.SetEvent(week);
        // Counting from 1 leaves index 0 to the container's fixed first child. Three weeks get 1,
        // 2 and 3 whichever pool they came from, and hidden spares are pushed behind them.
        tile.Object().SetSiblingIndex(++placed);
    }
    ScrollToTop();
}

void DOVWeeklyEventsBadgesScreenElements::SetBadgePageArrowButtonsEnabledForArchive(
    DateTime year, const DOVWeeklyEventsManager& eventsManager)
{
    const DateTime now = KESDateTime::Now();
    const DOVWeeklyEventsArchives& archives = eventsManager.archives;
    // Only the years are compared. On the 2023 page, with 2021 the oldest year and 2023 the
    // newest, left is enabled (2021 < 2023) and right is not (2023 < 2023 fails).
    badgePageLeftArrowButton->SetInteractable(archives.GetOldestViewableYear(now).Year() < year.Year());
    badgePageRightArrowButton->SetInteractable(year.Year() < archives.GetNewestViewableYear(now).Year());
}

void DOVWeeklyEventsBadgesScreenElements::ShowEmptyYearBadgeScreen(bool isEmpty)
{
    badgeScreenEmptyContainer->SetActive(isEmpty);
    badgeScreenWithBadgesContainer->SetActive(!isEmpty);
}

void DOVWeeklyEventsBadgesScreenElements::HandleScreenSizeChanged(float safeAreaTopHeight,
                                                                  float safeAreaBottomHeight)
{
    // Only the height changes; the width delta is passed back as it was.
    if (topMaskRect)
        topMaskRect->SetSizeDelta({topMaskRect->SizeDelta().x, safeAreaTopHeight});
    if (bottomMaskRect)
        bottomMaskRect->SetSizeDelta({bottomMaskRect->SizeDelta().x, safeAreaBottomHeight});
    ScrollToTop();
}

void DOVWeeklyEventsBadgesScreenElements::ScrollToTop()
{
    // In normalized scroll coordinates a y of 1 is the top and 0 the bottom.
    badgeScreenScrollRect->SetNormalizedPosition({0, 1});
}

void DOVWeeklyEventsBadgesScreenElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, badgeScreenYearText, badgePageLeftArrowButton, badgePageRightArrowButton,
                           buttonClose, badgeScreenEmptyContainer, badgeScreenWithBadgesContainer,
                           badgeScreenScrollRect, badgeScreenTilesContainer);
    // The templates sit inside the pools, so they are listed one by one under names of their own.
    fields.Required("badgeScreenTile", viewedTiles.source);
    fields.Required("badgeScreenNewTile", newTiles.source);
    VORPEX_FIELDS(fields, topMaskRect, bottomMaskRect);
}

} // namespace vorpex
