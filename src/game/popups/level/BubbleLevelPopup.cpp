/*
 * Gives the popups around a level their shared behaviour: room for flames and tray, the looping
 * fire sound, and the tray's attachment. The tray is attached before the popup shows and opened
 * once it has shown; both tray and sound are released when it is dismissed or destroyed. A null
 * attachedTray means that this popup has no tray, and the layout code then leaves it out.
 */
#include "game/popups/level/BubbleLevelPopup.h"

#include "core/audio/KESAudioManager.h"
#include "framework/promotion/views/DOVCrossPromoResultScreenTray.h"
#include "game/audio/BubbleAudioHooks.h"
#include "game/ui/BubbleUIManager.h"

namespace vorpex
{

void BubbleLevelPopup::UpdateRectTransformSize(KESIMultiLayoutElementFull& element)
{
    KESPopup::UpdateRectTransformSize(element);
    // The popup's rectangle also gets lower, so that its panel shrinks rather than leaves the screen.
    const float above = NeedsRoomForFire() ? DisplayedLayout().challengeLevelFireHeight : 0;
    const float below = attachedTray ? attachedTray->GetResultsTrayHeight(true) : 0;
    // With flames of 550 and a tray of 100 the height drops by 650 and the position by 225, which
    // is (100 - 550) / 2. Around a centred pivot the top edge thus comes down 550 and the bottom
    // edge goes up 100.
    RectTransform& rect = GetRectTransform();
    rect.SetSizeDelta(rect.SizeDelta() - Vector2{0, above + below});
    rect.SetAnchoredPosition(rect.AnchoredPosition() + Vector2{0, (below - above) / 2});
}

void BubbleLevelPopup::HandleLayoutChanged(const KESLayout& layout)
{
    KESPopup::HandleLayoutChanged(layout);
    BubbleUIManager::gameInstance()->UpdateResultsScreenCrossPromoTrayLayout();
    if (!attachedTray)
        return;
    attachedTray->HandleTrayLayoutChanged();
    UpdateTrayOpenPosition();
    attachedTray->UpdateCrossPromoTrayVisibility(true);
    attachedTray->UpdatePipAmount();
}

void BubbleLevelPopup::ViewWillBeShown()
{
    AttachTray();
    // Has to follow AttachTray, since the tray's height counts only once attachedTray is set.
    UpdateRectTransformSize(DisplayedLayout());
}

void BubbleLevelPopup::ViewWasShown()
{
    if (PlaysFireSound())
        challengeLevelFireLoopSound =
            BubbleAudioHooks::instance().challengeLevelFireLoop.Play({}, 0, KESAudioRequest::INFINITE_LOOP);
    if (attachedTray) {
        UpdateTrayOpenPosition();
        attachedTray->OpenCrossPromoTray();
    }
}

void BubbleLevelPopup::ViewWillBeDismissed()
{
    // Also set when the popup is dismissed by other means than a button, so that a late tap fails
    // BeginLeaving.
    isLeaving = true;
    StopFireSound();
    DetachTray();
}

void BubbleLevelPopup::OnDestroyed()
{
    StopFireSound(); // of a popup that the next one replaces
    DetachTray();
    KESPopup::OnDestroyed();
}

void BubbleLevelPopup::StopFireSound()
{
    // Emptying the field first lets dismissal and destruction both call this, and the second call
    // finds nothing to stop. DetachTray works the same way.
    const auto sound = std::exchange(challengeLevelFireLoopSound, nullptr);
    if (sound && KESAudioManager::instance)
        KESAudioManager::instance->StopRequest(sound);
}

void BubbleLevelPopup::AttachTray()
{
    BubbleUIManager& ui = *BubbleUIManager::gameInstance();
    const Ref<DOVCrossPromoResultScreenTray> tray = ui.resultsScreenCrossPromoTray;
    if (!OffersCrossPromoTray() || !tray || !tray->IsResultScreenTrayReady())
        return;
    attachedTray = tray;
    tray->AttachCrossPromoTray();
    ui.UpdateResultsScreenCrossPromoTrayLayout();
}

// Needs an attached tray; both callers check for one. The safe area's bottom inset is added to the
// position used on the map.
void BubbleLevelPopup::UpdateTrayOpenPosition()
{
    const float onTheMap = BubbleUIManager::gameInstance()->GetCrossPromoTrayOpenPosition();
    attachedTray->UpdateTrayOpenedPosition(Vector2{0, onTheMap + KESUIManager::safeAreaBottomOffset});
}

void BubbleLevelPopup::DetachTray()
{
    if (const auto tray = std::exchange(attachedTray, nullptr))
        tray->DetachCrossPromoTray();
}

} // namespace vorpex
