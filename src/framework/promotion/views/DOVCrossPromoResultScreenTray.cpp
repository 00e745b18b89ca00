/*
 * Makes the result screen's tray or trays and passes operations on to them. Setup comes first, as
 * the other methods work on the trays it made; attaching must precede opening and placing. The
 * main and the landscape tray are opened, closed and styled together, while TrayInUse picks the
 * one to show and measure by the current orientation. Opening also clears the record of which
 * buttons have reported an impression.
 */
#include "framework/promotion/views/DOVCrossPromoResultScreenTray.h"

#include "core/device/KESAppScreenManager.h"
#include "core/device/KESUtilDevice.h"
#include "framework/promotion/DOVCrossPromoManager.h"
#include "framework/ui/DOVStandardUIManager.h"
#include "framework/ui/toolbar/DOVToolbarController.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVCrossPromoResultScreenTray);

namespace
{

DOVToolbarController* StandardToolbar()
{
    const Ref<DOVStandardUIManager> ui = DOVStandardUIManager::dovInstance();
    return ui ? ui->Toolbar().Get() : nullptr;
}

float ToolbarOffset()
{
    const DOVToolbarController* toolbar = StandardToolbar();
    return toolbar ? toolbar->GetOffsetForOrientation(KESUIManager::currentLayout.orientation).y : 0;
}

} // namespace

void DOVCrossPromoResultScreenTray::SetupCrossPromoResultsTray()
{
    const Ref<DOVCrossPromoManager> manager = DOVCrossPromoManager::instance;
    const bool isTablet = KESAppScreenManager::instance->isTablet();
    // Only phones are measured: with a minimum of 2.0, one at 1.78 gets no tray, while a tablet
    // passes at any ratio.
    if (!manager ||
        (!isTablet && KESUtil::GetScreenAspectRatio() < manager->resultsScreenTrayMinAspectRatioPhone))
        return;
    // A tray that exists is kept, so a repeated setup makes only what is missing and then hides
    // them all.
    if (!crossPromoTray)
        crossPromoTray = MakeTray(isTablet ? tabletPrefab : phonePortraitPrefab);
    if (!optionalLandscapeCrossPromoTray && manager->useAlternateResultScreenUIForCrossPromoTray)
        optionalLandscapeCrossPromoTray = MakeTray(isTablet ? tabletLandscapePrefab : phoneLandscapePrefab);
    UpdateCrossPromoTrayVisibility(false);
}

DOVCrossPromoResultScreenTray::Tray*
DOVCrossPromoResultScreenTray::MakeTray(const std::shared_ptr<Template>& argTemplate)
{
    Tray* tray = argTemplate ? argTemplate->Instantiate<Tray>(&Object()) : nullptr;
    if (tray)
        tray->Init({}, {});
    return tray;
}

std::vector<DOVCrossPromoResultScreenTray::Tray*> DOVCrossPromoResultScreenTray::Trays() const
{
    // Trays that were not made are left out, so loops over the result do nothing before setup.
    // Setters reach only the trays that exist at the time of the call.
    std::vector<Tray*> trays{crossPromoTray.Get(), optionalLandscapeCrossPromoTray.Get()};
    std::erase(trays, nullptr);
    return trays;
}

DOVCrossPromoResultScreenTray::Tray* DOVCrossPromoResultScreenTray::TrayInUse() const
{
    return (ScreenIsLandscapeWithOptionalTrayReady() ? optionalLandscapeCrossPromoTray : crossPromoTray)
        .Get();
}

bool DOVCrossPromoResultScreenTray::IsResultScreenTrayReady() const
{
    return crossPromoTray && crossPromoTray->IsCrossPromoTrayReady();
}

bool DOVCrossPromoResultScreenTray::ScreenIsLandscapeWithOptionalTrayReady() const
{
    return optionalLandscapeCrossPromoTray &&
           KESUIManager::currentLayout.orientation == KESLayout::LayoutOrientations::Landscape;
}

// Coming and going.

void DOVCrossPromoResultScreenTray::AttachCrossPromoTray()
{
    if (!crossPromoTray)
        return;
    isAttached = true;
    Object().MoveInFrontOfSiblings();
}

void DOVCrossPromoResultScreenTray::DetachCrossPromoTray()
{
    isAttached = false;
    for (Tray* tray : Trays()) {
        // The toggle would open a closed tray, hence the test. Hiding alone would leave an open
        // tray counted as open, and the next OpenCrossPromoTray would return before clearing the
        // impressions.
        if (tray->IsTrayOpen())
            tray->ToggleCrossPromoTray(0);
        tray->Object().SetActive(false);
    }
}

