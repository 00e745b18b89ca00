#pragma once

#include "framework/promotion/views/DOVCrossPromoTrayElements.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

class HorizontalLayoutGroup;
class ScrollView;

/// What the map's tray and the results' tray share: scrolling, page pips, and knowing which buttons are seen.
/// The scroll view's content is the row of buttons, anchored at the left edge.
class ScrollingPromoTray : public DOVCrossPromoTrayElements
{
public:
    struct RowMeasures {
        int numButtons = 0;
        float buttonWidth = 0;
        float spacing = 0;
        float leftPadding = 0;
        float trayWidth = 0;
    };
    /// None when all buttons fit, else two or three.
    static int PipCountFor(const RowMeasures& row);

    void Init(Listener<> onChanged, Listener<> onClosed) override;
    /// True when at least one button has a promotion.
    bool IsCrossPromoTrayReady() const override;
    /// Call it after the tray's width has changed.
    virtual void UpdatePipAmount();
    void Describe(FieldVisitor& fields) override;

protected:
    /// Only so many of the first buttons may show.
    virtual std::size_t ButtonLimit() const { return crossPromoButtons.size(); }
    /// True when the shown button of this index may count an impression now.
    virtual bool ClaimImpression(int index) = 0;
    virtual void HandleScrolledByHand();

    void OnTrayWillOpen() override;
    void TriggerImpressionOnVisibleButtons() override;
    void HandleButtonReady() override;
    RectTransform& ScrollingContent() const;
    bool DoAllButtonsFit() const { return pageCount == 0; }

    std::vector<Ref<DOVCrossPromoButton>> activeCrossPromoButtons;
    bool pipsEnabled = true;

private:
    void ChooseActiveButtons();
    void OnScroll(Vector2 position);
    void ShowPipsAt(float position);

    Ref<HorizontalLayoutGroup> trayButtonsLayoutGroup;
    Ref<SceneObject> pipParent;
    Color pipOnColor;
    Color pipOffColor;
    Ref<ScrollView> scrollView;
    std::vector<Ref<Image>> allPips;
    int pageCount = 0;
    bool hasSentAnalyticsEvent = false; // of scrolling, in this opening
};

} // namespace vorpex
