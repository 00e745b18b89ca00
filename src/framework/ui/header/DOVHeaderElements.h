// The bar at the top of the screen, as it looks on one kind of screen.
#pragma once

#include "core/scene/extensions/RectTransformExtensions.h"
#include "core/ui/Animate.h"
#include "core/ui/KESMultiLayoutElementBase.h"
#include "core/ui/Views.h"
#include "framework/weekly/Forward.h"
#include "platform/base/EnumNames.h"
#include "platform/base/Listener.h"
#include "platform/ui/Forward.h"

#include <array>
#include <string>
#include <vector>

namespace vorpex
{

class DOVHeaderField;
class KESBannerAd;
class KESToggleableContainer;
class Template;
class VerticalLayoutGroup;

enum class HeaderButton { Left, Right, MidLeft, MidRight };
VORPEX_ENUM_NAMES(HeaderButton, Left, Right, MidLeft, MidRight);

enum class HeaderContentMode { Stats, Objective };

/// Up to four buttons, each at one of four anchors, which follow the player's hand, and a row of statistics.
/// A template may leave out any part; what concerns that part does nothing then.
class DOVHeaderElements : public KESMultiLayoutElementBase, public KESIHandednessChangedHandler
{
public:
    // Buttons.

    /// Null when this layout has no such button.
    Button* GetButton(HeaderButton button) const;
    void SetButtonVisible(HeaderButton button, bool isVisible);
    /// Replaces the button's action.
    void SetButtonCallback(HeaderButton button, Listener<> action);
    void SetButtonImage(HeaderButton button, std::shared_ptr<Sprite> sprite);
    void AttachButtonBadge(HeaderButton button, const std::shared_ptr<Template>& badgePrefab);
    void RemoveButtonBadge(HeaderButton button);
    void SetAllButtonsInteractable(bool allow);
    void UpdateButtonPositions();
    /// Mirrors the buttons' four anchors.
    void SwapHeaderButtonLocations();
    /// Puts this pivot of the floating buttons' container at a point of the world.
    void SetFloatingButtonPosition(Vector3 worldPosition, PivotPreset pivot);

    // Statistics, in DOVHeaderElementsStats.cpp.

    /// An id that is there already keeps its name and value.
    void AddField(int id, const std::string& name, const std::string& value);
    void SetFieldValue(int id, const std::string& value);
    void SetFieldVisibility(int id, bool isVisible);
    /// Shares the row among the visible fields.
    void CheckLabelLayout();
    void SetStatsVisible(bool isVisible, Animate animate);
    /// The statistics, or in their place a weekly event's objective.
    void SetHeaderContentMode(HeaderContentMode mode);
    Ref<DOVObjectiveHeaderElements> objectiveHeaderElements;

    // The advertising banner above the bar, in DOVHeaderElementsBanner.cpp.

    /// Whether the game wants one on this kind of screen.
    bool ShouldShowBannerAd() const;
    /// The header's room stays reserved while the header is hidden or a view is displayed.
    void UpdateBannerAdVisibility();
    void HideInternalBannerAd();

    // The whole bar. Sizes are canvas units.

    void SetVisibility(bool show, Animate animate, const Listener<>& onComplete);
    float GetHeight() const;
    float GetWidth() const;
    /// From each edge of the screen to where the playfield may begin.
    float GetTopPanelSize() const;
    float GetLeftPanelSize() const;
    float GetRightPanelSize() const;
    /// True for a point on a button or on the bar's background.
    virtual bool BlocksScreenPoint(Vector2 screenPoint, const Camera& uiCamera) const;

    /// Fits the layout to the safe area. A header that its game places itself overrides this.
    virtual void HandleLayoutChanged(const KESLayout& layout);
    void HandleHandednessChanged(KESHandedness handedness) override;
    void Describe(FieldVisitor& fields) override;

protected:
    static constexpr int BUTTON_COUNT = 4;
    virtual void TryToShowBannerAd();

private:
    struct Statistic {
        int id = 0;
        Ref<DOVHeaderField> field;
    };
    DOVHeaderField* FindField(int id) const;
    enum class BannerRoom { Keep, Free };
    void DismissBannerAd(BannerRoom room);
    void UpdateBannerSpacer();
    float GetBannerSpaceHeight() const;

    std::array<Ref<Button>, BUTTON_COUNT> buttons;          // by HeaderButton
    std::array<Ref<RectTransform>, BUTTON_COUNT> positions; // anchors, by HeaderButton
    Ref<RectTransform> floatingButtonsContainer;
    bool buttonsSwapWithHandedness = true;
    Ref<Graphic> bannerBG;            // the bar's background
    Ref<RectTransform> sizeTransform; // the bar is at least this high
    Ref<KESToggleableContainer> headerToggleContainer;

    Ref<RectTransform> statsContainer;
    Ref<KESToggleableContainer> statsToggleContainer;
    std::shared_ptr<Template> fieldTemplate;
    // From so many fields on they are stacked; negative: no layout.
    int visibleLabelsForVerticalTextLayout = 0;
    float horizontalSpacing = 0;                   // between two fields
    float labelHorizontalValueSpacing = 0;         // between a name and the value beside it
    float labelToValueHorizontal = 0.5f;           // the name's share of a field's width
    float labelToValueVertical = 0.5f;             // and of its height, when stacked
    float secondToThirdHorizontalFudgeSpacing = 0; // moves the third field to the right, unless stacked

    Ref<KESBannerAd> bannerAd;
    Ref<LayoutElement> bannerAdSpacer;
    Ref<RectTransform> bannerAdBackground;              // reaches up behind a notch
    Ref<VerticalLayoutGroup> headerVerticalLayoutGroup; // of banner and bar

    std::vector<Statistic> statistics; // as they were added
    KESHandedness currentHandedness = KESHandedness::Right;
    bool isBarShown = true;
    bool toggleStatsVisible = false;
};

} // namespace vorpex
