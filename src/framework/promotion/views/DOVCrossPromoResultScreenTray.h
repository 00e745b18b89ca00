#pragma once

#include "framework/promotion/views/DOVCrossPromoButton.h"
#include "framework/promotion/views/DOVCrossPromoTrayScrollingResultsElement.h"

#include <bitset>

namespace vorpex
{

/// Holds the tray of promoted apps that the popups at the end of a level share. A popup attaches it when it
/// comes, opens it when it has arrived and detaches it when it leaves. There is one tray, and a second for
/// landscape if the manager asks for it. A short phone has none; all operations then do nothing.
class DOVCrossPromoResultScreenTray : public Component
{
public:
    using Tray = DOVCrossPromoTrayScrollingResultsElement;

    // The bounce of the buttons; seconds.
    DOVCrossPromoButton::Pulse pulse;
    float startAnimDelay = 0;
    float buttonAnimInBetweenDelay = 0;

    void SetupCrossPromoResultsTray();
    bool IsResultScreenTrayReady() const;
    bool ScreenIsLandscapeWithOptionalTrayReady() const;

    /// Also brings it to the front.
    void AttachCrossPromoTray();
    void DetachCrossPromoTray();
    bool trayIsAttached() const { return isAttached; }
    /// Opens the tray at once, if it is ready and attached.
    void OpenCrossPromoTray();
    void UpdateCrossPromoTrayVisibility(bool show);

    /// Does nothing unless attached. The position counts from the middle of the screen's lower edge.
    void UpdateTrayOpenedPosition(Vector2 position);
    /// Above the toolbar, or else in its place.
    void UpdateTrayOpenedPosition(bool aboveToolbar);
    /// The offset is the toolbar's distance from the bottom.
    float GetResultsTrayHeight(bool includeOffset) const;
    /// Ends the opening animation.
    void HandleTrayLayoutChanged();
    void UpdatePipAmount();

    void SetAutoScrolling(bool shouldAutoScroll);
    void SetTrayOpenAnimTypeSelector(const Tray::ResultsTrayOpenAnimTypeSelector& selector);
    std::string GetTrayOpenImpressionAnimationType() const;
    void UpdateTrayBackgroundColor(Color color);
    /// True once in each opening, for each of the first ten buttons.
    bool AttemptTriggerPromoImpression(int index);

    void Describe(FieldVisitor& fields) override;

private:
    static constexpr int PROMO_IMPRESSION_ARRAY_SIZE = 10;

    Tray* MakeTray(const std::shared_ptr<Template>& argTemplate);
    std::vector<Tray*> Trays() const;
    Tray* TrayInUse() const;

    std::shared_ptr<Template> phonePortraitPrefab;
    std::shared_ptr<Template> phoneLandscapePrefab;
    std::shared_ptr<Template> tabletPrefab;
    std::shared_ptr<Template> tabletLandscapePrefab;
    float bufferAboveToolbar = 20;

    Ref<Tray> crossPromoTray;
    Ref<Tray> optionalLandscapeCrossPromoTray;
    bool isAttached = false;
    std::bitset<PROMO_IMPRESSION_ARRAY_SIZE> promoImpressionArray;
};

} // namespace vorpex
