#pragma once

#include "core/ui/KESMultiLayoutElementBase.h"
#include "framework/weekly/Forward.h"
#include "platform/base/DateTime.h"
#include "platform/base/Listener.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

class DOVEventBadgeTile;
class Template;

/// One year's badges, the newest first.
class DOVWeeklyEventsBadgesScreenElements : public KESMultiLayoutElementBase
{
public:
    void SetupBadgePageArrowButtons(const Listener<>& onLeft, const Listener<>& onRight);
    void SetCloseButtonCallback(const Listener<>& onClose);
    void SetBadgePageYearShown(DateTime year, const DOVWeeklyEventsManager& eventsManager);
    /// The heights of the screen's unsafe strips, in canvas units.
    void HandleScreenSizeChanged(float safeAreaTopHeight, float safeAreaBottomHeight);
    void Describe(FieldVisitor& fields) override;

private:
    /// Tiles of one look, reused from page to page.
    struct TilePool {
        std::shared_ptr<Template> source;
        std::vector<Ref<DOVEventBadgeTile>> tiles;
        std::size_t used = 0;

        DOVEventBadgeTile& Take(SceneObject& parent);
        void HideAll();
    };
    void SetBadgePageArrowButtonsEnabledForArchive(DateTime year,
                                                   const DOVWeeklyEventsManager& eventsManager);
    void ShowEmptyYearBadgeScreen(bool isEmpty);
    void ScrollToTop();

    Ref<TextLabel> badgeScreenYearText;
    Ref<Button> badgePageLeftArrowButton;
    Ref<Button> badgePageRightArrowButton;
    Ref<Button> buttonClose;
    Ref<SceneObject> badgeScreenEmptyContainer;
    Ref<SceneObject> badgeScreenWithBadgesContainer;
    Ref<ScrollView> badgeScreenScrollRect;
    Ref<SceneObject> badgeScreenTilesContainer; // its first child stays before all tiles
    TilePool viewedTiles;
    TilePool newTiles;
    Ref<RectTransform> topMaskRect; // only a layout that fills the screen needs these two
    Ref<RectTransform> bottomMaskRect;
};

} // namespace vorpex