void DOVCrossPromoResultScreenTray::OpenCrossPromoTray()
{
    if (!isAttached || !IsResultScreenTrayReady())
        return;
    // First, for only a tray that is in the scene reports its opening.
    for (Tray* tray : Trays())
        tray->Object().SetActive(tray == TrayInUse());
    // Already open, for instance after UpdateCrossPromoTrayVisibility(false) hid it: showing the
    // tray for the current orientation was enough, and buttons that have reported stay marked. The
    // main tray speaks for both, since they are toggled together.
    if (crossPromoTray->IsTrayOpen())
        return;
    promoImpressionArray.reset();
    for (Tray* tray : Trays())
        tray->ToggleCrossPromoTray(0);
}

void DOVCrossPromoResultScreenTray::UpdateCrossPromoTrayVisibility(bool show)
{
    if (isAttached && show)
        return OpenCrossPromoTray();
    // Hides without closing, unlike DetachCrossPromoTray. A call with show set also ends here
    // while nothing is attached.
    for (Tray* tray : Trays())
        tray->Object().SetActive(false);
}

// Place.

void DOVCrossPromoResultScreenTray::UpdateTrayOpenedPosition(Vector2 position)
{
    // The holder may have been fitted to the safe area.
    if (isAttached)
        TrayInUse()->SetTrayOpenPosition(position - Vector2{0, GetRectTransform().OffsetMin().y});
}

void DOVCrossPromoResultScreenTray::UpdateTrayOpenedPosition(bool aboveToolbar)
{
    DOVToolbarController* toolbar = StandardToolbar();
    // With the toolbar's top at 90 and the default buffer of 20 the tray opens at 110. Without a
    // toolbar both choices give 0.
    const float height =
        aboveToolbar && toolbar
            ? toolbar->GetTopPositionForLayout(KESUIManager::currentLayout) + bufferAboveToolbar
            : ToolbarOffset();
    UpdateTrayOpenedPosition(Vector2{0, height});
}

float DOVCrossPromoResultScreenTray::GetResultsTrayHeight(bool includeOffset) const
{
    return crossPromoTray ? TrayInUse()->GetResultsTrayHeight() + (includeOffset ? ToolbarOffset() : 0) : 0;
}

void DOVCrossPromoResultScreenTray::HandleTrayLayoutChanged()
{
    for (Tray* tray : Trays())
        tray->CancelOpenTweenSequence();
}

void DOVCrossPromoResultScreenTray::UpdatePipAmount()
{
    for (Tray* tray : Trays())
        tray->UpdatePipAmount();
}

// Its looks and its reports.

void DOVCrossPromoResultScreenTray::SetAutoScrolling(bool shouldAutoScroll)
{
    for (Tray* tray : Trays())
        tray->shouldAutoScroll = shouldAutoScroll;
}

void DOVCrossPromoResultScreenTray::SetTrayOpenAnimTypeSelector(
    const Tray::ResultsTrayOpenAnimTypeSelector& selector)
{
    for (Tray* tray : Trays())
        tray->resultsTrayOpenAnimSelector = selector;
}

std::string DOVCrossPromoResultScreenTray::GetTrayOpenImpressionAnimationType() const
{
    // The selector is asked anew on each call, so the name is its present answer rather than a
    // record of the last opening.
    const Tray* tray = TrayInUse();
    return std::string(
        NameOf(tray ? tray->resultsTrayOpenAnimSelector(*tray) : ResultsTrayOpenAnimType::None));
}

void DOVCrossPromoResultScreenTray::UpdateTrayBackgroundColor(Color color)
{
    for (Tray* tray : Trays())
        tray->SetTrayBackgroundColor(color);
}

bool DOVCrossPromoResultScreenTray::AttemptTriggerPromoImpression(int index)
{
    // The range is tested before the bit is read, as operator[] does not check it. Index 3 gives
    // true once and then false until the next opening; 10 is always refused.
    if (index < 0 || index >= PROMO_IMPRESSION_ARRAY_SIZE || promoImpressionArray[index])
        return false;
    promoImpressionArray.set(index);
    return true;
}

void DOVCrossPromoResultScreenTray::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, phonePortraitPrefab, phoneLandscapePrefab, tabletPrefab, tabletLandscapePrefab,
                  bufferAboveToolbar, startAnimDelay, buttonAnimInBetweenDelay);
    // Listed one by one under flat keys, such as buttonDropHeight for pulse.dropHeight; renaming a
    // member leaves its key as it is.
    fields("buttonAnimHeight1", pulse.height1);
    fields("buttonAnimHeight2", pulse.height2);
    fields("buttonDropHeight", pulse.dropHeight);
    fields("buttonAnimUp1Duration", pulse.up1Duration);
    fields("buttonAnimUp2Duration", pulse.up2Duration);
    fields("buttonAnimDropDuration", pulse.dropDuration);
    fields("buttonAnimEasing", pulse.easing);
}

} // namespace vorpex
