/*
 * Passes each operation on the header to its layouts, holding little state of its own. Changes to
 * buttons, statistics and visibility go to all layouts, hidden ones included, so that a layout
 * displayed later already looks right. Queries, the floating buttons' position and direct banner
 * updates go to the displayed layout alone. Events from the UI manager and the ads lead back to
 * the banner methods once DoFirstUpdate has bound them.
 */
#include "framework/ui/header/DOVHeaderController.h"

#include "framework/ui/DOVStandardUIManager.h"
#include "services/ads/KESAdManager.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVHeaderController);

void DOVHeaderController::Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts)
{
    KESMultiLayoutUI::Init(currentLayout, supportedLayouts);
    // Hidden at once, without animation, so the statistics don't show before the game asks for
    // them.
    SetStatsContainerVisiblity(false, Animate::No);
}

void DOVHeaderController::DoFirstUpdate()
{
    DOVStandardUIManager& ui = *DOVStandardUIManager::dovInstance();
    const Listener<> updateBanner = Bind<&DOVHeaderController::UpdateBannerAdVisibility>(*this);
    ui.onViewBlocked += updateBanner;
    ui.onLastViewPopped += updateBanner;
    // Without an ad manager the header still works; the banner then follows the view events only.
    if (const Ref<KESAdManager> ads = KESAdManager::instance) {
        ads->RegisterOnAdParamsReadyCB(updateBanner);
        ads->onBannerAdReady += Bind<&DOVHeaderController::HideInternalBannerAd>(*this);
    }
}

// Buttons.

void DOVHeaderController::SetButtonVisible(HeaderButton button, bool isVisible)
{
    ForEachLayout(&Elements::SetButtonVisible, button, isVisible);
}

void DOVHeaderController::SetButtonCallback(HeaderButton button, Listener<> action)
{
    // The action is passed without std::move because each layout needs its own copy.
    ForEachLayout(&Elements::SetButtonCallback, button, action);
}

void DOVHeaderController::SetButtonSprite(HeaderButton button, std::shared_ptr<Sprite> sprite)
{
    ForEachLayout(&Elements::SetButtonImage, button, sprite);
}

void DOVHeaderController::AttachButtonBadge(HeaderButton button, const std::shared_ptr<Template>& badgePrefab)
{
    ForEachLayout(&Elements::AttachButtonBadge, button, badgePrefab);
}

void DOVHeaderController::RemoveButtonBadge(HeaderButton button)
{
    ForEachLayout(&Elements::RemoveButtonBadge, button);
}

void DOVHeaderController::SetAllButtonsInteractable(bool allow)
{
    ForEachLayout(&Elements::SetAllButtonsInteractable, allow);
}

// Changes made straight to this button don't reach the other layouts, so use the setters above for
// what must outlast a change of layout. The result may be null.
Button* DOVHeaderController::GetButton(HeaderButton button) const
{
    return DisplayedLayout().GetButton(button);
}

// Mirroring is its own inverse: a second call puts the buttons back.
void DOVHeaderController::SwapPortraitButtonPositions()
{
    ForEachLayout([](Elements& elements) {
        if (elements.layoutType().orientation == KESLayout::LayoutOrientations::Portrait)
            elements.SwapHeaderButtonLocations();
    });
}

void DOVHeaderController::SetFloatingButtonPosition(Vector3 worldPosition, PivotPreset pivot)
{
    DisplayedLayout().SetFloatingButtonPosition(worldPosition, pivot);
    // Triggered even if the displayed layout has no container for floating buttons and nothing
    // moved.
    onFloatingButtonRepositioned.Trigger();
}

// Statistics.

void DOVHeaderController::AddField(int id, const std::string& name, const std::string& value)
{
    ForEachLayout(&Elements::AddField, id, name, value);
}

void DOVHeaderController::SetFieldValue(int id, const std::string& value)
{
    ForEachLayout(&Elements::SetFieldValue, id, value);
}

void DOVHeaderController::SetFieldVisibility(int id, bool isVisible)
{
    ForEachLayout(&Elements::SetFieldVisibility, id, isVisible);
}

void DOVHeaderController::SetStatsContainerVisiblity(bool show, Animate animate)
{
    ForEachLayout(&Elements::SetStatsVisible, show, animate);
}

void DOVHeaderController::SetHeaderContentMode(HeaderContentMode mode)
{
    // Kept here so that the mode can be asked for without going to a layout.
    currentHeaderContentMode = mode;
    ForEachLayout(&Elements::SetHeaderContentMode, mode);
}

// The advertising banner.

void DOVHeaderController::UpdateBannerAdVisibility()
{
    DisplayedLayout().UpdateBannerAdVisibility();
}

void DOVHeaderController::HideInternalBannerAd()
{
    DisplayedLayout().HideInternalBannerAd();
}

// The whole bar.

void DOVHeaderController::SetVisibility(bool show, Animate animate, const Listener<>& onComplete)
{
    // A layout without a toggleable container calls onComplete at once, so the calls may come at
    // different times.
    ForEachLayout(&Elements::SetVisibility, show, animate, onComplete);
}

bool DOVHeaderController::BlocksScreenPoint(Vector2 screenPoint, const Camera& uiCamera) const
{
    return DisplayedLayout().BlocksScreenPoint(screenPoint, uiCamera);
}

void DOVHeaderController::HandleLayoutChanged(const KESLayout& layout)
{
    // The base class handles the change first; then every layout fits itself to the new screen,
    // not just the displayed one.
    KESMultiLayoutUI::HandleLayoutChanged(layout);
    ForEachLayout(&Elements::HandleLayoutChanged, layout);
}

void DOVHeaderController::HandleHandednessChanged(KESHandedness handedness)
{
    ForEachLayout(&Elements::HandleHandednessChanged, handedness);
}

} // namespace vorpex
